// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { daysFrom } from '../../core/time'
import { messagesOf } from '../messages/deliver'
import workflows from '../workflow'
import { workflowOf } from '../workflow/definition'
import { nextSteps, passOn, revoke, sendBack } from '../workflow/passing'
import { begin, save } from '../workflow/saving'
import { mains } from '../workflow/store'
import epidemic from '.'
import { people } from './people'
import { enter } from './peopleWorkflow'

// Only `setInterval` is faked: clock and promises go on as usual, while the tests decide when
// recurring work runs. It stands before the server is built, so that intervals started there are
// faked, too.
vi.useFakeTimers({ toFake: ['setInterval'] })
const { server, fetch } = buildServer([workflows, epidemic])
const call = callsTo(() => fetch, 'control/')
const [worker, official] = ['worker', 'official'].map((name) => server.accounts.byName(name)!)
/**
 * Most tests share this one row and change it in place. Each sets the fields on which it depends;
 * all others carry over from the test before.
 */
const person = people(server).find(5)!
const stands = () => `${person.identity} ${person.state}`

/** What the office then lays before others. */
async function laid() {
  const before = mains(server).rows.length
  await call('official', 'POST dxcontrolpersonnel/arrange', { ids: [5] })
  // New workflows stand at the front: with 10 rows before and 11 after, the slice takes the first
  // one.
  return mains(server)
    .rows.slice(0, mains(server).rows.length - before)
    .map(({ ywTitle }) => ywTitle)
}

/** The worker applies, the official approves. */
function change(ryType: string, identityDate?: string) {
  // Without `identityDate` the change takes effect on approval; with a later day it waits in
  // `decided`.
  const form = { userList: [{ id: 5 }], ryType, identityDate }
  const { stream } = begin(server, workflowOf(server, { code: 'epidemic_identity' }), worker!, form)
  const task = { taskId: nextSteps(server, worker!, stream.id)[0]!.TaskId, taskName: '' }
  // The next step is given to the official, by an id written as text.
  const nextInfo = [{ task, UserList: [], selectUserList: [String(official!.userId)], moreTimeLimit: [], dqTime: '' }]
  const [second] = passOn(server, worker!, { id: stream.id, nextInfo })
  // This second pass names no next step: it is the approval with which the change is decided.
  passOn(server, official!, { id: second!.id })
}

// A release turns 医学治疗 into 解除隔离 but leaves 解除检测 as it is. Other identities leave the state alone,
// and some of them give the office a reason to propose a transfer.
test.each([
  ['医学治疗', '已解除管控人员', '普通人员 解除隔离', []],
  ['医学治疗', '死亡人员', '死亡 解除隔离', []],
  ['医学治疗', '治愈人员', '康复 医学治疗', ['人员转运：段雨桐']],
  ['医学治疗', '确诊人员', '确诊 医学治疗', []],
  ['解除检测', '已解除管控人员', '普通人员 解除检测', []],
  ['解除隔离', '复阳人员', '阳性病例 解除隔离', ['人员转运：段雨桐']],
  ['解除隔离', '密接人员', '密接 解除隔离', ['人员转运：段雨桐']],
])(
  'who is well and under %s becomes %s: %s; the office then lays before others %s',
  async (state, to, result, matters) => {
    Object.assign(person, { identity: '确诊', state, pointWfId: null })
    // A normal temperature, so that the person counts as well in every case.
    await call('worker', 'POST dxcomonitor', { controlId: 5, monitorResult: 36.6 })
    // Emptied before the change, so that states recorded by earlier cases don't influence this
    // one.
    server.table('control/dxcontrolstate').rows = []
    change(to)
    expect(stands()).toBe(result)
    expect(await laid()).toEqual(matters)
  },
)

test('who comes back into hospital has not recovered', async () => {
  Object.assign(person, { identity: '确诊', state: '居家隔离', pointWfId: null })
  change('治愈人员')
  // Without this return to hospital, the same change would lead to a proposed transfer, as in the
  // table above.
  enter(server, person, '医学治疗', official!, {})
  expect(await laid()).toEqual([])
})

test('a change takes effect on its day, on which control ends', async () => {
  Object.assign(person, { identity: '密接', state: '健康检测', pointWfId: null })
  change('已解除管控人员', daysFrom(1))
  expect(stands()).toBe('密接 健康检测')
  expect(await laid()).toEqual([])
  const from = daysFrom(-1)
  // Moving the day into the past stands in for waiting, as the clock itself isn't faked.
  person.decided!.from = from
  // Lets the recurring work run, which carries out what is due. Its effect may come a little
  // later, hence `waitFor`.
  vi.advanceTimersByTime(15_000)
  await vi.waitFor(() => expect(stands()).toBe('普通人员 解除检测'))
  // Control ends on the day that was decided, not on the day when the work got round to it.
  expect(person.stateJson?.gl_jssj?.value).toBe(from)
})

// Entering another state drops a pending release but keeps a pending diagnosis.
test.each([
  ['确诊人员', true],
  ['已解除管控人员', false],
])('who is to become %s on a later day and is taken elsewhere before still does: %s', (to, stays) => {
  Object.assign(person, { identity: '密接', state: '居家隔离', pointWfId: null })
  change(to, daysFrom(1))
  enter(server, person, '集中隔离', official!, {})
  expect(!!person.decided).toBe(stays)
})

