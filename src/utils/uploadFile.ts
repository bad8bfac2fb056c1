import { userApi } from '@/api/admin/user'
import { get, serverUrl, tenantId } from '@/config'
import { settings } from '@/config/settings'
import { readReply } from './fileReply'
import { type Delivery, postFile, type SentFile } from './postFile'
import { type ApiResponse, type RequestFailure, succeeded } from './request'
import { isTokenRefused, session, withFreshToken } from './request/session'

/** A stored file as records keep it. */
export interface SysFile {
  /** Server path: `serverUrl` comes before it. */
  url: string
  fileName?: string
  originName?: string
  bucketName?: string
  fileType?: string | number
  /** Bytes. */
  fileSize?: number
  userId?: string | number
  userName?: string
  upTime?: string
  /** The length of a voice note, "mm:ss". */
  reDate?: string
}

type UploadReply = ApiResponse<SysFile>

/** The file store when `url` is left out, and whoever is signed in when `headers` are. */
export type UploadOptions = Partial<Delivery>

/** Where a stored file shows; records keep its server path. */
export const fileAddress = (path: string) => (path.startsWith('/') ? serverUrl + path : path)

export const uploadPath = '/admin/sys-file/upload'

/** Who uploads, as of now: ask for them anew with each file. */
export function uploadHeaders(): Record<string, string> {
  const { token } = session
  return {
    Authorization: token ? `Bearer ${token}` : `Basic ${settings.clientCredentials}`,
    ...(get('route') && { VERSION: get('route') }),
    ...(tenantId && { TENANT_ID: String(tenantId) }),
  }
}

/** Sends one file and hands back whatever reply came. Throws when none did, and when the user must sign in first. */
export async function sendFile(file: Blob, options: UploadOptions = {}): Promise<SentFile> {
  const { url = serverUrl + uploadPath } = options
  const isOwn = url.startsWith(`${serverUrl}/`)
  const send = () => postFile(file, { ...options, url, headers: options.headers ?? (isOwn ? uploadHeaders() : {}) })
  const sent = await withFreshToken(send, ({ statusCode }) => isOwn && !options.headers && isTokenRefused(statusCode))
  // Uploads pass the request layer by. By a call of its own it learns that the session has ended, and asks to sign in.
  if (isOwn && [401, 424, 426].includes(sent.statusCode)) {
    userApi.info().catch(() => undefined)
    throw { errMsg: '请先登录' } satisfies RequestFailure
  }
  return sent
}

/** Stores a file. The caller tests `succeeded(reply)`, as with every other call. */
export async function uploadFile<Data = SysFile>(file: Blob, options?: UploadOptions): Promise<ApiResponse<Data>> {
  return readReply<Data>(await sendFile(file, options))
}

/** What the host of an upload control answers: whether it has kept the file, and the address at which it shows. */
export interface HostAnswer {
  success: boolean
  url: string
}

/** The usual `uploadSuccess` of a control's host: `keep` puts the stored file's record into the host's own list. */
export const keepUpload =
  (keep: (record: SysFile) => void = () => undefined) =>
  (result: { data: string }): HostAnswer => {
    const reply = JSON.parse(result.data) as UploadReply
    if (!succeeded(reply)) return { success: false, url: '' }
    keep(reply.data)
    return { success: true, url: fileAddress(reply.data.url) }
  }
