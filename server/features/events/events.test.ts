// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import type { SaveReply } from '../../../src/api/core/workflowywmain'
import { deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import { positionOf } from '../../city/plan'
import { callsTo } from '../../core/callsTo'
import { buildServer, type Server } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import workflow from '../workflow'
import { idOf, workflowOf } from '../workflow/definition'
import { nextSteps, passOn } from '../workflow/passing'
import { begin } from '../workflow/saving'
import { filesOf, streams } from '../workflow/store'
import events from '.'

let server: Server
let fetch: ReturnType<typeof buildServer>['fetch']
// A fresh server for each test, so what one test reports can't turn up in the lists or counts of
// another.
beforeEach(() => ({ server, fetch } = buildServer([workflow, events])))

/**
 * Takes a function, because `fetch` is replaced before each test; passed directly, it would still
 * be undefined here.
 */
const call = callsTo<EventInfo>(() => fetch)
const base = 'cityservice/eventinfo'
const workflows = 'core/workflowywmain'
const account = (name: string) => server.accounts.byName(name)!
/**
 * Only saves the report and returns its first step, which the resident still holds.
 */
const start = (code: string, form: object) =>
  begin(server, workflowOf(server, { code }), account('resident'), form).stream
/** Answers the step to which a report of `resident` comes. */
const report = (code: string, form: object) => passOn(server, account('resident'), start(code, form))[0]!
/**
 * Asks for a hundred at once, so that sample events don't push a new one off the first page.
 */
const listed = async (as: string, query = '') =>
  (await call<{ records: EventInfo[] }>(as, `GET ${base}/page?size=100&${query}`)).data.records

it('says of a recorded event what its author may say, and lets nobody delete it', async () => {
  // Fields that an author may send but not decide: the state, the supervision, the demo mark, the
  // rating and the group.
  const claims = { mainType: '办理中', eventSupervise: '3', isDemo: '1', evaluate: 4, taskGroup: '吹哨' }
  const body = { typeName: '邻里纠纷', workflowCode: 'event_mdjf', ...claims }
  expect((await call('resident', `POST ${base}`, body)).msg).toBe('您没有权限录入事件')
  const { data } = await call('worker', `POST ${base}`, body)
  // A recorded event is settled from the start, whatever state was claimed for it.
  expect(data).toMatchObject({ typeName: '邻里纠纷', mainType: '已办结', taskGroup: '反馈', createUserName: '陈建国' })
  expect(data.eventCode).toBeTruthy()
  for (const field of ['eventSupervise', 'isDemo', 'evaluate']) expect(data).not.toHaveProperty(field)
  // A page without a workflow asks with the word undefined and gets null, not an error.
  expect((await call('worker', `GET ${base}/getObjByMainId/undefined`)).data).toBeNull()
  expect((await listed('worker', 'appsearch=3')).map(({ id }) => id)).not.toContain(data.id)
  expect((await call('worker', `DELETE ${base}/${data.id}`)).code).toBe(1)
})

it('keeps a report to its reporter until it is sent, also one that is thrown away', async () => {
  const found = async (as: string) => (await listed(as, 'description=井盖破损')).map(({ taskGroup }) => taskGroup)
  // Two equal drafts, one to be sent and one to be thrown away. Their author finds both, the
  // worker neither.
  const [sent, thrownAway] = [0, 1].map(() => start('event_mssx', { description: '井盖破损', eventLegacy: '1' }))
  expect([await found('resident'), await found('worker')]).toEqual([['', ''], []])
  await call('resident', `GET ${workflows}/ywrevoke/${thrownAway!.id}/重复`)
  await call('resident', `POST ${workflows}/nextstream`, { id: sent!.id })
  // The newest comes first, so the one thrown away, begun last, is the first entry, and its group
  // stays empty. The worker finds just the one that was sent.
  expect([await found('resident'), await found('worker')]).toEqual([['', '吹哨'], ['吹哨']])
  expect((await call('director', `GET ${workflows}/getywconfig/${thrownAway!.ywId}`)).code).toBe(1)
  // Skips the one thrown away.
  const [, event] = await listed('resident', 'description=井盖破损')
  expect(event).toMatchObject({ workflowCode: 'event_mssx', mainType: '办理中' })
  expect(event).not.toHaveProperty('eventLegacy')
  // It is still being handled, so it can't be rated yet.
  expect((await call('resident', `PUT ${base}`, { id: event!.id, evaluate: 4 })).code).toBe(1)
})

// The last column is the office that gets the complaint. Once 王立群 is named, in a field or in the
// description, it goes to `admin` instead of `official`. A space inside the name, as in 王 立群, must
// not hide it.
it.each([
  ['event_jdjb_jb', { jbry: '高峰' }, 'official'],
  ['event_jdjb_jb', { jbry: '王立群' }, 'admin'],
  ['event_jdjb_jb', { jbry: '高峰 王 立群' }, 'admin'],
  ['event_jdbz_tongyong', {}, 'official'],
  ['event_jdbz_tongyong', { description: '王立群科长态度粗暴' }, 'admin'],
  ['event_yshj', { respondentName: '刘淑芬' }, 'official'],
])('shows a complaint (%s, %j) to the office that handles it alone', async (code, named, office) => {
  const { id, ywId } = report(code, { description: '态度粗暴', areaId: deptOf('杨柳社区'), ...named })
  // Reading counts in either way, by finding it in the list or by opening its workflow (code 0),
  // so an outsider has to fail at both.
  const reads = async (name: string) =>
    (await listed(name, 'description=态度粗暴')).length ||
    !(await call(name, `GET ${workflows}/getywconfig/${ywId}`)).code
  const readers = []
  for (const name of ['resident', 'official', 'admin', 'police', 'director']) if (await reads(name)) readers.push(name)
  expect(readers).toEqual(['resident', office])
  // The office may pass it on to nobody but itself, or others would get to read it after all.
  const settlers = nextSteps(server, account(office), id)[0]!.UserList
  expect(settlers).toMatchObject([{ userName: account(office).nickname }])
})

it.each([
  ['event_bmrx', '便民热线-投诉举报'],
  // There whoever reports can't say that it is a complaint.
  ['event_xxysm', '通用-其他纠纷'],
  ['event_gslknsq', '困难诉求-其他'],
])('keeps a complaint (%s) from whom it names, though they work where it happened', async (code, typeCode) => {
  // The community is where 刘淑芬 works, so without her name in the text she would be among its
  // handlers.
  const complaint = { typeCode, description: '社区主任刘淑芬收取好处费', areaId: deptOf('杨柳社区') }
  const { id, ywId } = report(code, complaint)
  const finds = async (name: string) => (await listed(name, 'description=好处费')).length
  // The worker of the same community still finds it, the director who is named doesn't.
  expect([await finds('worker'), await finds('director')]).toEqual([1, 0])
  const settlersOf = (step: number) =>
    nextSteps(server, account('official'), step)[0]!.UserList.map(({ userName }) => userName)
  // With her left out, one person remains to settle it.
  expect(settlersOf(id)).toEqual(['陈建国'])
  // Where nobody else works, it is for those of the same street.
  const alone = { typeCode, description: '郭海涛没有来', areaId: deptOf('晨光社区') }
  expect(settlersOf(report(code, alone).id)).toContain('韩冰')
  // Nor does she decide how long it may take.
  const nextInfo = [{ task: { taskId: 'Task_settle' }, selectUserList: String(userOf('worker')) }]
  await call('official', `POST ${workflows}/nextstream`, { id, nextInfo })
  // Narrowed to this complaint, as a second one has been reported meanwhile.
  const held = streams(server).rows.find((step) => step.ywId === ywId && step.taskId === 'Task_settle')!
  // Asking for three more days opens a step called `decide` for somebody senior.
  await call('worker', 'POST core/workflowywdelay', { streamId: held.id, day: 3, delayReason: '等待核实' })
  expect(streams(server).rows.find(({ taskId }) => taskId === 'decide')).toMatchObject({ blRyName: '韩冰' })
})

it('asks no administrator for more time for a complaint about him', async () => {
  // Here the one complained about is the person who would decide on more time.
  const { id } = report('event_shza', { description: '方正平不办事', areaId: deptOf('杨柳社区') })
  const nextInfo = [{ task: { taskId: 'Task_settle' }, selectUserList: String(userOf('police')) }]
  await call('police', `POST ${workflows}/nextstream`, { id, nextInfo })
  const asking = { streamId: streams(server).rows[0]!.id, day: 3, delayReason: '等待核实' }
  // The request fails with a message; it isn't quietly given to the man himself.
  expect((await call('police', 'POST core/workflowywdelay', asking)).msg).toBe('【延时审批】环节没有可以办理的人员')
})

// The name stands in running text, between other characters and in different kinds of events; the
// first handler has to be somebody else each time.
it.each([
  ['event_mdjf', '楼上陈建国家漏水', '陈建国'],
  ['event_shza', '社区民警高峰参与赌博', '高峰'],
  ['event_xcjf', '三位居民反映王立群收受礼金', '王立群'],
  ['event_bmrx', '王立群收了好处不办事', '王立群'],
  ['event_mssx', '网格员陈建国推诿', '陈建国'],
])('brings what somebody says of an official (%s: %s) to others', (code, description, named) => {
  expect(report(code, { description, areaId: deptOf('杨柳社区') }).blRyName).not.toBe(named)
})

// `saveKey` marks one attempt at saving, and `former` lists the keys of earlier attempts whose
// replies may not have arrived.
it('goes on with what was saved when its reply was lost, and keeps nothing that was taken out since', async () => {
  const found = () => listed('resident', 'description=井盖')
  const save = async (marks: string, form: object) => {
    const body = { wfId: idOf('event_mssx'), formData: JSON.stringify(form) }
    return (await call<SaveReply>('resident', `POST ${workflows}/ywsave?${marks}`, body)).data
  }
  await save('saveKey=a', { description: '井盖', voiceMessage: { url: '/a.mp3' } })
  // An array in `toMatchObject` has to match in length too, so this also says that there is just
  // one event.
  expect(await found()).toMatchObject([{ voiceMessage: { url: '/a.mp3' } }])
  // The server knows `a` but not `x`, and goes on with the event saved under `a`. A null voice
  // message clears the old one; leaving it in place would publish what the reporter took out.
  const { ywStream } = await save('saveKey=b&former=x,a', { description: '井盖破损', voiceMessage: null })
  expect((await call('resident', `POST ${workflows}/nextstream`, { id: ywStream.id })).code).toBe(0)
  expect(await found()).toMatchObject([{ description: '井盖破损', voiceMessage: '', eventDqblrNames: '陈建国' }])
})

// The second column is who gets the first step. The first three kinds are requests of the author's
// own, so they go to 方正平; the last is a dispute that he writes down for others, so he may handle
// it himself.
it.each([
  ['event_jdjb_yjjy', '方正平'],
  ['event_xfsx', '方正平'],
  ['event_renda', '方正平'],
  ['event_xcjf', '王立群'],
])('brings to others what somebody of the office asks for himself (%s), not what he writes down', (code, handler) => {
  const form = { areaId: deptOf('杨柳社区') }
  const first = begin(server, workflowOf(server, { code }), account('official'), form).stream
  const [{ id, blRyId, blRyName }] = passOn(server, account('official'), first) as [typeof first]
  const settlers = nextSteps(server, server.accounts.find(blRyId)!, id)[0]!.UserList.map(({ userName }) => userName)
  // Even where he handles the first step, he isn't offered as the one who settles it.
  expect([blRyName, settlers.includes('王立群')]).toEqual([handler, false])
  expect(settlers).not.toHaveLength(0)
})

it('takes a complaint from a handler whom it names after he has sent it back', async () => {
  const form = { areaId: deptOf('杨柳社区'), description: '收费不开票' }
  const first = start('event_yshj', form)
  const { id, ywId } = passOn(server, account('resident'), first)[0]!
  const handled = 'GET core/workflowywstream/myalreadyworkflow?size=100'
  // Three ways to get at the event: the list, the workflow itself and the steps already handled.
  const reads = async () => [
    (await listed('official', 'description=不开票')).length,
    (await call('official', `GET ${workflows}/getywconfig/${ywId}`)).code,
    (await call<{ records: (typeof first)[] }>('official', handled)).data.records.some((one) => one.ywId === ywId),
  ]
  // Sending it back leaves the handler a finished step, which would normally let him go on
  // reading.
  await call('official', `POST ${workflows}/backstream`, { streamId: id, backId: first.id, backText: '请写明是谁' })
  const before = await reads()
  // Going back creates a new step for the resident; the first one stays finished.
  const again = streams(server).rows.find(({ blRyId, jsTime }) => !jsTime && blRyId === userOf('resident'))!
  const formData = JSON.stringify({ ...form, respondentName: '王立群' })
  await call('resident', `POST ${workflows}/ywsave`, { formData, streamId: again.id })
  passOn(server, account('resident'), again)
  // Before the name is added he reads it in all three ways, afterwards in none. The code turns
  // from 0 to 1 because there 0 means success.
  expect([before, await reads()]).toEqual([
    [1, 0, true],
    [0, 1, false],
  ])
})

it('can be handed on to another place, sent back, and is settled; its reporter reads how', async () => {
  const lamp = { typeName: '市政设施', description: '路灯、井盖、道路、护栏等损坏', areaId: deptOf('杨柳社区') }
  const { id, ywTitle } = report('event_mssx', { ...lamp, fsAddress: '澜川市东岭区梅岭街道解放路8号' })
  // District and street are cut from the address, and the type is added.
  expect(ywTitle).toBe('解放路8号 市政设施')
  // `aim` is the step to hand it to; the empty text asks for the usual way on.
  const namesFor = (aim: string) =>
    nextSteps(server, account('worker'), id, aim)[0]!.UserList.map((one) => one.userName)
  expect(namesFor('')).toEqual(['陈建国', '刘淑芬', '杨立新'])
  // Handing it on offers people from other places as well, but not everybody: 何静 is left out.
  expect(namesFor('Task_settle')[0]).toBe('刘淑芬')
  expect(namesFor('Task_settle')).toEqual(expect.arrayContaining(['秦岚', '杨立新']))
  expect(namesFor('Task_settle')).not.toContain('何静')
  const nextInfo = [{ task: { taskId: 'Task_settle' }, selectUserList: String(userOf('staff33')) }]
  await call('worker', `POST ${workflows}/nextstream`, { id, nextTaskId: 'Task_settle', nextInfo })
  // Looked up at each use, because handing it on a second time creates another step for the same
  // person.
  const held = () => streams(server).rows.find(({ blRyId, jsTime }) => !jsTime && blRyId === userOf('staff33'))!
  await call('staff33', `POST ${workflows}/backstream`, { streamId: held().id, backId: id, backText: '不在梅岭' })
  const again = streams(server).rows[0]!
  // The newest step is the first row: it is back with the worker at the step where he accepts it.
  expect(again).toMatchObject({ taskId: 'Task_accept', blRyName: '陈建国' })
  await call('worker', `POST ${workflows}/nextstream`, { id: again.id, nextTaskId: 'Task_settle', nextInfo })
  await call('staff33', `POST ${workflows}/nextstream`, { id: held().id, pzText: '已更换灯头' })
  // The reporter's message ends with what the settler wrote, and its `businessId` is the workflow,
  // not the event.
  const told = messagesOf(server).rows.find(({ userId }) => userId === userOf('resident'))
  expect(told).toMatchObject({ msgContent: '解放路8号 市政设施，已办结：已更换灯头', businessId: again.ywId })
})

it.each([
  ['official', ['event_mssx', 'event_shza', 'event_xfsx']],
  ['director', ['event_mssx']],
  ['police', ['event_shza']],
  ['lawyer', []],
])('shows to %s what others handle of %j', async (as, shown) => {
  const kinds = (await listed(as)).map(({ workflowCode }) => workflowCode)
  // Picks from a fixed list, so the order and the other kinds in the sample data don't matter.
  expect(['event_mssx', 'event_shza', 'event_xfsx'].filter((code) => kinds.includes(code))).toEqual(shown)
})

it('brings an urgent report to whoever works where it happens, and to the nearest others', async () => {
  // `jingDu` is the longitude and `weiDu` the latitude. No community is sent, so the server has to
  // find it from the position.
  const { lon: jingDu, lat: weiDu } = positionOf('荷塘社区')!
  const attachments = `http://x/api${server.files.add('1.jpg', new Uint8Array([1])).url}`
  const urgent = { description: '燃气泄漏', address: '光明路1号', jingDu, weiDu, attachments }
  expect((await call('resident', 'POST cityservice/eventurgent', urgent)).code).toBe(0)
  // Exactly two messages: one person is asked to handle it, the other only to take note.
  expect(messagesOf(server).rows).toMatchObject([
    { userId: userOf('staff22'), msgContent: '【紧急】光明路1号 燃气泄漏，供您查阅' },
    { userId: userOf('staff21'), msgContent: '【紧急】光明路1号 燃气泄漏，请办理“网格员受理”' },
  ])
  const [event] = await listed('resident')
  expect(event).toMatchObject({ eventUrgent: 1, areaId: deptOf('荷塘社区'), eventDqblrNames: '曹丽娜' })
  // The uploaded file is attached to the workflow, though it was sent as a full address.
  expect(filesOf(server, event!.mainId!)).toHaveLength(1)
  // The search by `description` also looks at the code, the type, the address and the current
  // handler.
  for (const text of [event!.eventCode, '紧急事件', '光明路1号', '曹丽娜'])
    expect(await listed('official', `description=${text}`)).toContainEqual(event)
  // A longitude of 100 lies away from the community used above, and still somebody gets the
  // report.
  await call('newcomer', 'POST cityservice/eventurgent', { ...urgent, jingDu: 100 })
  expect((await listed('newcomer'))[0]!.eventDqblrNames).toBe('郭海涛')
})

it.each([
  ['ROLE_GRID', '杨柳社区', '陈建国'],
  ['ROLE_JDRH_SQMJ', '杨柳社区', '高峰'],
  ['ROLE_JDRH_SQMJ', '南街社区', '丁永强'],
])('names those with the role %s who are nearest to %s', async (role, community, userName) => {
  // The role travels as JSON inside the query, so it has to be encoded.
  const query = new URLSearchParams({ deptId: String(deptOf(community)), userType: JSON.stringify({ role }) })
  const { data } = await call<object[]>('official', `GET ${base}/getDeptByUserInfoNew?${query}`)
  expect(data).toMatchObject([{ userName }])
})

it('takes one rating, whose level it knows, from whoever reported', async () => {
  const [{ id }] = (await listed('resident', 'wode=wdqb&appsearch=3')) as [EventInfo]
  // For whoever has handled it, it is done.
  expect(await listed('official', 'appsearch=4')).toContainEqual(expect.objectContaining({ id }))
  const rate = (as: string, rating: object) => call(as, `PUT ${base}`, { id, ...rating })
  // The worker didn't report it, so he can't rate it.
  expect((await rate('worker', { evaluate: 1 })).code).toBe(1)
  expect((await rate('resident', { evaluate: 99 })).msg).toBe('请选择评价等级')
  // An explanation alone is saved but isn't a rating yet: the group stays 反馈, and the level can
  // still follow.
  expect((await rate('resident', { evaluateExplain: '很快' })).data).toMatchObject({ taskGroup: '反馈' })
  const rated = { evaluate: 3, evaluateType: '满意', evaluateExplain: '很快', taskGroup: '评价' }
  // Sends a label that contradicts the level, another group and a new description. The label is
  // derived from level 3 as 满意, and the other two are ignored.
  const given = { evaluate: 3, evaluateType: '差', taskGroup: '吹哨', description: '改写' }
  const { data } = await rate('resident', given)
  expect(data).toMatchObject(rated)
  expect(data.description).toMatch(/路灯不亮/)
  // The second rating is refused, so the first stands.
  expect((await rate('resident', { evaluate: 1 })).msg).toBe('您已经评价过了')
})

it('tells whoever has settled an event that it did not help', async () => {
  const [{ id, mainId }] = (await listed('resident', 'wode=wdqb&appsearch=3')) as [EventInfo]
  await call('resident', `PUT ${base}`, { id, evaluate: 1, evaluateExplain: '还是不亮' })
  const told = messagesOf(server).rows.at(-1)!
  // The explanation given with the lowest level is passed on word for word, under the workflow's
  // id.
  expect(told).toMatchObject({ businessId: mainId, msgContent: expect.stringMatching(/，评价不满意：还是不亮$/) })
  expect(told.userId).not.toBe(userOf('resident'))
})

it('takes one check-in a day from each mediator, and counts events by day and kind', async () => {
  const checkIn = (as: string) =>
    call(as, 'POST cityservice/eventrecord', { description: '今日无事件', type: '已打卡' })
  // The calls run one after the other, so the second meets the first one's entry. The worker's
  // goes through, as the limit is per person.
  expect([await checkIn('mediator'), await checkIn('mediator'), await checkIn('worker')]).toMatchObject([
    { code: 0 },
    { code: 1, msg: '今日已完成打卡' },
    { code: 0 },
  ])
  const count = async (path: string) =>
    (await call<{ name: string; total: number }[]>('official', `GET cityservice/eventinfostatistics/${path}`)).data
  const before = await count('getDataGroupByWeek')
  await call('worker', `POST ${base}`, { typeModel: '民生事项' })
  const after = await count('getDataGroupByWeek')
  // Seven days, today last. Subtracting the earlier counts leaves out the sample events, so just
  // the new one remains.
  expect(after.map(({ total }, day) => total - before[day]!.total)).toEqual([0, 0, 0, 0, 0, 0, 1])
  // Without a `typeModel` the kind is taken from `typeFullCode`, so this report is counted along
  // with the event recorded above.
  report('event_xxysm', { typeModel: '', typeFullCode: '民生事项-市政设施,民生事项' })
  expect(await count('getEventTypeNumByTimeType?timeType=today')).toContainEqual({ name: '民生事项', total: 3, ybj: 1 })
})
