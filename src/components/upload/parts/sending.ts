import { compressPhoto } from '@/platform/photo'
import { readReply } from '@/utils/fileReply'
import { type HostAnswer, sendFile, type SysFile } from '@/utils/uploadFile'
import type { Progress, Upload } from '@/utils/useUploads'
import type { UploadItem, UploadProps, UploadResult } from './contract'
import { kindOf } from './items'

type Settings = UploadProps & Required<Pick<UploadProps, 'type'>>

const isVoiceOrVideo = ({ file, reDate }: Upload) => !!reDate || file.type.startsWith('video/')

/** Sends a file as the host wishes; answers what the host is told and the stored file's record. */
export async function sendUpload(upload: Upload, settings: Settings, progress: Progress) {
  const { apiUrl = '', action = '', headers, formData, name, compress, quality, mediaType } = settings
  const { file, reDate } = upload
  const smaller = await compressPhoto(file, quality, !compress || mediaType === 'allFile')
  const sent = await sendFile(smaller, { url: apiUrl + action, headers, formData, name, ...progress })
  const reply = readReply<SysFile | undefined>(sent)
  if (reDate && reply.data) Object.assign(reply.data, { fileType: 1, reDate })
  const result: UploadResult = reDate
    ? { data: JSON.stringify(reply) }
    : mediaType === 'allFile'
      ? { fileName: file.name, data: sent.data }
      : { ...sent, fileType: isVoiceOrVideo(upload) ? 1 : 0 }
  return { reply, result }
}

/** A host that refuses, or cannot read the reply, has not stored the file. */
export function askHost({ uploadSuccess, type }: Settings, result: UploadResult): HostAnswer {
  try {
    return uploadSuccess?.(result, type) ?? { success: false, url: '' }
  } catch (error) {
    console.error('upload reply was not understood', error)
    return { success: false, url: '' }
  }
}

/** What joins the shown list for a file that the host has stored. */
export function itemOf(upload: Upload, settings: Settings, record: SysFile | undefined, url: string): UploadItem {
  const { dataType, records, mediaType, type } = settings
  const ofAnyKind = mediaType === 'allFile' && !upload.reDate
  if (dataType === 1 && !ofAnyKind) return { type: isVoiceOrVideo(upload) ? 1 : 0, url }
  if (records && record) return record
  return ofAnyKind && kindOf(record?.url ?? url) !== 'image' ? { type, url } : url
}
