import { crc32, deflateSync } from 'node:zlib'

function chunk(type: string, data: Buffer) {
  const named = Buffer.concat([Buffer.from(type), data])
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)]
  length.writeUInt32BE(data.length)
  check.writeUInt32BE(crc32(named))
  return Buffer.concat([length, named, check])
}

/** A picture in Base64, from the red, green, blue and opacity (0 to 255) of each pixel. */
export function png(width: number, height: number, pixel: (x: number, y: number) => readonly number[]): string {
  const row = width * 4
  const pixels = Buffer.alloc(row * height)
  for (let at = 0; at < pixels.length; at += 4) pixels.set(pixel((at % row) / 4, Math.floor(at / row)), at)

  // Each row is written as its difference to the one above (filter 2), which makes skies and hills small.
  const lines = Buffer.alloc((row + 1) * height)
  for (let y = 0; y < height; y++) {
    lines[y * (row + 1)] = 2
    for (let x = 0; x < row; x++) lines[y * (row + 1) + 1 + x] = pixels[y * row + x]! - (pixels[(y - 1) * row + x] ?? 0)
  }

  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, 6], 8)
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
  const chunks = [chunk('IHDR', header), chunk('IDAT', deflateSync(lines)), chunk('IEND', Buffer.alloc(0))]
  return Buffer.concat([signature, ...chunks]).toString('base64')
}
