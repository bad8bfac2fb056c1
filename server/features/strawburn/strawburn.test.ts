// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { StrawburnPlan } from '../../../src/api/cityservice/strawburnywmain'
import { deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { daysFrom } from '../../core/time'
import { messagesOf } from '../messages/deliver'
import strawburning from '.'

/**
 * The tests share this server, so accounts closed in the last one stay closed; a test added below
 * it would find worker, director, staff25 and official gone.
 */
const { fetch, server } = buildServer([strawburning])
const call = callsTo<StrawburnPlan>(() => fetch, 'cityservice/strawburnywmain')
/**
 * Joins all messages to one user into a single text, so that toContain finds a phrase in whichever
 * of them has it.
 */
const told = (name: string) =>
  String(messagesOf(server).rows.flatMap(({ userId, msgContent }) => (userId === userOf(name) ? msgContent : [])))

it('the village plans and burns, only its township decides, and each step is taken once', async () => {
  // A client may send these, but the server has to fill them in itself: the worker's own community
  // and name must win, and burnTime must not be kept.
  const forged = {
    deptId: deptOf('石桥村'),
    stepCode: 0,
    blState: '已批复',
    burnTime: '2020-01-01',
    sbUserName: '某人',
  }
  const { data } = await call('worker', 'POST ', { planCcNum: '2.00', planZlNum: 2, ...forged })
  expect(data).toMatchObject({ deptName: '杨柳社区', sbUserName: '陈建国', blState: '待批复', planZlNum: 2 })
  expect(data).not.toHaveProperty('burnTime')
  const { id } = data

  // The order counts, as each row meets the plan as the rows before it left it: once staff25 has
  // approved, the same request from official is refused. Code 0 is success, 1 a refusal.
  const tries: [as: string, request: string, body: object | undefined, code: number][] = [
    ['resident', 'POST ', { planZlNum: 2 }, 1],
    ['resident', `GET /${id}`, undefined, 1],
    ['staff24', 'POST ', { planZlNum: 2 }, 1],
    ['worker', 'POST /getXzjCareful', { id }, 1],
    ['staff35', 'POST /getXzjCareful', { id }, 1],
    ['worker', `DELETE /${id}`, undefined, 1],
    ['staff25', 'POST /getXzjCareful', { id }, 0],
    ['official', 'POST /getXzjCareful', { id }, 1],
    ['official', `DELETE /${id}`, undefined, 1],
    ['official', 'POST /getSjbcCareful', { id, actualZlNum: 1 }, 1],
    ['director', 'POST /getSjbcCareful', { id, actualZlNum: 1, planZlNum: 9 }, 0],
    ['worker', 'POST /getGdbjCareful', { id }, 1],
    ['official', 'POST /getGdbjCareful', { id, actualZlNum: 9 }, 0],
  ]
  for (const [as, request, body, code] of tries)
    expect((await call(as, request, body)).code, `${as} ${request} ${JSON.stringify(body)}`).toBe(code)
  // The director also sent planZlNum 9 and the official actualZlNum 9. That 2 and 1 are still
  // there shows that a step changes only its own figures.
  expect((await call('worker', `GET /${id}`)).data).toMatchObject({ planZlNum: 2, actualZlNum: 1, blState: '已归档' })
  expect(told('director')).toContain('您填报的1亩烧除完成情况已确认')
})

it('nobody is told to burn while it is forbidden, however late a plan is approved', async () => {
  const { data } = await call('worker', 'POST ', { planZlNum: 2 })
  // Moves the date 31 days on, past the point where new plans are refused; the plan above had to
  // be made before. Only Date is faked, so real timers still run while requests are awaited.
  vi.useFakeTimers({ now: Date.now() + 31 * 864e5, toFake: ['Date'] })
  expect((await call('worker', 'POST ', { planZlNum: 2 })).code).toBe(1)
  const approved = await call('official', 'POST /getXzjCareful', { id: data.id })
  // Compared before the real clock returns, so that both sides count from the same faked day.
  expect(approved.data.burnTime).toBe(daysFrom(15, '00:00:00'))
  vi.useRealTimers()
})

it('a plan goes on when those who have it leave, at last with an administrator', async () => {
  const leave = (name: string) => server.accounts.close(server.accounts.byName(name)!)
  // The plan is passed along as accounts close: the worker leaves before the approval, so the
  // director hears of it, then the official, and with staff25 gone too, the administrator, who can
  // also take the step.
  const { data } = await call('worker', 'POST ', { planZlNum: 3 })
  leave('worker')
  await call('staff25', 'POST /getXzjCareful', { id: data.id })
  expect(told('director')).toContain('您上报的3亩烧除计划已批复')
  leave('director')
  expect(told('official')).toContain('请办理杨柳社区烧除计划的“村级烧除”')
  for (const name of ['staff25', 'official']) leave(name)
  expect(told('admin')).toContain('请办理杨柳社区烧除计划的“村级烧除”')
  expect((await call('admin', 'POST /getSjbcCareful', { id: data.id, actualZlNum: 3 })).code).toBe(0)
})
