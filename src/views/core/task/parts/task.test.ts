/*
 * Checks for how many days a task counts as overdue and what each person involved may do with it,
 * state by state.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { daysOverdue, mayDo } from './task'

// Whole days are counted, and only 1 to 3 are told: 30 hours give 1, 80 give 3, while 100 would
// give 4 and so nothing.
it.each([
  ['处理中', 23, undefined],
  ['处理中', 30, 1],
  ['待考核', 80, 3],
  ['处理中', 100, undefined],
  ['处理中', -30, undefined],
  ['已完成', 30, undefined],
] as const)('%s, %i hours after the deadline: %s days overdue', (taskState, hours, days) => {
  const taskEndTime = dayjs().subtract(hours, 'hour').format('YYYY-MM-DD HH:mm:ss')
  expect(daysOverdue({ taskState, taskEndTime })).toBe(days)
})

/**
 * Ids must match whole: 4 is not found in "3,14". User 2 both leads and is copied, and may assess
 * only because of the copy.
 */
const task = {
  createUserId: 1,
  leaderUserId: '2',
  canyurenUserId: '3,14',
  copyUserId: '12,2',
  taskMainType: '个人任务',
}
it.each([
  ['处理中', 'initiator', 1, 'followUp'],
  ['处理中', 'leader, copied too', 2, 'handle followUp'],
  ['待处理', 'participant', 3, 'handle'],
  ['待处理', 'copied', 12, 'followUp'],
  ['处理中', 'stranger', 4, ''],
  ['待考核', 'initiator', 1, 'assess'],
  ['待考核', 'leader, copied too', 2, 'assess'],
  ['待考核', 'participant', 14, ''],
  ['待考核', 'copied', 12, 'assess'],
  ['已完成', 'initiator', 1, ''],
  ['已完成', 'leader', 2, ''],
] as const)('in "%s" the %s (%i) may: %s', (taskState, _, userId, may) => {
  // The names come in the order in which mayDo returns them, so "handle followUp" depends on it.
  const allowed = Object.entries(mayDo({ ...task, taskState }, userId)).filter(([, yes]) => yes)
  expect(allowed.map(([name]) => name).join(' ')).toBe(may)
})
