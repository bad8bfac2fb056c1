import { inflateRawSync } from 'node:zlib'

const directoryEntry = 0x02014b50
/** Of all texts of a document together: some files are made to grow. */
export const largestText = 20 * 1024 * 1024

/** Reads the texts of an archive by name; office documents are archives of XML texts. */
export function textsOf(archive: Uint8Array, wanted: RegExp): Map<string, string> {
  const bytes = Buffer.from(archive.buffer, archive.byteOffset, archive.byteLength)
  const end = bytes.lastIndexOf('PK\x05\x06')
  const texts = new Map<string, string>()
  if (end < 0) return texts
  let room = largestText
  let at = bytes.readUInt32LE(end + 16)
  while (at + 46 <= bytes.length && bytes.readUInt32LE(at) === directoryEntry) {
    const packed = bytes.readUInt16LE(at + 10) === 8
    const size = bytes.readUInt32LE(at + 20)
    const nameLength = bytes.readUInt16LE(at + 28)
    const start = bytes.readUInt32LE(at + 42)
    const name = bytes.toString('utf8', at + 46, at + 46 + nameLength)
    if (wanted.test(name)) {
      const from = start + 30 + bytes.readUInt16LE(start + 26) + bytes.readUInt16LE(start + 28)
      const content = bytes.subarray(from, from + size)
      const text = packed ? inflateRawSync(content, { maxOutputLength: room }) : content
      room -= text.length
      if (room <= 0) throw new RangeError('too long to be shown')
      texts.set(name, text.toString('utf8'))
    }
    at += 46 + nameLength + bytes.readUInt16LE(at + 30) + bytes.readUInt16LE(at + 32)
  }
  return texts
}
