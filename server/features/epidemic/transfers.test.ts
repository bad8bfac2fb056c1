// @vitest-environment node
import { expect, test } from 'vitest'
import type { YwMain, YwStream } from '../../../src/api/core/workflowywmain'
import { callsTo } from '../../core/callsTo'
import { buildServer, type Server } from '../../core/server'
import { hoursFrom } from '../../core/time'
import workflow from '../workflow'
import { workflowOf } from '../workflow/definition'
import { giveTo, nextSteps, passOn, sendBack } from '../workflow/passing'
import { begin } from '../workflow/saving'
import { mains, streamsOf } from '../workflow/store'
import epidemic from '.'
import { people } from './people'
import { states } from './records'

/**
 * A destination with the answer `mz`. What it means depends on the kind of transfer: true sends a
 * close contact home, but a recovered case to an isolation point.
 */
const to = (mz: boolean) => ({ mz, id: '3', name: '梅岭党校隔离点', userId: '32', value: '' })
/**
 * One person for each answer, so a single run takes both branches; `mz` and `bmz` count them. The
 * two users in `nextUserList` are why the receiving steps appear twice in the expected lists.
 */
const form = {
  peopleList: [{ id: 12 }, { id: 13 }],
  pointObj: { 12: to(true), 13: to(false) },
  mz: 1,
  bmz: 1,
  nextUserList: [21, 22],
}

/** Passes every step on to all who may handle the next, until nobody holds one any more, or `only` nobody this one. */
function passAll(server: Server, { id }: YwMain, only?: (stream: YwStream) => boolean) {
  // Searched anew after each step, because passing one on finishes it and may open others.
  const open = () => streamsOf(server, id).find((stream) => !stream.jsTime && (only?.(stream) ?? true))
  for (let stream = open(); stream; stream = open()) {
    const holder = server.accounts.find(stream.blRyId)!
    // Chooses everybody who is offered for each next step, so no branch is left out.
    const nextInfo = nextSteps(server, holder, stream.id).map(({ TaskId, UserList }) => ({
      task: { taskId: TaskId, taskName: '' },
      UserList: [],
      selectUserList: UserList!.map(({ userId }) => String(userId)),
      moreTimeLimit: [],
      dqTime: '',
    }))
    passOn(server, holder, { id: stream.id, nextInfo })
  }
}

function run(ryType: string) {
  const { server } = buildServer([epidemic])
  const starter = server.accounts.byName('admin')!
  const { main } = begin(server, workflowOf(server, { code: 'epidemic_transfer' }), starter, { ...form, ryType })
  // Puts all of them on hold, so that nobody already counts as being at home or in isolation and
  // no step is skipped.
  for (const person of people(server).rows) person.state = '待转运'
  const persons = people(server).rows.filter(({ id }) => id === 12 || id === 13)
  expect(persons.map(({ pointWfId }) => pointWfId)).toEqual([main.id, main.id])
  // While a person is bound to one workflow, a second one for the same person is refused.
  expect(() => begin(server, workflowOf(server, { code: 'epidemic_identity' }), starter, form)).toThrow('其他流程')

  passAll(server, main)
  expect(main.ywState).toBe('已办结')
  // The end of the workflow releases them for the next.
  expect(persons.map(({ pointWfId }) => pointWfId)).toEqual([null, null])
  return {
    steps: streamsOf(server, main.id).map(({ taskId }) => taskId),
    isolated: persons.filter(({ lastPointId }) => lastPointId === '3').map(({ id }) => id),
    states: persons.map(({ state }) => state),
  }
}

