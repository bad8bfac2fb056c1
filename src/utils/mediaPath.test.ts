/*
 * Checks how an entry is told apart into kind and path, how a stored value is split into entries,
 * and how entries become JSON text.
 */
import { expect, test } from 'vitest'
import { entriesOf, parse, toList } from './mediaPath'

// 'ajpg' counts as an image because the ending's dot stands for any character. 'local?' stays in
// the path: only a mark after image or video is cut off.
test.each([
  ['image?/admin/sys-file/b/photo.bin', 'image', '/admin/sys-file/b/photo.bin'],
  ['/admin/sys-file/b/a.MP4', 'video', '/admin/sys-file/b/a.MP4'],
  ['/admin/sys-file/b/a.docx', 'unknow', '/admin/sys-file/b/a.docx'],
  ['/admin/sys-file/b/ajpg', 'image', '/admin/sys-file/b/ajpg'],
  ['local?blob:x/a.jpg', 'image', 'local?blob:x/a.jpg'],
])('%s is of the kind %s', (entry, type, path) => {
  expect(parse(entry)).toEqual({ type, path })
})

test.each([
  ['/a.jpg|/b.mp4', ['/a.jpg', '/b.mp4']],
  ['[{"fileType":"image/jpg","url":"/a.jpg"},null,{}]', ['/a.jpg']],
  ['[]', []],
  ['[broken', []],
  ['', []],
  [null, []],
])('%s names the files %j', (value, entries) => expect(entriesOf(value)).toEqual(entries))

test('as JSON text a picture is named with its kind, and no picture is no text', () => {
  expect(toList(['/2.0/a.png'])).toBe('[{"fileType":"image/png","url":"/2.0/a.png"}]')
  expect(toList([])).toBe('')
})
