/*
 * Checks how `reachOf` adds up groups of families, picks those of one kind and colours the share
 * that was visited.
 */
import { expect, test } from 'vitest'
import { reachOf } from './reach'

const group = (special: string, allCount: number | string, zoufangCount?: number) =>
  ({ special, allCount, zoufangCount }) as Parameters<typeof reachOf>[0][number]

// Kind 03 matches only the first group, 4 of 10. Kind 01 matches the first two, 4 + 5 of 10 + 5,
// where the count "10" must be added as a number.
test.each([
  [undefined, { all: 15, visited: 9, share: '60.00', colour: '#FFA500' }],
  ['01', { all: 15, visited: 9, share: '60.00', colour: '#FFA500' }],
  ['03', { all: 10, visited: 4, share: '40.00', colour: '#FFA500' }],
  ['02', { all: 0, visited: 0, share: '0', colour: '#19be6b' }],
])('kind %s', (kind, reach) => {
  // Where nobody was visited, some servers leave the number out.
  expect(reachOf([group('01,03', '10', 4), group('01', 5, 5), group('07', 0)], kind)).toEqual(reach)
})

// The limits belong to the lower colour: 3000 of 10000 is 30.00 and still red, 3001 is 30.01 and
// orange.
test.each([
  [10000, 3000, '#ff0000'],
  [10000, 3001, '#FFA500'],
  [10000, 6001, '#19be6b'],
])('of %i families %i visited are %s', (all, visited, colour) => {
  expect(reachOf([group('01', all, visited)]).colour).toBe(colour)
})