// Expected are the steps in order, who ends up in point 3, and the states of 12 and 13. Nobody is
// in point 3 after 隔离期满转运, though 13 goes on in isolation: continuing it enters the state without
// a destination.
test.each([
  ['阳性病例转运', '申请 研判方舱医院 阳性转运操作1 方舱医院确认 方舱医院确认', [], '医学治疗 医学治疗'],
  [
    '密接次密接转运',
    '申请 名单审核 名单确认 名单确认 研判居家或隔离点 居家转运操作2 居家接收操作2 居家接收操作2 隔离转运操作2 隔离接收操作2 隔离接收操作2',
    [13],
    '居家隔离 集中隔离',
  ],
  [
    '病例康复转运',
    '申请 研判隔离点或居家 居家接收操作3 居家接收操作3 隔离研判操作 隔离转运操作3 隔离接收操作3 隔离接收操作3',
    [12],
    '集中隔离 居家隔离',
  ],
  [
    '隔离期满转运',
    '申请 研判居中家或继续隔离 继续隔离操作 继续隔离操作 居家转运操作4 居家接收操作4 居家接收操作4',
    [],
    '居家隔离 集中隔离',
  ],
])('%s comes to its end and leaves its people free', (mode, steps, isolated, states) => {
  expect(run(mode)).toEqual({ steps: steps.split(' '), isolated, states: states.split(' ') })
})

test.each([
  ['病例康复转运', '隔离研判操作', false, '居家隔离'],
  ['病例康复转运', '居家接收操作3', true, '集中隔离'],
  ['隔离期满转运', '居家转运操作4', false, '集中隔离'],
])('%s: corrected at %s, all are judged %s, and who was in %s already stays there', (ryType, step, mz, state) => {
  const { server } = buildServer([epidemic])
  const starter = server.accounts.byName('admin')!
  const { main } = begin(server, workflowOf(server, { code: 'epidemic_transfer' }), starter, { ...form, ryType })
  for (const person of people(server).rows) person.state = '待转运'
  // Everything but the named step is done, so one of the two people has already arrived when the
  // mistake is found.
  passAll(server, main, ({ taskId }) => taskId !== step)
  // The first step is the application, the second the judgement that has to be corrected.
  const [, judgement] = streamsOf(server, main.id)
  const open = streamsOf(server, main.id).find(({ jsTime }) => !jsTime)!
  sendBack(server, server.accounts.find(open.blRyId)!, { streamId: open.id, backId: judgement!.id })
  const judged = { pointObj: { 12: to(mz), 13: to(mz) }, mz: mz ? 2 : 0, bmz: mz ? 0 : 2 }
  // Now both get the same answer, so whoever was received on the first pass is already where he
  // belongs.
  main.formData = JSON.stringify({ ...form, ryType, ...judged })
  passAll(server, main)
  expect(main.ywState).toBe('已办结')
  // Exactly one entry for each: the one who was there must not be entered a second time.
  const came = states(server).rows.filter((row) => [12, 13].includes(Number(row.controlId)) && row.state === state)
  expect(came.map(({ controlId }) => controlId).toSorted()).toEqual([12, 13])
})

test('who is judged to stay in his isolation point stays there with his keeper while others are driven', () => {
  const { server } = buildServer([epidemic])
  // Person 8 is sent to point 1, where he already is, and keeps its user 9.
  const own = { ...to(false), id: '1', userId: '9' }
  const { main } = begin(server, workflowOf(server, { code: 'epidemic_transfer' }), server.accounts.byName('admin')!, {
    ...form,
    ryType: '密接次密接转运',
    peopleList: [{ id: 8 }, { id: 13 }],
    pointObj: { 8: own, 13: to(false) },
    nextUserList: [32],
  })
  const isolated = people(server).find(8)!
  passAll(server, main, ({ taskId }) => taskId !== '隔离接收操作2')
  expect([isolated.state, isolated.keeperId]).toEqual(['集中隔离', 9])
  // The judgement itself starts a new period of seven days, before anybody is driven. Only the
  // date is compared, since the clock moves on during the test.
  expect(isolated.stateJson?.gl_jssj?.value?.slice(0, 10)).toBe(hoursFrom(7 * 24).slice(0, 10))
  passAll(server, main)
  // The single entry comes from that judgement; being driven or received would have added more.
  expect(states(server).rows.filter(({ controlId }) => controlId === 8)).toHaveLength(1)
  expect(people(server).find(13)!.keeperId).toBe(32)
})

/**
 * Two ways to be replaced: the account is closed, or just the open step is given to somebody else
 * while the account stays.
 */
