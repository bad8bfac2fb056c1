/*
 * Checks at which task `startTask` lets the holders of one or more roles begin.
 */
import { expect, test } from 'vitest'
import { startTask } from './registration'

// With two roles the one listed earlier in `starts` wins, so DXROLE_ADMIN, the last there, gives
// way to DXROLE_SJSQDJSL.
test.each([
  ['DXROLE_SJWG', 'Task_1up2xmf'],
  ['DXROLE_SJWG DXROLE_SZXDJSL', 'Task_15rnnve'],
  ['DXROLE_ADMIN DXROLE_SJSQDJSL', 'Task_06dfp3r'],
  ['DXROLE_ADMIN', 'Task_15rnnve'],
  ['DXROLE_WORK', undefined],
])('whoever holds %s registers at %s', (permissions, task) => {
  expect(startTask(Object.fromEntries(permissions.split(' ').map((name) => [name, true])))).toBe(task)
})
