/*
 * Checks how messages are merged, thinned and cut into blocks. Ids stand for whole messages, so an
 * expected list reads as a line of numbers. Merging takes the oldest first, thinning the newest
 * first.
 */
import { expect, test } from 'vitest'
import type { ImMessage } from '@/api/core/immsg'
import { blocksOf, thinned, withStretch } from './history'

const message = (id: number, rest: Partial<ImMessage> = {}) => ({ id, msgState: '1', ...rest }) as ImMessage
const range = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => message(first + index))
const ids = (messages: ImMessage[]) => messages.map(({ id }) => id).join(' ')

// Each row lays the second list into the first. In the row with a deleted message, 2 and 4 replace
// all from 2 to 4, so 3 goes.
test.each([
  ['the first page', [], range(1, 3), '1 2 3'],
  ['a page of older ones', range(4, 6), range(1, 3), '1 2 3 4 5 6'],
  ['a new one', range(1, 3), [message(4)], '1 2 3 4'],
  ['one that was overtaken', [message(98), message(100)], [message(99)], '98 99 100'],
  ['one that is there already', range(1, 3), [message(2)], '1 2 3'],
  ['what was missed between them', [...range(1, 3), message(7)], range(2, 7), '1 2 3 4 5 6 7'],
  ['a page without one that was deleted', range(1, 4), [message(2), message(4)], '1 2 4'],
  ['nothing', range(1, 3), [], '1 2 3'],
])('%s finds its place', (_, shown, stretch, result) => {
  expect(ids(withStretch(shown, stretch))).toBe(result)
})

test('a message that was recalled gives way to its trace', () => {
  expect(withStretch(range(1, 3), [message(2, { msgState: '0' })])[1]?.msgState).toBe('0')
})

test('of the messages about one record the newest is kept, of legal aid all', () => {
  // Messages 3 and 2 share record 7, so 2 gives way; 4 and 1 name no record and stay.
  const about = (receiveCode: string) =>
    [message(4), message(3, { businessId: 7 }), message(2, { businessId: 7 }), message(1)].map((one) => ({
      ...one,
      receiveCode,
    }))
  expect(ids(thinned(about('工作审批')))).toBe('4 3 1')
  expect(ids(thinned(about('法律援助')))).toBe('4 3 2 1')
})

test('older messages leave the blocks after them as they are', () => {
  const texts = (messages: ImMessage[], older: number) =>
    Object.fromEntries(blocksOf(messages, older).map((block) => [block.key, ids(block.messages)]))
  // 45 messages make blocks with the keys 0, 20 and 40.
  const before = texts(range(101, 145), 0)
  expect(Object.keys(before)).toHaveLength(3)
  // With 27 older ones the blocks start at -13, 7, 27, 47 and 67. Less 27 the keys are -40 to 40,
  // and key 0 still begins with message 101.
  expect(texts(range(74, 145), 27)).toMatchObject(before)
  expect(blocksOf(range(74, 145), 27).flatMap((block) => block.messages)).toEqual(range(74, 145))
})
