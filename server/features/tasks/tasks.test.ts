// @vitest-environment node
import { expect, it } from 'vitest'
import type { TaskMain, WorkTask } from '../../../src/api/core/dxtask'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import tasks from '.'

const { fetch } = buildServer([tasks])
const call = callsTo(() => fetch, 'core/dxtask')

it.each([
  ['a stranger', 'staff30', 'jindu', { taskProgress: 50 }],
  ['the copied user', 'director', 'jindu', { taskProgress: 50 }],
  ['a participant', 'staff21', 'cuiban', {}],
  ['the initiator, of an open task', 'official', 'chongqi', {}],
  ['the leader, of an open task', 'worker', 'kaohe', { task: { id: 1 }, taskAssessment: { assessmentComment: '好' } }],
  ['the leader, without a remark', 'worker', 'jindu', { taskProgress: 50, keyWord: ' ' }],
  ['the leader, with too much progress', 'worker', 'jindu', { taskProgress: 150 }],
  ['the leader, to a resident', 'worker', 'zhuanban', { leaderUserId: userOf('resident') }],
  ['the leader, past the records', 'worker', '', { taskProgress: 50 }],
])('refuses %s', async (_, as, action, body) => {
  expect((await call(as, `PUT ${action && `/${action}`}`, { id: 1, keyWord: '备注', ...body })).code).toBe(1)
  const { data } = await call<TaskMain>('official', 'GET /taskmain/1')
  expect([data.task.taskProgress, data.task.taskState, data.taskLogList.length]).toEqual([45, '处理中', 2])
})

it.each([
  ['worker', '待处理的', [1, 2]],
  ['worker', '已处理的', [1, 4]],
  ['director', '我发起的', [2, 4]],
  ['director', '待处理的', [3]],
  ['director', '抄送我的', [1, 3]],
  ['staff30', '全部', []],
])('shows to %s under "%s" the tasks %j', async (as, tab, ids) => {
  const { data } = await call<{ records: WorkTask[] }>(as, `GET /page?searchTaskState=${encodeURIComponent(tab)}`)
  expect(data.records.map(({ id }) => id)).toEqual(ids)
})
