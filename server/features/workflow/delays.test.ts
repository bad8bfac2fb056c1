// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer, type Server } from '../../core/server'
import { hoursFrom, later } from '../../core/time'
import workflowFeature from '.'
import { workflow, workflowOf } from './definition'
import { begin } from './saving'
import { type KeptStream, mains } from './store'

const base = 'core/workflowywdelay'
let server: Server
let fetch: ReturnType<typeof buildServer>['fetch']
// Workflows and tables belong to a server, so a new one for each test keeps the `trial` workflow
// and the requests of one case out of the next.
beforeEach(() => ({ server, fetch } = buildServer([workflowFeature])))

const account = (name: string) => server.accounts.byName(name)!
/**
 * Takes a function because `fetch` is only assigned before each test; its value at this point is
 * still undefined.
 */
const call = callsTo<{ id: number } | null>(() => fetch)

/** A step that somebody holds until noon, which may be delayed in this way. */
function hold(delayMode?: string, holder = 'worker') {
  // Without a `delayMode` a request takes the same way as with 审批: it waits for a colleague.
  const steps = { a: { name: '办理', start: true as const, delay: true, delayMode } }
  workflow(server, { code: 'trial', name: '试办', limit: { due: 1 }, steps })
  const { stream } = begin(server, workflowOf(server, { code: 'trial' }), account(holder), {})
  // Changes the kept stream itself, which is why the tests can read the new time from the same
  // object later. A time so far ahead is extended from itself and not from now.
  return Object.assign(stream, { dqTime: '2099-01-01 12:00:00' })
}
const request = { day: 2, delayReason: '家中无人' }

it.each([
  ['直接', 48],
  ['审批', 0],
])('a request of the kind %s gives %i hours at once, whatever it says of itself', async (mode, hours) => {
  // The last two fields try to settle the request from outside. The handler reads only the stream,
  // the days and the reason, so 999 hours never count.
  const stream = hold(mode)
  const own = { ...request, streamId: stream.id, auditStatus: '已审核', delayDuration: 999 }
  // The refused calls come first and keep no row; a kept one that waits would block the next
  // request for this stream.
  expect((await call('director', `POST ${base}`, own)).msg).toBe('该环节不由您办理')
  expect((await call('worker', `POST ${base}`, { ...own, day: 16 })).msg).toBe('延时时长应为1至15天')
  expect((await call('worker', `POST ${base}`, own)).code).toBe(0)
  expect(stream.dqTime).toBe(later('2099-01-01 12:00:00', hours))
})

it.each([
  ['1', '2099-01-03 12:00:00', '已审核'],
  ['0', '2099-01-01 12:00:00', '不通过'],
])('waits among the tasks of a colleague, whose answer %s makes it %s', async (handleResult, dqTime, auditStatus) => {
  const stream = hold()
  await call('worker', `POST ${base}`, { ...request, streamId: stream.id })
  const decide = async (name: string) => {
    const { data } = await call<{ records: KeptStream[] }>(name, 'GET core/workflowywstream/myprocessingworkflow')
    const { id } = data.records.find(({ wfCode }) => wfCode === 'workflow_delay') ?? {}
    return call(name, 'POST core/workflowywmain/nextstream', { id, handleResult, pzText: '请按期完成' })
  }
  // Whoever has no such request among his tasks sends no id, and that is refused. Both try while
  // the request is still open.
  for (const name of ['worker', 'official']) expect((await decide(name)).code).toBe(1)
  // Whoever decides may see what it is about.
  const read = async (name: string) => (await call(name, `GET core/workflowywmain/getywconfig/${stream.ywId}`)).code
  expect([await read('official'), await read('director')]).toEqual([1, 0])
  expect((await decide('director')).code).toBe(0)
  expect(stream.dqTime).toBe(dqTime)
  // The list has to match in length too, so this also shows that one request was kept.
  expect((await call('worker', `GET ${base}/getInfo?streamId=${stream.id}`)).data).toMatchObject([{ auditStatus }])
})

it('gives whoever asks too late the days from now on, and the whole matter as much longer', async () => {
  const stream = Object.assign(hold('直接'), { dqTime: hoursFrom(-24) })
  await call('worker', `POST ${base}`, { ...request, streamId: stream.id })
  // Two days from now, not from the missed time, which would give only 24 hours. The 47 leaves
  // room for the time the test takes.
  expect(stream.dqTime > hoursFrom(47)).toBe(true)
  // The step moves from 24 hours ago to 48 hours ahead, which is 72 hours. The whole was due in 1
  // hour and is now due in about 73.
  expect(mains(server).find(stream.ywId)!.ywDqTime! > hoursFrom(72)).toBe(true)
})

it('is not decided by those below', async () => {
  // `deciders` leaves out whoever asks, so a request by the director has to go to somebody else
  // who leads this office or one above it.
  const stream = hold('审批', 'director')
  await call('director', `POST ${base}`, { ...request, streamId: stream.id })
  expect(server.table<KeptStream>('core/workflowywstream').rows[0]).toMatchObject({ blRyName: '韩冰' })
})

it.each(['now', 'by a release whose requests did not know their decision'])(
  'is decided by a workflow begun %s',
  async (begun) => {
    const stream = hold('流程')
    const { data } = await call('worker', `POST ${base}`, { ...request, streamId: stream.id })
    expect((await call('worker', `POST ${base}`, { ...request, streamId: stream.id })).msg).toBe('延时申请待审核中')
    // Without the link, `decidedIn` has to find the request by its own id and by who made it.
    if (begun !== 'now') delete server.table<{ decisionId?: number }>(base).rows[0]!.decisionId
    // The answer holds the id of the decision's instance. Its first step has already ended, so the
    // open stream is the one that decides.
    const { id } = server.table('core/workflowywstream').rows.find(({ ywId, jsTime }) => ywId === data!.id && !jsTime)!
    expect(stream.dqTime).toBe('2099-01-01 12:00:00')
    await call('director', 'POST core/workflowywmain/nextstream', { id, handleResult: '1' })
    expect(stream.dqTime).toBe('2099-01-03 12:00:00')
  },
)
