import { paramApi } from '@/api/admin/param'
import { settings } from '@/config/settings'
import { succeeded } from '@/utils/request'
import { isWebAddress } from '@/utils/webAddress'

const base64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)))

/** The lower-case ending of a file's path. */
export const endingOf = (path: string) => path.split('.').at(-1)!.toLowerCase()

/** The first is that of voice notes; the others come from the phones' own recorders. */
export const soundEndings = ['mp3', 'm4a', 'aac', 'wav']
export const videoEndings = ['mp4', 'm2v', 'mkv', 'mov', '3gp', 'webm']

/** The page on which the preview server shows a document; it fetches the file itself. */
export async function previewAddress(path: string, options: string): Promise<string> {
  const reply = await paramApi.getObj('PREVIEW_SERVER')
  if (!succeeded(reply) || !isWebAddress(reply.data)) throw new Error('文件预览服务暂时不可用')
  const file = path.includes('http') ? path : settings.fileServerBase + path
  return `${reply.data}/onlinePreview?url=${encodeURIComponent(base64(file))}&${options}`
}