test('who falls ill before a release takes effect stays, which is told', async () => {
  Object.assign(person, { identity: '密接', state: '居家隔离', pointWfId: null })
  change('已解除管控人员', daysFrom(1))
  // The last second of today, so that the fever is certainly later than the decision made a moment
  // ago.
  const createTime = daysFrom(0, '23:59:59')
  server.table<object>('control/dxcomonitor').add({ controlId: 5, monitorResult: 39.1, createTime })
  person.decided!.from = daysFrom(-1)
  vi.advanceTimersByTime(15_000)
  // The release is dropped, not put off: `decided` is empty while identity and state stay as they
  // were.
  await vi.waitFor(() => expect(person.decided).toBeNull())
  expect(stands()).toBe('密接 居家隔离')
  const told = messagesOf(server).rows.filter(({ msgContent }) => msgContent?.includes('仍在管控中'))
  // Both the applicant and the approver have to be told; others may be as well.
  expect(told.map(({ userId }) => userId)).toEqual(expect.arrayContaining([worker!.userId, official!.userId]))
  // The fever would otherwise still count in the tests that follow.
  server.table('control/dxcomonitor').rows = []
})

// An end still ahead is kept, one already past moves to tomorrow. Only the date is compared, not
// the time.
test.each([
  [5, 5],
  [-1, 1],
])('after a withdrawn order control that ends in %i days ends in %i', (days, kept) => {
  Object.assign(person, { pointWfId: null, stateJson: { gl_jssj: { value: daysFrom(days) } } })
  const form = { selectIdentity: '已解除管控人员', list: [{ id: 5 }] }
  const { stream } = begin(server, workflowOf(server, { code: 'epidemic_identity_order' }), official!, form)
  revoke(server, official!, stream.id, '')
  expect(person.stateJson?.gl_jssj?.value?.slice(0, 10)).toBe(daysFrom(kept).slice(0, 10))
})

// Day -1 has already come, so each part of the order works at once; day 1 is still ahead, so its
// effect is pending when the order is withdrawn.
test.each([-1, 1])(
  'an order that is withdrawn half done, from day %i, leaves everybody under control',
  async (from) => {
    const list = [8, 12, 13].map((id) => ({ id }))
    const found = list.map(({ id }) => people(server).find(id)!)
    // Takes down the values, not the rows, which change in place. Missing and null are made the
    // same, since `toEqual` tells them apart.
    const standing = () =>
      found.map(({ identity, state, keeperId, decided }) => [identity, state, keeperId ?? null, decided ?? null])
    const before = standing()
    const [second, third] = ['staff28', 'staff30'].map((name) => server.accounts.byName(name)!)
    const nextUserList = [worker!, second!, third!].map(({ userId }) => userId)
    const form = { selectIdentity: '已解除管控人员', identityDate: daysFrom(from), list, nextUserList }
    const { main, stream } = begin(server, workflowOf(server, { code: 'epidemic_identity_order' }), official!, form)
    const task = { taskId: 'ls', taskName: '' }
    const selectUserList = nextUserList.map(String)
    const nextInfo = [{ task, UserList: [], selectUserList, moreTimeLimit: [], dqTime: '' }]
    // Three receivers give three streams, in the order of `nextUserList`.
    const [one, other, last] = passOn(server, official!, { id: stream.id, nextInfo })
    passOn(server, worker!, { id: one!.id })
    passOn(server, second!, { id: other!.id })
    // Two of the three have passed it on by now: the first person is already released if the day
    // has come, and otherwise still in 集中隔离.
    expect(found[0]!.state).toBe(from < 0 ? '解除隔离' : '集中隔离')
    // The third sends it back to the official's first step, from which it can then be withdrawn as
    // a whole.
    const [again] = sendBack(server, third!, { streamId: last!.id, backId: stream.id, backText: '发错了' })
    await call('official', `GET ../core/workflowywmain/ywrevoke/${again!.id}/发错了`)
    expect(standing()).toEqual(before)
    const told = messagesOf(server).rows.filter(({ businessId }) => businessId === main.id)
    // Each of the three is told exactly once, including the one who had not passed it on. The copy
    // keeps `nextUserList` itself from being sorted.
    expect(told.map(({ userId }) => userId).sort()).toEqual([...nextUserList].sort())
  },
)

test('who is taken out of an order is told to those who answer for the person or gave it, not to others', () => {
  const list = [{ id: 1 }, { id: 2 }]
  const taken = people(server).find(2)!
  // Control of the second person has already run out, which is why the end has to move when the
  // order no longer covers them.
  taken.stateJson = { gl_jssj: { value: daysFrom(-1) } }
  const [street, director] = ['staff25', 'director'].map((name) => server.accounts.byName(name)!)
  const form = {
    selectIdentity: '已解除管控人员',
    list,
    nextUserList: [street!, director!].map(({ userId }) => userId),
  }
  const { main, stream } = begin(server, workflowOf(server, { code: 'epidemic_identity_order' }), official!, form)
  const task = { taskId: 'ls', taskName: '' }
  const selectUserList = form.nextUserList.map(String)
  const nextInfo = [{ task, UserList: [], selectUserList, moreTimeLimit: [], dqTime: '' }]
  const opened = passOn(server, official!, { id: stream.id, nextInfo })
  // The same form without the second person: saving it is what takes them out of the order.
  const formData = JSON.stringify({ ...form, list: [{ id: 1 }] })
  save(server, street!, { streamId: opened[0]!.id, givenId: main.givenId, formData })
  const told = messagesOf(server).rows.filter(({ msgContent }) => msgContent?.includes('移出'))
  // The one who made the change isn't told. Sorting both sides leaves the order of the messages
  // open.
  expect(told.map(({ userId }) => userId).sort()).toEqual([official!.userId, director!.userId].sort())
  // Or the office would order the same again at once.
  expect(taken.stateJson?.gl_jssj?.value?.slice(0, 10)).toBe(daysFrom(1).slice(0, 10))
})
