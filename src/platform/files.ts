import { exchange } from './exchange'
import { showModal } from './feedback'
import { phone } from './phone'
import { whileMoving } from './whileMoving'

interface DownloadOptions {
  headers?: Record<string, string>
  /** 0 to 100, and the bytes behind it. */
  onProgress?: (percent: number, loaded: number, total: number) => void
  signal?: AbortSignal
}

declare module './phone' {
  interface Phone {
    /** Fetches a file; fails on any status but 200. */
    download?: (address: string, options: DownloadOptions) => Promise<File>
    /** Puts a file where the user finds it again: the phone's shared Download folder. */
    saveFile?: (file: File) => Promise<void>
    /** Shows a file in the system's own viewer. */
    openFile?: (file: File) => Promise<void>
  }
}

/** The name that the server gives the file, else the end of its address. */
function nameOf(address: string, disposition = '') {
  const given = /filename\*=UTF-8''([^;]+)/i.exec(disposition)?.[1] ?? /filename="?([^";]+)/i.exec(disposition)?.[1]
  const name = given ?? address.split(/[?#]/)[0]!.split('/').at(-1)!
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

async function fetchFile(address: string, { headers, signal, onProgress }: DownloadOptions) {
  const { status, data, header } = await exchange<Blob>({
    url: address,
    headers,
    signal,
    responseType: 'blob',
    onProgress: ({ loaded, total }) =>
      onProgress?.(total && Math.min(100, Math.round((loaded / total) * 100)), loaded, total),
  })
  if (status !== 200) throw new Error(`no file: ${status}`)
  return new File([data], nameOf(address, header('content-disposition') ?? ''), { type: data.type })
}

export function download(address: string, { signal, onProgress, ...rest }: DownloadOptions = {}): Promise<File> {
  return whileMoving(signal, (moving, moved) =>
    (phone('download') ?? fetchFile)(address, {
      ...rest,
      signal: moving,
      onProgress(percent, loaded, total) {
        moved()
        if (total) onProgress?.(percent, loaded, total)
      },
    }),
  )
}

const kept = new WeakSet<File>()

export async function saveFile(file: File) {
  const native = phone('saveFile')
  if (native) return native(file)
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  kept.add(file)
}

/** What a browser shows without running anything in it. */
const shown = /^(image\/(?!svg)|audio\/|video\/|application\/pdf|text\/plain)/

export async function openFile(file: File) {
  const native = phone('openFile')
  if (native) return native(file)
  if (!shown.test(file.type)) return kept.has(file) ? undefined : saveFile(file)
  const address = URL.createObjectURL(file)
  if (window.open(address, '_blank')) return
  // Browsers open a tab only right after a tap.
  const { confirm } = await showModal({ title: '文件已下载', content: file.name, confirmText: '打开' })
  if (confirm) window.open(address, '_blank')
}
