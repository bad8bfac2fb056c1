import { expect, test } from 'vitest'
import { serverUrl } from '@/config'
import {
  appendUnit,
  decodeLocalPath,
  encodeLocalPath,
  entriesOf,
  getAccessPath,
  isModelPath,
  parse,
  toList,
} from './mediaPath'

test.each([
  ['image?/admin/sys-file/b/photo.bin', 'image', '/admin/sys-file/b/photo.bin'],
  ['/admin/sys-file/b/a.MP4', 'video', '/admin/sys-file/b/a.MP4'],
  ['/admin/sys-file/b/a.docx', 'unknow', '/admin/sys-file/b/a.docx'],
  ['/admin/sys-file/b/ajpg', 'image', '/admin/sys-file/b/ajpg'],
  ['local?blob:x/a.jpg', 'image', 'local?blob:x/a.jpg'],
])('%s is of the kind %s', (entry, type, path) => {
  expect(parse(entry)).toEqual({ type, path })
})

test('a file on the phone is marked once, a server path never loses a part', () => {
  const marked = encodeLocalPath('blob:x/1')
  expect(encodeLocalPath(marked)).toBe(marked)
  expect(decodeLocalPath(marked)).toBe('blob:x/1')
  expect(decodeLocalPath('/admin/sys-file/b/a.jpg?w=200')).toBe('/admin/sys-file/b/a.jpg?w=200')
  expect(getAccessPath('/admin/x.jpg')).toBe(`${serverUrl}/admin/x.jpg`)
})

test('sizes and model paths', () => {
  expect([appendUnit(200), appendUnit('12.7', 'px'), appendUnit('100%')]).toEqual(['200upx', '12px', '100%'])
  const paths = ['/ab12/ff.jpg', '/xyz.jpg', '//ab', `${'a'.repeat(60)}!`]
  expect(paths.map(isModelPath)).toEqual([true, false, false, false])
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
