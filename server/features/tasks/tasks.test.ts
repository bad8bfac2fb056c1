// @vitest-environment node
import { expect, it } from 'vitest'
import type { TaskMain, WorkTask } from '../../../src/api/core/dxtask'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import tasks from '.'

/**
 * Shared by the first two tests, which leave it as it was: one makes only refused changes, the
 * other only reads. Tests that do change something build a server of their own.
 */
const { fetch } = buildServer([tasks])
const base = 'core/dxtask'
const call = callsTo(() => fetch, base)

// Each row starts from task 1, which is open, and from a valid remark, so that it is refused for
// the reason in its title; the row without a remark overwrites it with a blank.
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
  // With an empty action the path is empty too, and the PUT goes to the table itself, where plain
  // changes are refused.
  expect((await call(as, `PUT ${action && `/${action}`}`, { id: 1, keyWord: '备注', ...body })).code).toBe(1)
  const { data } = await call<TaskMain>('official', 'GET /taskmain/1')
  // The three records are the two sample entries and the publication, so a refused action has left
  // no trace.
  expect([data.task.taskProgress, data.task.taskState, data.taskLogList.length]).toEqual([45, '处理中', 3])
})

// Task 3 awaits assessment, so it is pending for the director, who is copied in, and not for the
// worker, who only helps. staff30 has no part in any task and sees none, even under a tab that
// filters nothing.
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

it('tells each whose turn it is, and its records say what has changed', async () => {
  // A fresh server, so that its messages are only those this test causes.
  const { server, fetch } = buildServer([tasks])
  const call = callsTo<WorkTask>(() => fetch, base)
  const { id } = (await call('official', 'POST ', { taskName: '查井盖', leaderUserId: userOf('worker') })).data
  const act = (as: string, action: string, more = {}) => call(as, `PUT /${action}`, { id, keyWord: '备注', ...more })
  await act('worker', 'jindu', { taskProgress: 45 })
  await act('official', 'cuiban')
  await act('worker', 'zhuanban', { leaderUserId: userOf('director') })
  // The worker has acted on the task and can still see it, so the refusal names the new leader.
  expect((await act('worker', 'jindu', { taskProgress: 50 })).msg).toBe('任务已转给刘淑芬')
  // The same figure as before: no progress to record, so the initiator gets the remark as a
  // message, whereas the first report, from 0 to 45, sent none.
  await act('director', 'jindu', { taskProgress: 45 })
  await act('director', 'jindu', { taskProgress: 100 })
  await act('official', 'chongqi')
  // slice(4) cuts off the three characters of the title and the colon. The messages come newest
  // first, hence the reversal below.
  const told = messagesOf(server).rows.map(({ userId, msgContent }) => `${userId} ${msgContent.slice(4)}`)
  const [worker, director, official] = ['worker', 'director', 'official'].map(userOf)
  expect(told.toReversed()).toEqual([
    `${worker} 请办理`,
    `${worker} 催办，备注`,
    `${director} 转办，备注`,
    `${official} 已转给刘淑芬`,
    `${official} 进度更新，备注`,
    `${official} 请考核，备注`,
    `${director} 重启，备注`,
  ])
  const { data } = await callsTo<TaskMain>(() => fetch, base)('official', `GET /taskmain/${id}`)
  // Sorted on both sides, so the test checks which records there are and not their order.
  expect(data.taskLogList.map(({ logType }) => logType).toSorted()).toEqual(
    [
      '催办',
      '转办 陈建国 → 刘淑芬',
      '进度更新 0% → 45%',
      '进度更新 45% → 100%',
      '进度更新',
      '重启 100% → 95%',
      '发布任务',
    ].toSorted(),
  )
  // Also who had not begun with it.
  for (const next of ['staff21', 'worker']) await act('official', 'zhuanban', { leaderUserId: userOf(next) })
  // staff21 led only between the two steps above and never acted, yet may see the task because the
  // second step's entry names them as leader until then.
  expect((await act('staff21', 'jindu')).msg).toBe('任务已转给陈建国')
})

it('tells who is copied into it, its workers when the assessor hands it back, and its leader when others finish it', async () => {
  const { server, fetch } = buildServer([tasks])
  const call = callsTo<WorkTask>(() => fetch, base)
  const [worker, director] = ['worker', 'director'].map(userOf)
  // The worker both leads and is copied in, and should hear only that the task is theirs to do.
  await call('official', 'POST ', { taskName: '查井盖', leaderUserId: worker, copyUserId: `${worker},${director}` })
  // Task 3 was at 100 and awaiting assessment, so 50 hands it back to its workers; the director,
  // who had been asked to assess it, is told as well.
  await call('official', 'PUT /jindu', { id: 3, taskProgress: 50, keyWord: '码头还没有巡查' })
  // A helper finishes task 1, so its leader learns that it was submitted, while the followers are
  // asked to assess it.
  await call('staff21', 'PUT /jindu', { id: 1, taskProgress: 100, keyWord: '查完了' })
  expect(messagesOf(server).rows.map(({ userId, msgContent }) => [userId, msgContent.split('：')[1]])).toEqual(
    expect.arrayContaining([
      [worker, '已提交考核，查完了'],
      [director, '请考核，查完了'],
      [worker, '请办理'],
      [director, '抄送给您'],
      [userOf('police'), '需要继续办理，码头还没有巡查'],
      // Who was asked to assess it, too.
      [director, '需要继续办理，码头还没有巡查'],
    ]),
  )
  // The one message is the director's, which shows that the worker was not told twice.
  expect(messagesOf(server).rows.filter(({ msgContent }) => msgContent.includes('抄送'))).toHaveLength(1)
})

it('is led by somebody else, and assessed by an administrator, where those who did have closed their accounts', async () => {
  const { server, fetch } = buildServer([tasks])
  const assess = () =>
    callsTo(() => fetch, base)('admin', 'PUT /kaohe', {
      task: { id: 3 },
      taskAssessment: { assessmentScore: 30, assessmentComment: '好' },
    })
  // While the director still follows task 3, the administrator is refused. Once both followers are
  // gone, the administrator is copied in and may assess it.
  for (const [name, code] of [
    ['official', 1],
    ['director', 0],
  ] as const) {
    server.accounts.close(server.accounts.byName(name)!)
    expect((await assess()).code).toBe(code)
  }
  // The worker leads tasks 1 and 2, which accounts for the two messages about a new leader; 请考核
  // came earlier, for task 3, when the director left.
  server.accounts.close(server.accounts.byName('worker')!)
  const told = messagesOf(server).rows.map(({ userId, msgContent }) => `${userId} ${msgContent.split('：')[1]}`)
  // Of the three tasks that are not finished; nobody who has left is among those told.
  expect(told.filter((text) => text.startsWith(`${userOf('admin')} `)).toSorted()).toEqual([
    '1 请考核',
    '1 负责人陈建国的账号已停用，请转办',
    '1 负责人陈建国的账号已停用，请转办',
  ])
})
