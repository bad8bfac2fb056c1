import { createHash, randomUUID } from 'node:crypto'
import type { Account } from './accounts'
import { refuse } from './refusal'
import type { Table } from './table'
import { now } from './time'

/** A stored file as records keep it; `url` follows the server's address directly. */
export interface SysFile {
  url: string
  fileName: string
  originName: string
  bucketName: string
  fileType: string
  fileSize: number
  userId: number | ''
  userName: string
  upTime: string
}

export const largestFile = 100 * 1024 * 1024
export const tooLarge = `文件不能超过${largestFile / 1024 / 1024}M`
const bucketName = 'velmora'

/** What a browser may show at its own address. Anything else is handed out as a download. */
const shown: Record<string, string> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  bmp: 'image/bmp',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
  m4a: 'audio/mp4',
  aac: 'audio/aac',
  ogg: 'audio/ogg',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  pdf: 'application/pdf',
  txt: 'text/plain; charset=utf-8',
}

const endingOf = (name: string) => /\.([a-z0-9]{1,8})$/i.exec(name)?.[1]?.toLowerCase() ?? ''

type Bytes = Uint8Array<ArrayBuffer>

interface KeptFile {
  fileName: string
  record: SysFile
  digest: string
}

/** Uploaded files. Their names cannot be guessed: pictures are fetched without a session. */
export class Files {
  /** They come with the release and are not kept. */
  private samples = new Map<string, { record: SysFile; bytes: Bytes }>()

  /** `contents` has what is in the files by its digest: the same picture is stored once, however often it is sent. */
  constructor(
    private table: Table<KeptFile>,
    private contents: { get(digest: string): Bytes | undefined; set(digest: string, bytes: Bytes): void },
  ) {
    table.options = { key: 'fileName' }
  }

  /** Keeps a file and answers its record. Only sample files have a name that is known beforehand. */
  add(originName: string, bytes: Bytes, user?: Account, sampleName?: string): SysFile {
    if (bytes.length === 0) throw refuse('文件内容为空，请重新选择')
    if (bytes.length > largestFile) throw refuse(tooLarge)
    const ending = endingOf(originName)
    const fileName = sampleName ?? randomUUID().replaceAll('-', '') + (ending && `.${ending}`)
    const record: SysFile = {
      url: `/admin/sys-file/${bucketName}/${fileName}`,
      fileName,
      originName,
      bucketName,
      fileType: ending,
      fileSize: bytes.length,
      userId: user?.userId ?? '',
      userName: user?.nickname ?? '',
      upTime: now(),
    }
    if (sampleName) this.samples.set(fileName, { record, bytes })
    else {
      const digest = createHash('sha256').update(bytes).digest('hex')
      this.contents.set(digest, bytes)
      this.table.add({ fileName, record, digest })
    }
    return record
  }

  find(fileName: string) {
    const kept = this.table.find(fileName)
    if (!kept) return this.samples.get(fileName)
    const { contents } = this
    return {
      record: kept.record,
      get bytes() {
        return contents.get(kept.digest)!
      },
    }
  }

  /** Whether an address is that of a stored file. Whoever reads a record asks no other server for what is in it. */
  isStored = (url: unknown) => this.find(String(url).split('/').at(-1)!)?.record.url === url

  /** The file as it is; with a `Range` a part of it, which players ask for. */
  answer(fileName: string, request: Request): Response {
    const file = this.find(fileName)
    if (!file) throw refuse('文件不存在', 404)
    const { bytes, record } = file
    const type = shown[record.fileType]
    const headers = new Headers({
      'Content-Type': type ?? 'application/octet-stream',
      'Content-Disposition': `${type ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(record.originName)}`,
      'X-Content-Type-Options': 'nosniff',
      'Cache-Control': 'private, max-age=31536000, immutable, no-transform',
      'Accept-Ranges': 'bytes',
    })
    const range = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('range') ?? '')
    if (!range || (!range[1] && !range[2])) return new Response(bytes, { headers })
    const start = range[1] ? Number(range[1]) : Math.max(0, bytes.length - Number(range[2]))
    const end = range[1] && range[2] ? Math.min(Number(range[2]), bytes.length - 1) : bytes.length - 1
    if (start > end) {
      headers.set('Content-Range', `bytes */${bytes.length}`)
      return new Response(null, { status: 416, headers })
    }
    headers.set('Content-Range', `bytes ${start}-${end}/${bytes.length}`)
    return new Response(bytes.subarray(start, end + 1), { status: 206, headers })
  }
}
