import { createReadStream, mkdirSync, readdirSync, rmSync } from 'node:fs'
import { access, open, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { Readable } from 'node:stream'

export type Bytes = Uint8Array<ArrayBuffer>

const digestOf = async (bytes: Bytes) => Buffer.from(await crypto.subtle.digest('SHA-256', bytes)).toString('hex')
const unfinished = '.part'

/**
 * What is in uploaded files, each by its digest: the same picture is stored once, however often it is sent. Lies in a
 * folder, so that nobody waits while a video is written; without one in memory.
 */
export class Contents {
  private held = new Map<string, Bytes>()

  constructor(private folder?: string) {
    if (!folder) return
    mkdirSync(folder, { recursive: true })
    for (const name of readdirSync(folder)) if (name.endsWith(unfinished)) rmSync(join(folder, name))
  }

  /** Answers under which digest it is found once it lies safely on the disk. */
  async keep(bytes: Bytes) {
    const digest = await digestOf(bytes)
    if (!this.folder) this.held.set(digest, bytes)
    else {
      const path = join(this.folder, digest)
      const isThere = await access(path).then(
        () => true,
        () => false,
      )
      if (!isThere) await write(path, bytes)
    }
    return digest
  }

  /** From one byte to another, both included. */
  read(digest: string, start: number, end: number): ReadableStream {
    if (!this.folder) return new Blob([this.held.get(digest)!.subarray(start, end + 1)]).stream()
    return Readable.toWeb(createReadStream(join(this.folder, digest), { start, end })) as ReadableStream
  }
}

/** Whole or not at all, whatever happens meanwhile. */
async function write(path: string, bytes: Bytes) {
  const part = `${path}.${crypto.randomUUID()}${unfinished}`
  try {
    const file = await open(part, 'w')
    try {
      await file.writeFile(bytes)
      await file.sync()
    } finally {
      await file.close()
    }
    await rename(part, path)
  } catch (error) {
    await rm(part, { force: true })
    throw error
  }
}
