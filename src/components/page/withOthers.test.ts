/*
 * Runs a save through `withOthers` with stubbed calls and compares the stored row with the
 * expected merge of three versions.
 */
import { expect, test } from 'vitest'
import { withOthers } from './withOthers'

const listed = (...names: string[]) => JSON.stringify(names.map((url) => ({ fileType: 'image/png', url })))
const [one, other] = ['/1.png', '/2.png']

// Columns after the separator are the opened, edited and newest texts, then the result. For ticks,
// 3 was added here while others dropped 1 and added 4, giving "2,4,3".
test.each([
  ['ticks', ',', '1,2', '1,2,3', '2,4', '2,4,3'],
  ['a photo beside the first one of a page that keeps them as a list', '|', '', one, listed(other), listed(other, one)],
  ['photos that came as a list', '|', listed(one), listed(one, other), listed(one), listed(one, other)],
  ['the last photo taken out', '|', one, '', one, ''],
])('what two people change stays: %s', async (_, between, then, wanted, now, expected) => {
  const record = (photo: string) => ({ id: 1, photo })
  let saved
  const save = async (row: object) => ({ code: 0, data: (saved = row) })
  await withOthers(save, async () => ({ code: 0, data: record(now) }), { photo: between })(record(wanted), record(then))
  expect(saved).toEqual(record(expected))
})
