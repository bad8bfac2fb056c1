// @vitest-environment node
import { beforeEach, expect, it, vi } from 'vitest'
import type { WorkEvent } from '../../../src/api/core/workeventinfo'
import type { WorkflowInstance } from '../../../src/api/core/workflowywmain'
import { readJson } from '../../../src/utils/readJson'
import { deptOf } from '../../city/departments'
import { positionOf } from '../../city/plan'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer, type Server } from '../../core/server'
import { hoursFrom } from '../../core/time'
import grids from '../grids'
import { messagesOf } from '../messages/deliver'
import workflow from '../workflow'
import { streams } from '../workflow/store'
import workevents from '.'

let server: Server
let fetch: ReturnType<typeof buildServer>['fetch']
// A new server for each test, so no report, message or rating carries over to the next.
beforeEach(() => ({ server, fetch } = buildServer([workflow, grids, workevents])))

/**
 * Takes a function, not `fetch` itself, because `beforeEach` replaces it before each test.
 */
const call = callsTo<WorkEvent>(() => fetch, 'core/')
const listed = async (as: string, query: string) =>
  (await call<{ records: WorkEvent[] }>(as, `GET workeventinfo/getWorkEventInfoPage?size=100&${query}`)).data.records

/**
 * An unknown community falls back to a point that lies in no grid, and `more` can replace any
 * field.
 */
function report(community: string, worker: string, more: object = {}) {
  const { lon: eventOccurMapLon, lat: eventOccurMapLat } = positionOf(community) ?? { lon: 100, lat: 20 }
  const place = { eventOccurMapLon, eventOccurMapLat, eventReceiveUserId: userOf(worker) }
  return { typeId: '3', eventOccurDescribe: '河边有垃圾', ...place, ...more }
}

it('gives a report to a worker of its own grid alone, and knows where it is', async () => {
  const send = (body: object) => call('resident', 'POST workeventinfo/escalation', body)
  // The worker exists but belongs to another grid than the one at these coordinates.
  expect((await send(report('荷塘社区', 'worker'))).msg).toMatch(/所在网格的网格员/)
  expect((await send(report('nowhere', 'worker'))).code).toBe(1)
  expect((await send(report('石桥村', 'staff36'))).data).toMatchObject({ eventSqName: '石桥村' })
  // Fields that a client must not be able to set; the answer below shows the server's own values
  // in their place.
  const claims = { eventSource: 8, eventState: 8, eventUserId: 1, eventReceiveUserName: '别人', eventSqName: '别处' }
  expect((await send(report('杨柳社区', 'worker', claims))).data).toMatchObject({
    eventSource: 1,
    eventState: 0,
    eventUserId: userOf('resident'),
    eventReceiveUserName: '陈建国',
    eventSqName: '杨柳社区',
    fullName: '环境卫生,河道保洁',
  })
})

