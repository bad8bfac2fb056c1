// @vitest-environment node
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { Contents, Upload } from './contents'
import { readForm } from './multipart'

/**
 * A form is encoded by the platform, cut into pieces by `read` and parsed by `readForm`, with a
 * `Contents` storing files in a folder made anew for each test. The assertions look at both the
 * returned fields and that folder.
 */
let folder: string
beforeEach(() => (folder = mkdtempSync(join(tmpdir(), 'velmora-'))))
afterEach(() => rmSync(folder, { recursive: true }))

/**
 * Holds the start of a boundary line, a blank line and closing dashes: a parser that took one of
 * them for a mark would cut the file short.
 */
const content = 'a\r\n--b\r\n\r\n--\r\n'
async function sent() {
  const form = new FormData()
  form.append('kind', '照片')
  form.append('file', new Blob([content]), '路灯 "3"号.jpg')
  const { headers, body } = new Response(form)
  return { headers, bytes: new Uint8Array(await new Response(body).arrayBuffer()) }
}

/** The form as it comes over a line that passes on so many bytes at once, up to where it breaks. */
async function read(size: number, until = 0) {
  const { headers, bytes } = await sent()
  const body = new ReadableStream({
    start(line) {
      // A negative `until` leaves out pieces that would begin in the last bytes: with 50 and -20,
      // none begins within the last 20.
      for (let at = 0; at < bytes.length + until; at += size) line.enqueue(bytes.slice(at, at + size))
      line.close()
    },
  })
  const request = new Request('http://x', { method: 'POST', headers, body, duplex: 'half' } as RequestInit)
  const contents = new Contents(folder)
  return readForm(request, 1000, (name, pieces) => contents.receive(name, pieces))
}

// At 1 byte every mark is split over several pieces; at 10,000 the whole form is one piece.
it.each([1, 7, 50, 10_000])('reads a form with a file that comes in pieces of %i bytes', async (size) => {
  const { kind, file } = await read(size)
  expect([kind, file]).toMatchObject(['照片', { name: '路灯 "3"号.jpg', size: content.length }])
  const { digest, keep } = file as Upload
  await keep()
  expect(readFileSync(join(folder, digest), 'utf8')).toBe(content)
})

it('leaves nothing of a file whose sender has lost the line', async () => {
  await expect(read(50, -20)).rejects.toThrow('提交的内容无法识别')
  expect(readdirSync(folder)).toEqual([])
})
