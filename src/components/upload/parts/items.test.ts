/*
 * Checks how an address decides what a tile shows, in which form a finished upload joins the list,
 * and from which size a picture is replaced by its thumbnail. These are plain functions, so
 * nothing is mounted or sent.
 */
import { expect, test } from 'vitest'
import { serverUrl } from '@/config'
import type { SysFile } from '@/utils/uploadFile'
import type { Upload } from '@/utils/useUploads'
import type { UploadItem, UploadProps } from './contract'
import { addressOf, kindOf, thumbnailOf } from './items'
import { itemOf } from './sending'

// The endings count in upper or lower case, and only the last one does: 'a.b.docx' is a word file.
test.each([
  ['/b/note.mp3', 'play'],
  ['/b/film.MP4', 'play'],
  ['/b/memo.m4a', 'play'],
  ['/b/photo.JPEG', 'image'],
  ['/b/a.b.docx', 'word'],
  ['/b/list.XLS', 'excel'],
  ['/b/notice.PDF', 'pdf'],
  ['/b/all.zip', 'archive'],
  ['/b/readme.txt', 'other'],
])('%s shows as %s', (address, kind) => {
  expect(kindOf(address)).toBe(kind)
})

const photo: SysFile = { url: '/b/a.jpg' }
const paper: SysFile = { url: '/b/a.pdf' }
const note: SysFile = { url: '/b/a.mp3', reDate: '00:05', fileType: 1 }

// Each row holds a name, the settings, the stored record and the expected item. 'shown' is the
// address passed in, so a row that expects `photo` or `paper` proves that the record itself was
// taken.
test.each<[string, UploadProps, SysFile, UploadItem]>([
  ['a photo', {}, photo, 'shown'],
  ['a photo that tells its kind', { dataType: 1 }, photo, { type: 0, url: 'shown' }],
  ['a voice note that tells its kind', { dataType: 1, mediaType: 'allFile' }, note, { type: 1, url: 'shown' }],
  ['a picture among files', { mediaType: 'allFile', dataType: 1 }, photo, 'shown'],
  ['a document', { mediaType: 'allFile', type: 'papers' }, paper, { type: 'papers', url: 'shown' }],
  ['a record', { records: true }, photo, photo],
  ['a record of a document', { records: true, mediaType: 'allFile', dataType: 1 }, paper, paper],
])('%s joins the list in the form that hosts store', (_, settings, record, item) => {
  // The file has an empty type, so `reDate` alone makes the note a sound with type 1, even under
  // 'allFile'.
  const upload = { file: new File([], 'a'), reDate: record.reDate } as Upload
  expect(itemOf(upload, { type: '', ...settings }, record, 'shown')).toEqual(item)
})

// 2 * 1024 * 1024 is 2,097,152, and that size still comes in full; one byte more brings the
// thumbnail.
test('only pictures above 2 MiB come as thumbnails', () => {
  const shown = [2_097_152, 2_097_153].map((fileSize) => thumbnailOf({ ...photo, fileSize }))
  expect(shown).toEqual([`${serverUrl}/b/a.jpg`, `${serverUrl}/b/a.jpg?w=200&h=200`])
  expect(addressOf({ type: 0, url: 'https://else.where/a.jpg' })).toBe('https://else.where/a.jpg')
})
