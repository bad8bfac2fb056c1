import { randomUUID } from 'node:crypto'
import { readJson } from '../../src/utils/readJson'
import type { Account } from './accounts'
import type { Bytes, Contents, Upload } from './contents'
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

const outside = /(?:^|[|,?])\s*https?:\/\/([^/?#|,]*)/gi

/**
 * Whether an attachment lies on another server than `host`: who reads a record asks no stranger for what is in it. Files
 * are named by their address alone, several of them, with their kind (`image?http://…`) or in the text of a list.
 */
export function namesOutsideFile(value: unknown, host: string): boolean {
  if (typeof value === 'string') {
    const inner = /^\s*[[{]/.test(value) && readJson<object>(value)
    return inner ? namesOutsideFile(inner, host) : [...value.matchAll(outside)].some(([, other]) => other !== host)
  }
  return typeof value === 'object' && value !== null && Object.values(value).some((one) => namesOutsideFile(one, host))
}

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

interface KeptFile {
  fileName: string
  record: SysFile
  digest: string
}

const nameFor = (originName: string) => {
  const ending = endingOf(originName)
  return randomUUID().replaceAll('-', '') + (ending && `.${ending}`)
}

const recordOf = (fileName: string, originName: string, fileSize: number, user?: Account): SysFile => ({
  url: `/admin/sys-file/${bucketName}/${fileName}`,
  fileName,
  originName,
  bucketName,
  fileType: endingOf(originName),
  fileSize,
  userId: user?.userId ?? '',
  userName: user?.nickname ?? '',
  upTime: now(),
})

/** Uploaded files. Their names cannot be guessed: pictures are fetched without a session. */
export class Files {
  /** They come with the release and are not kept. */
  private samples = new Map<string, { record: SysFile; bytes: Bytes }>()

  constructor(
    private table: Table<KeptFile>,
    private contents: Contents,
    private run: <Result>(work: () => Result) => Promise<Result>,
  ) {
    table.options = { see: 'nobody', key: 'fileName' }
  }

  /** A sample; only its name may be known beforehand. */
  add(originName: string, bytes: Bytes, fileName = nameFor(originName)): SysFile {
    const record = recordOf(fileName, originName, bytes.length)
    this.samples.set(fileName, { record, bytes })
    return record
  }

  receive = (name: string, pieces: Parameters<Contents['receive']>[1]) => this.contents.receive(name, pieces)

  /** Keeps what somebody has sent and answers its record. It takes its time: to be called outside the queue of calls. */
  async keep({ name, size, digest, keep }: Upload, user?: Account): Promise<SysFile> {
    if (size === 0) throw refuse('文件内容为空，请重新选择')
    if (size > largestFile) throw refuse(tooLarge)
    const record = recordOf(nameFor(name), name, size, user)
    await keep()
    await this.run(() => this.table.add({ fileName: record.fileName, record, digest }))
    return record
  }

  find = (fileName: string) => (this.table.find(fileName) ?? this.samples.get(fileName))?.record

  /** Whether an address is that of a stored file. Whoever reads a record asks no other server for what is in it. */
  isStored = (url: unknown) => this.find(String(url).split('/').at(-1)!)?.url === url

  /** From one byte to another, both included. */
  private read(fileName: string, start: number, end: number) {
    const sample = this.samples.get(fileName)
    return sample
      ? sample.bytes.subarray(start, end + 1)
      : this.contents.read(this.table.find(fileName)!.digest, start, end)
  }

  /** The file as it is; with a `Range` a part of it, which players ask for. */
  answer(fileName: string, request?: Request): Response {
    const record = this.find(fileName)
    if (!record) throw refuse('文件不存在', 404)
    const size = record.fileSize
    const type = shown[record.fileType]
    const headers = new Headers({
      'Content-Type': type ?? 'application/octet-stream',
      'Content-Disposition': `${type ? 'inline' : 'attachment'}; filename*=UTF-8''${encodeURIComponent(record.originName)}`,
      'X-Content-Type-Options': 'nosniff',
      'Cache-Control': 'private, max-age=31536000, immutable, no-transform',
      'Accept-Ranges': 'bytes',
    })
    const part = (start: number, end: number, status = 200) => {
      headers.set('Content-Length', String(end + 1 - start))
      return new Response(this.read(fileName, start, end), { status, headers })
    }
    const range = /^bytes=(\d*)-(\d*)$/.exec(request?.headers.get('range') ?? '')
    if (!range || (!range[1] && !range[2])) return part(0, size - 1)
    const start = range[1] ? Number(range[1]) : Math.max(0, size - Number(range[2]))
    const end = range[1] && range[2] ? Math.min(Number(range[2]), size - 1) : size - 1
    if (start > end) {
      headers.set('Content-Range', `bytes */${size}`)
      return new Response(null, { status: 416, headers })
    }
    headers.set('Content-Range', `bytes ${start}-${end}/${size}`)
    return part(start, end, 206)
  }
}