const leaves = (server: Server) => server.accounts.close(server.accounts.find(29)!)
function isIll(server: Server, { id }: YwMain) {
  const step = streamsOf(server, id).find(({ blRyId, jsTime }) => blRyId === 29 && !jsTime)!
  giveTo(server, step, server.accounts.find(30)!, '接办')
}
test.each([
  ['has left', leaves],
  ['is ill', isIll],
])('whoever follows a keeper who %s receives those who are on the way', (_, goes) => {
  const { server } = buildServer([workflow, epidemic])
  const { main } = begin(server, workflowOf(server, { code: 'epidemic_transfer' }), server.accounts.byName('admin')!, {
    ...form,
    ryType: '阳性病例转运',
    pointObj: { 12: { ...to(false), userId: '29' }, 13: to(false) },
    nextUserList: [29, 32],
  })
  passAll(server, main, ({ taskId }) => taskId !== '方舱医院确认')
  const states = () => [12, 13].map((id) => people(server).find(id)!.state)
  goes(server, main)
  // Replacing the keeper receives nobody by itself.
  expect(states()).toEqual(['转运中', '转运中'])
  // Everybody but 32 finishes, so 12 is received by whoever follows 29, while 13 waits for 32.
  passAll(server, main, ({ blRyId }) => blRyId !== 32)
  expect(states()).toEqual(['医学治疗', '转运中'])
})

test.each(['worker', ''])('who leaves before he has received his own is followed, once %j is done', (first) => {
  const { server } = buildServer([workflow, epidemic])
  const { main } = begin(server, workflowOf(server, { code: 'epidemic_transfer' }), server.accounts.byName('admin')!, {
    ...form,
    ryType: '病例康复转运',
    peopleList: [{ id: 1 }, { id: 2 }],
    pointObj: { 1: to(false), 2: to(false) },
    nextUserList: [5, 10],
  })
  const worker = server.accounts.byName('worker')!
  // With `worker` his own receiving step is done before the director leaves; with the empty text
  // both are still open.
  passAll(server, main, ({ taskId, blRyId }) => taskId !== '居家接收操作3' || (!!first && blRyId === worker.userId))
  server.accounts.close(server.accounts.byName('director')!)
  // One open step in either case: the worker gets one again if his was done, and not a second if
  // it wasn't.
  expect(streamsOf(server, main.id).flatMap(({ jsTime, blRyId }) => (jsTime ? [] : [blRyId]))).toEqual([worker.userId])
  passAll(server, main)
  expect([1, 2].map((id) => people(server).find(id)!.state)).toEqual(['居家隔离', '居家隔离'])
})

test('whoever may stay at home with a fever is not brought up again for it, nor released with a new one', async () => {
  const { server, fetch } = buildServer([epidemic])
  const call = callsTo(() => fetch, 'control/')
  const office = async () => {
    await call('official', 'POST dxcontrolpersonnel/arrange', { ids: [12] })
    // The newest workflow is the first row.
    return mains(server).rows[0]!
  }
  const report = () => call('staff28', 'POST dxcomonitor', { controlId: 12, monitorResult: 38.4 })
  await report()
  const transfer = await office()
  // Replaces the arranged form by one for person 12 alone, who is judged to stay at home.
  transfer.formData = JSON.stringify({ ...form, ryType: '密接次密接转运', peopleList: [{ id: 12 }], bmz: 0 })
  passAll(server, transfer)
  // Isolation begins anew, there as in an isolation point.
  expect(people(server).find(12)!.stateJson?.gl_jssj?.value?.slice(0, 10)).toBe(hoursFrom(7 * 24).slice(0, 10))
  const release = await office()
  // The fever reported before the transfer is settled by it, so the office is now offered the
  // release and not another transfer.
  expect(release.ywTitle).toBe('身份变更通知：钟秀珍')
  await report()
  // Moves the new report an hour ahead. In the same moment as the settling it would count as
  // settled, and the fever would go unnoticed.
  server.table<{ createTime: string }>('control/dxcomonitor').rows[0]!.createTime = hoursFrom(1)
  passAll(server, release)
  expect(release.ywState).toBe('已办结')
  // The release comes to its end, yet the fever reported meanwhile keeps the person in isolation.
  expect(people(server).find(12)!.state).toBe('居家隔离')
})
