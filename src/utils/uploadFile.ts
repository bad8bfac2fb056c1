import axios from 'axios'
import { get, serverUrl, tenantId } from '@/config'
import { settings } from '@/config/settings'
import { useUserStore } from '@/store/user'
import { type ApiResponse, type RequestFailure, succeeded } from './request'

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

export type UploadReply = ApiResponse<SysFile>

export interface UploadOptions {
  /** Full address; the file store when left out. */
  url?: string
  headers?: Record<string, string>
  formData?: Record<string, string | number>
  /** The file's field. */
  name?: string
  /** 0 to 100. */
  onProgress?: (percent: number) => void
  signal?: AbortSignal
}

export interface SentFile {
  statusCode: number
  /** The reply's body as it came. */
  data: string
}

/** Where a stored file shows; records keep its server path. */
export const fileAddress = (path: string) => (path.startsWith('/') ? serverUrl + path : path)

export const uploadPath = '/admin/sys-file/upload'

/** Who uploads, as of now: ask for them anew with each file. */
export function uploadHeaders(): Record<string, string> {
  const { accessToken } = useUserStore()
  return {
    Authorization: accessToken ? `Bearer ${accessToken}` : `Basic ${settings.clientCredentials}`,
    ...(get('route') && { VERSION: get('route') }),
    ...(tenantId && { TENANT_ID: String(tenantId) }),
  }
}

/** A slow network may take its time; one on which nothing moves any more has failed. */
const patience = 60_000

function formOf(file: Blob, { formData = {}, name = 'file' }: UploadOptions) {
  const form = new FormData()
  for (const [key, value] of Object.entries(formData)) form.append(key, String(value))
  form.append(name, file)
  return form
}

/** Sends one file and hands back whatever reply came. Throws only when none did. */
export async function sendFile(file: Blob, options: UploadOptions = {}): Promise<SentFile> {
  const { url = serverUrl + uploadPath, headers = uploadHeaders(), onProgress, signal } = options
  const stalled = new AbortController()
  const stop = () => stalled.abort()
  let timer = setTimeout(stop, patience)
  signal?.addEventListener('abort', stop)
  if (signal?.aborted) stop()
  try {
    const { status, data } = await axios.post<string>(url, formOf(file, options), {
      headers,
      signal: stalled.signal,
      responseType: 'text',
      transformResponse: (body: string) => body,
      validateStatus: () => true,
      onUploadProgress: ({ loaded, total }) => {
        clearTimeout(timer)
        timer = setTimeout(stop, patience)
        if (total) onProgress?.(Math.min(100, Math.round((loaded / total) * 100)))
      },
    })
    return { statusCode: status, data }
  } catch {
    throw { errMsg: navigator.onLine ? '网络不稳定，上传没有完成' : '手机没有连接网络' } satisfies RequestFailure
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', stop)
  }
}

/** What the server says of a file that was sent; a reply that cannot be read is a refusal. */
export function readReply<Data = SysFile>({ statusCode, data }: SentFile): ApiResponse<Data> {
  try {
    const reply = JSON.parse(data) as ApiResponse<Data>
    if (statusCode === 200 || !succeeded(reply)) return reply
  } catch {
    // Told below.
  }
  return { code: 1, msg: `服务器没有收下文件（${statusCode}）`, data: undefined as Data }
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
