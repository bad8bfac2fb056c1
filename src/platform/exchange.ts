import { toQuery } from '@/utils/query'

export interface Exchange {
  method?: string
  url: string
  params?: object
  headers?: Record<string, string | boolean | undefined>
  /** Texts and forms go out as they are, the rest as JSON or, where the headers say so, like a form without files. */
  data?: unknown
  /** Milliseconds. */
  timeout?: number
  signal?: AbortSignal
  /** Left out, JSON is read. */
  responseType?: 'text' | 'blob'
  /** Of a form that is sent, else of the reply. */
  onProgress?: (progress: ProgressEvent) => void
}

export interface Reply<Data> {
  status: number
  data: Data
  header: (name: string) => string | null
}

function headersOf({ headers = {}, data }: Exchange) {
  const given = Object.entries(headers).filter((entry): entry is [string, string] => entry[1] !== undefined)
  const sent = new Headers(given)
  if (!sent.has('accept')) sent.set('accept', 'application/json, text/plain, */*')
  if (typeof data === 'object' && !(data instanceof FormData) && !sent.has('content-type'))
    sent.set('content-type', 'application/json')
  return sent
}

function bodyOf(data: unknown, type: string | null) {
  if (data === undefined || typeof data === 'string' || data instanceof FormData) return data
  return type?.includes('urlencoded') ? toQuery(data as object) : JSON.stringify(data)
}

function read(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** One call to a server, whatever its answer; throws what to tell when none comes. `fetch` knows no progress. */
export function exchange<Data>(options: Exchange): Promise<Reply<Data>> {
  const { method = 'get', url, params = {}, data, timeout = 0, signal, responseType, onProgress } = options
  return new Promise((resolve, reject) => {
    const call = new XMLHttpRequest()
    const query = toQuery(params)
    call.open(method.toUpperCase(), url + (query && (url.includes('?') ? '&' : '?') + query))
    call.timeout = timeout
    call.responseType = responseType ?? 'text'
    const headers = headersOf(options)
    headers.forEach((value, name) => call.setRequestHeader(name, value))
    // Another server would be asked beforehand whether it lets somebody listen to what is sent.
    if (onProgress) (data instanceof FormData ? call.upload : call).onprogress = onProgress

    const lose = () => reject({ errMsg: '连接不上服务器，请检查网络' })
    call.onload = () =>
      resolve({
        status: call.status,
        data: (responseType ? call.response : read(call.response)) as Data,
        header: (name) => call.getResponseHeader(name),
      })
    call.onerror = call.onabort = lose
    call.ontimeout = () => reject({ errMsg: '服务器响应超时，请稍后再试' })
    if (signal?.aborted) return lose()
    signal?.addEventListener('abort', () => call.abort())
    call.send(bodyOf(data, headers.get('content-type')))
  })
}
