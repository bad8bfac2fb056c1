/*
 * Posts a file with its extra fields as one multipart form and returns the status and the body as
 * text. The request runs inside whileMoving, which supplies its signal and is told of each
 * progress event. Failures leave as a RequestFailure with a message for the user.
 */
import { exchange } from '@/platform/exchange'
import { whileMoving } from '@/platform/whileMoving'
import type { RequestFailure } from './request/types'

export interface Delivery {
  url: string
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

function formOf(file: Blob, { formData = {}, name = 'file' }: Delivery) {
  const form = new FormData()
  // Appending never replaces: a field called the same as the file's would be sent beside it.
  for (const [key, value] of Object.entries(formData)) form.append(key, String(value))
  form.append(name, file)
  return form
}

/** Sends one file and hands back whatever reply came. Throws only when none did. */
export async function postFile(file: Blob, delivery: Delivery): Promise<SentFile> {
  const { url, headers, onProgress, signal } = delivery
  try {
    const { status, data } = await whileMoving(signal, (moving, moved) =>
      exchange<string>({
        method: 'post',
        url,
        data: formOf(file, delivery),
        headers,
        signal: moving,
        responseType: 'text',
        onProgress: ({ loaded, total }) => {
          // Comes before the check of the total, so that progress of unknown size counts as
          // movement too.
          moved()
          // Without a total there is no percentage to tell; 1 of 3 bytes gives 33.
          if (total) onProgress?.(Math.min(100, Math.round((loaded / total) * 100)))
        },
      }),
    )
    return { statusCode: status, data }
  } catch {
    throw { errMsg: navigator.onLine ? '网络不稳定，上传没有完成' : '手机没有连接网络' } satisfies RequestFailure
  }
}
