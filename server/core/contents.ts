import { createHash, randomUUID } from 'node:crypto'
import { createReadStream, mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { open, rename, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { Readable } from 'node:stream'

export type Bytes = Uint8Array<ArrayBuffer>

const unfinished = '.part'

/** For a server that forgets everything when it ends. */
function passing() {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-files-'))
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  return folder
}

/** A file that was sent. It lies on the disk until it is kept or dropped: many large ones would fill the memory. */
export class Upload {
  constructor(
    readonly name: string,
    readonly size: number,
    readonly digest: string,
    private path: string,
  ) {}

  keep = () => rename(this.path, join(this.path, '..', this.digest))
  drop = () => rm(this.path, { force: true })
}

/**
 * What is in uploaded files, each by its digest: the same picture is stored once, however often it is sent. Lies in a
 * folder, so that nobody waits while a video is written.
 */
export class Contents {
  constructor(private place?: string) {
    if (!place) return
    mkdirSync(place, { recursive: true })
    for (const name of readdirSync(place)) if (name.endsWith(unfinished)) rmSync(join(place, name))
  }

  private get folder() {
    return (this.place ??= passing())
  }

  /** Takes a file in as it arrives; once it is answered, it lies safely on the disk. */
  async receive(name: string, pieces: AsyncIterable<Uint8Array> | Uint8Array[]): Promise<Upload> {
    const path = join(this.folder, randomUUID() + unfinished)
    const digest = createHash('sha256')
    let size = 0
    try {
      const file = await open(path, 'w')
      try {
        for await (const piece of pieces) {
          digest.update(piece)
          size += piece.length
          await file.writeFile(piece)
        }
        await file.sync()
      } finally {
        await file.close()
      }
    } catch (error) {
      await rm(path, { force: true })
      throw error
    }
    return new Upload(name, size, digest.digest('hex'), path)
  }

  /** From one byte to another, both included. */
  read(digest: string, start: number, end: number) {
    return Readable.toWeb(createReadStream(join(this.folder, digest), { start, end })) as ReadableStream
  }
}
