/*
 * Pins down both readings of a tour's state around one fixed moment: before, on and after the
 * deadline.
 */
import { expect, test, vi } from 'vitest'
import { currentState, pastState } from './tourState'

const now = '2026-07-09 18:00:00'
const later = '2026-07-09 18:00:01'

test.each([
  [{ expirationTime: later }, '巡逻中', '巡逻中'],
  [{ expirationTime: '2026-07-09 17:59:59' }, '已超时', '已超时'],
  [{ endTime: now, expirationTime: later }, '已完成', '已完成'],
  [{ endTime: later, expirationTime: now }, '超时完成', '超时完成'],
  // On the second itself the two pages differ.
  [{ endTime: now, expirationTime: now }, '超时完成', '已完成'],
  [{ expirationTime: now }, '巡逻中', ''],
])('%o is %s on the way and %s looking back', (tour, current, past) => {
  // The times in the table name no zone, so they match this instant only where local time is
  // UTC+8.
  vi.setSystemTime('2026-07-09T18:00:00+08:00')
  expect([currentState(tour), pastState(tour)]).toEqual([current, past])
})
