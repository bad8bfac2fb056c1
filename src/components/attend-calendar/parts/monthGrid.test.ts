import { expect, test } from 'vitest'
import { monthGrid } from './monthGrid'

test.each([
  // A month that begins on a Sunday has six days of the one before.
  ['2026-03', 1, '2026-02-23', '2026-04-05', 42],
  ['2026-03', 7, '2026-03-01', '2026-04-04', 35],
  // One that fills its weeks is followed by a whole week of the next.
  ['2021-02', 1, '2021-02-01', '2021-03-07', 35],
  ['2026-01', 1, '2025-12-29', '2026-02-01', 35],
])('%s in weeks that start with day %i', (month, weekstart, first, last, length) => {
  const cells = monthGrid(month, weekstart)
  expect([cells[0]!.day, cells.at(-1)!.day, cells.length]).toEqual([first, last, length])
})