it('lets only the addressed worker or somebody above answer, once, and only the reporter rate what is finished', async () => {
  const { id } = (await call('resident', 'POST workeventinfo/escalation', report('杨柳社区', 'worker'))).data
  const accept = (as: string) => call(as, `GET workeventinfo/acceptance/${id}`)
  const refuse = { id, eventNotEscalation: '1', eventNotEscalationRemark: '不在本网格' }
  const rate = (as: string) => call(as, 'POST workeventinfo/evaluate', { id, evaluateNum: 1 })
  const read = async () => (await call('resident', `GET workeventinfo/${id}`)).data

  // The resident may see his report, so it is the check in `answers` that stops him here.
  expect((await accept('resident')).msg).toBe('该事件不由您受理')
  expect((await accept('worker')).code).toBe(0)
  // Acceptance has moved the report to state 1, so a second answer is refused even from the same
  // worker.
  expect((await call('worker', 'POST workeventinfo/notescalation', refuse)).msg).toMatch(/已经处理/)
  expect((await rate('resident')).msg).toBe('事件办结后才能评价')

  const { ywId, eventState } = await read()
  expect(eventState).toBe(1)
  expect((await listed('worker', 'myType=1')).map((event) => event.id)).toContain(id)
  const { data } = await call<{ ywStreams: { id: number; jsTime: string | null }[] }>(
    'worker',
    `GET workflowywmain/getywconfig/${ywId}`,
  )
  // The step without a `jsTime` is the one still open.
  const held = data.ywStreams.find(({ jsTime }) => !jsTime)!
  // Passing this step on with no next handler finishes the instance, which brings the event to
  // state 8.
  await call('worker', 'POST workflowywmain/nextstream', { id: held.id, pzText: '已清理' })
  expect((await rate('worker')).code).toBe(1)
  expect((await rate('resident')).code).toBe(0)
  expect((await rate('resident')).msg).toBe('您已经评价过了')
  expect(await read()).toMatchObject({
    eventState: 8,
    eventHandleInfo: '{"resultText":"已清理"}',
    evaluateNum: 1,
    eventNode: 6,
  })
  // Rows hold the latest message first, so they are turned round below to read in order of time.
  // What follows the last "，" is the news itself, without the headline.
  const told = messagesOf(server).rows.map(({ userId, msgContent }) => [userId, msgContent.split('，').at(-1)])
  expect(told.toReversed()).toEqual([
    [userOf('worker'), '请受理'],
    [userOf('resident'), '陈建国已受理'],
    [userOf('resident'), '已办结：已清理'],
    [userOf('worker'), '评价1星'],
  ])
})

it('lets whoever stands above the worker accept a report, and shows what is set right when it comes back', async () => {
  const { id } = (await call('resident', 'POST workeventinfo/escalation', report('杨柳社区', 'worker'))).data
  // The official is not the receiver but stands above the worker's office.
  expect((await call('official', `GET workeventinfo/acceptance/${id}`)).code).toBe(0)
  const { ywId } = (await call('resident', `GET workeventinfo/${id}`)).data
  const open = async (as: string) => {
    const { data } = await call<WorkflowInstance>(as, `GET workflowywmain/getywconfig/${ywId}`)
    return { ...data, held: data.ywStreams.find(({ jsTime }) => !jsTime)! }
  }
  const { held, ywStreams } = await open('official')
  // The first stream is where the workflow begins. Going back there makes `follow` take the form's
  // data over into the event again.
  const backId = ywStreams[0]!.id
  await call('official', 'POST workflowywmain/backstream', { streamId: held.id, backId, backText: '核对地点' })
  // Opened once more, since going back has made another step the open one.
  const { ywMain, held: again } = await open('official')
  const formData = JSON.stringify({ ...readJson<object>(ywMain.formData), eventOccurAddress: '河西' })
  await call('official', 'POST workflowywmain/ywsave', { ...ywMain, formData, streamId: again.id })
  // Read from the event and not from the form, which shows that the saved change has reached it.
  expect((await call('resident', `GET workeventinfo/${id}`)).data.eventOccurAddress).toBe('河西')
  await call('official', `GET workflowywmain/ywrevoke/${again.id}/重复`)
  expect(messagesOf(server).rows[0]).toMatchObject({
    userId: userOf('resident'),
    msgContent: expect.stringMatching(/，已撤销：重复$/),
  })
  expect((await call('resident', `GET workeventinfo/${id}`)).data.eventHandleInfo).toContain('重复')
})

