/*
 * Checks where units roll over: 60 seconds stay seconds, 61 become 1分1秒.
 */
import { expect, test } from 'vitest'
import { dutyTime } from './dutyTime'

test.each([
  [0, ''],
  [60, '60秒'],
  [61, '1分1秒'],
  [3600, '60分'],
  [3660, '1小时1分'],
  [3725, '1小时2分5秒'],
  [86_400, '24小时'],
  [90_000, '1天1小时'],
])('%i seconds on duty are %s', (seconds, text) => {
  expect(dutyTime(seconds).flat().join('')).toBe(text)
})
