import type { Upload } from './contents'
import { refuse } from './refusal'

type Pieces = AsyncIterable<Uint8Array>

const blankLine = '\r\n\r\n'
const mostParts = 100

export function unreadable(): never {
  throw refuse('提交的内容无法识别')
}

/** Browsers send a quotation mark or a line break in a name as `%22`, `%0D` and `%0A`. */
const nameIn = (head: string, field: string) =>
  new RegExp(`[;\\s]${field}="([^"]*)"`, 'i').exec(head)?.[1]!.replaceAll(/%(22|0D|0A)/g, decodeURIComponent)

/** Cuts what arrives at the marks in it, and holds no more of it than the last piece. */
class Cutter {
  private held = Buffer.from('\r\n')
  constructor(private coming: AsyncIterator<Uint8Array>) {}

  async *until(mark: string): Pieces {
    for (;;) {
      const at = this.held.indexOf(mark)
      // A part of the mark may stand at the end.
      const end = at < 0 ? Math.max(0, this.held.length - mark.length) : at
      if (end) yield this.held.subarray(0, end)
      this.held = this.held.subarray(at < 0 ? end : at + mark.length)
      if (at >= 0) return
      // A phone may lose its line.
      const { done, value } = await this.coming.next().catch(unreadable)
      if (done) unreadable()
      this.held = Buffer.concat([this.held, value])
    }
  }

  async text(mark: string, most: number) {
    const pieces: Uint8Array[] = []
    let room = most
    for await (const piece of this.until(mark)) {
      room -= piece.length
      if (room < 0) unreadable()
      pieces.push(piece)
    }
    return Buffer.concat(pieces).toString('utf8')
  }
}

/** The fields of a form with files, each of which `receive` takes as it arrives: none is ever held whole. */
export async function readForm(
  { headers, body }: Request,
  longestText: number,
  receive: (name: string, pieces: Pieces) => Promise<Upload>,
) {
  const boundary = /boundary="?([^";]+)/i.exec(headers.get('content-type') ?? '')?.[1]
  if (!boundary || !body) unreadable()
  const mark = `\r\n--${boundary}`
  const cutter = new Cutter(body[Symbol.asyncIterator]())
  const fields = new Map<string, string | Upload>()
  try {
    await cutter.text(mark, 1000)
    while ((await cutter.text('\r\n', 100)) !== '--') {
      const head = await cutter.text(blankLine, 10_000)
      const name = nameIn(head, 'name')
      if (name === undefined || fields.has(name) || fields.size === mostParts) unreadable()
      const file = nameIn(head, 'filename')
      const value = file === undefined ? await cutter.text(mark, longestText) : await receive(file, cutter.until(mark))
      fields.set(name, value)
    }
  } catch (error) {
    for (const value of fields.values()) if (typeof value === 'object') await value.drop()
    throw error
  }
  return Object.fromEntries(fields)
}