it('tells a colleague, once, of a report that nobody answers for days; both find it ever after', async () => {
  // Has to come before the server is built again: the one from `beforeEach` has already set its
  // timers with the real `setInterval`.
  vi.useFakeTimers({ toFake: ['setInterval'] })
  ;({ server, fetch } = buildServer([workflow, grids, workevents]))
  // Its grid worker sits in another street.
  const { id } = (await call('resident', 'POST workeventinfo/escalation', report('长乐社区', 'staff33'))).data
  // One hour past the limit of 72.
  server.table<WorkEvent>('core/workeventinfo').find(id)!.createTime = hoursFrom(-73)
  // Two rounds of ten minutes. The second must send nothing more, as the report is already marked
  // as offered.
  for (let time = 0; time < 2; time++) vi.advanceTimersByTime(600_000)
  const news = { userId: userOf('staff32'), msgContent: expect.stringMatching(/，秦岚一直没有受理，您可以受理$/) }
  // The array must match in length too, so a message repeated by the second round would fail the
  // test.
  await vi.waitFor(() => expect(messagesOf(server).rows).toMatchObject([news, { userId: userOf('staff33') }]))
  vi.useRealTimers()
  expect((await call('staff32', `GET workeventinfo/acceptance/${id}`)).code).toBe(0)
  // staff33 is no longer the receiver, but `give` has kept him in `asked`.
  for (const name of ['staff32', 'staff33']) expect((await listed(name, '')).map((event) => event.id)).toContain(id)
})

it.each([
  ['社区主任刘淑芬收取好处费', 'director', '陈建国'],
  ['网格员陈建国推诿', 'worker', '曹丽娜'],
])('keeps a complaint (%s) from whom it names', async (eventOccurDescribe, named, asked) => {
  // Both cases ask for the same worker. Where the text names the director he stays the receiver;
  // where it names him, the report goes to somebody else of the grid.
  const complaint = report('杨柳社区', 'worker', { eventOccurDescribe })
  const { id, eventReceiveUserName } = (await call('resident', 'POST workeventinfo/escalation', complaint)).data
  expect(eventReceiveUserName).toBe(asked)
  // Neither the list nor acceptance may reach the report, though the one named would otherwise
  // have had a claim to it.
  expect((await listed(named, '')).map((event) => event.id)).not.toContain(id)
  expect((await call(named, `GET workeventinfo/acceptance/${id}`)).code).toBe(1)
})

it('leaves registrations to those who may make them; one gets its number when it is sent, whoever goes on with it', async () => {
  const formData = JSON.stringify(report('杨柳社区', 'worker', { eventWgId: `7${deptOf('杨柳社区')}` }))
  const begin = (as: string) => call(as, 'POST workflowywmain/ywcreate', { wfCode: 'eventNewVersion', formData })
  expect((await begin('resident')).msg).toBe('您没有权限登记事件')
  expect((await begin('worker')).code).toBe(0)
  // Read anew at each call, because the latest step stands first and changes as the workflow goes
  // on.
  const step = () => streams(server).rows[0]!
  const number = () => server.table<WorkEvent>('core/workeventinfo').rows[0]!.eventCode
  // The director takes over the step that the worker has begun but not sent.
  expect((await call('director', `POST workflowywmain/standin/${step().id}`)).code).toBe(0)
  // Standing in is not sending, so the number is still empty.
  expect([step().blRyName, number()]).toEqual(['刘淑芬', ''])
  // Naming the next step and its handler is what sends the registration on.
  const nextInfo = [{ task: { taskId: 'Task_settle' }, selectUserList: String(userOf('worker')) }]
  await call('director', 'POST workflowywmain/nextstream', { id: step().id, nextInfo })
  expect(number()).toMatch(/^SJ/)
})

it('narrows the list by day, state and part', async () => {
  const all = await listed('worker', '')
  const days = all.map(({ createTime }) => createTime.slice(0, 10)).toSorted()
  // Taken from the list itself, as the samples are dated back from today. Start and end are the
  // same day, so both ends must count.
  const day = days[2]!
  // The empty `eventState` must not narrow anything.
  const onDay = await listed('worker', `createTimeStart=${day}&createTimeEnd=${day}&eventState=`)
  expect(onDay).toHaveLength(days.filter((one) => one === day).length)
  // The two waiting samples of the worker's own community.
  expect((await listed('worker', 'myType=3')).map(({ eventState }) => eventState)).toEqual([0, 0])
  // An account with no part in any event gets an empty list, not a refusal.
  expect(await listed('lawyer', '')).toEqual([])
  expect(new Set((await listed('resident', '')).map(({ eventUserId }) => eventUserId))).toEqual(
    new Set([userOf('resident')]),
  )
})
