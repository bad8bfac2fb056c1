import type { SentFile } from './postFile'
import { alike } from './request/alike'
import { succeeded } from './request/succeeded'
import type { ApiResponse } from './request/types'

/** What the server says of a file that was sent; a reply that cannot be read is a refusal. */
export function readReply<Data>({ statusCode, data }: SentFile): ApiResponse<Data> {
  try {
    const reply = alike(JSON.parse(data) as ApiResponse<Data>)
    if (statusCode === 200 || !succeeded(reply)) return reply
  } catch {
    // Told below.
  }
  const msg = statusCode === 413 ? '文件太大，无法上传' : `文件上传失败（${statusCode}）`
  return { code: 1, msg, data: undefined as Data }
}
