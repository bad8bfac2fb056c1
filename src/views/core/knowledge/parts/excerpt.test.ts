/*
 * Checks where an excerpt is cut around its keyword, and that an entry's text begins after the
 * mark.
 */
import { expect, test } from 'vitest'
import { excerpt, textExcerpt } from './excerpt'

const text = (length: number, place: number) => '.'.repeat(place) + '煤气' + '.'.repeat(length - place - 2)

// With the word at 150 the cut starts at 150 - 99 = 51; of 120 characters with the word at 110 it
// starts at 11, which leaves 109.
test.each([
  [1000, 99, 99, 200],
  [1000, 150, 99, 200],
  [120, 110, 99, 109],
])('of %i characters with the word at %i it stands at %i of %i', (length, place, at, size) => {
  const { before, hit, after } = excerpt(text(length, place), '煤气')
  expect([before.length, hit, (before + hit + after).length]).toEqual([at, '煤气', size])
})

test('only what follows the mark is the text of an entry', () => {
  expect(textExcerpt('标题#dornax#正文', '正文')).toMatchObject({ before: '', hit: '正文' })
  expect(textExcerpt('标题#dornax#正文', '标题')).toBeUndefined()
  expect(excerpt('没有这个词', '煤气')).toEqual({ before: '没有这个词', hit: '', after: '' })
})
