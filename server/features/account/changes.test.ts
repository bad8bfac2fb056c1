// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { sampleSmsCode as smsCode } from '../../../src/config/standIn'
import { deptOf } from '../../city/departments'
import { positionOf } from '../../city/plan'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer, type Feature, type Server } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import { type KeptStream, streamsOf } from '../workflow/store'

/**
 * Loads every feature, since a changed number or a closed account shows in mediation, wishes,
 * events and workflows as well.
 */
const features = Object.values(import.meta.glob<Feature>('../*/index.ts', { eager: true, import: 'default' }))

let server: Server
let fetch: ReturnType<typeof buildServer>['fetch']
beforeEach(() => ({ server, fetch } = buildServer(features)))

interface Row {
  id: number
  [name: string]: unknown
}
const call = callsTo<Row & { records: Row[]; total: number }>(() => fetch)
/** What a call answers that must not be refused. */
async function done(as: string | number, request: string, body?: object) {
  const { code, msg, data } = await call(as, request, body)
  // Both sides carry the request, so a failure names the call and, for a code other than 0, the
  // text of its refusal.
  expect(`${request}: ${code ? msg : 'done'}`).toBe(`${request}: done`)
  return data
}
const close = (name: string) => done(name, 'PUT admin/user/editlockFlag', { lockFlag: 9 })
/**
 * The first message found for that person; undefined if there is none, which fails the `toContain`
 * checks.
 */
const news = (name: string) => messagesOf(server).rows.find(({ userId }) => userId === userOf(name))?.msgContent

const base = 'cityservice/legalservicedisputemediation'
/**
 * The respondent's number is what ties the neighbour to this dispute.
 */
const dispute = {
  mediationOrganizationId: 1,
  isOnline: 1,
  disputeDescribe: '押金不退',
  applicats: [{ name: '赵明远', tel: '13800000003' }],
  respondents: [{ name: '孙玉珍', tel: '13800000004' }],
}
/**
 * Far enough ahead that appointments made with it do not lapse while the tests run.
 */
const later = '2099-01-01 09:00:00'
/**
 * The newcomer files the dispute and the director appoints the mediator and the date; answers with
 * the id of the dispute.
 */
async function appointed() {
  const { id } = await done('newcomer', `POST ${base}`, dispute)
  const date = { reserveTime: later, reserveLocation: '调解室', mediatorId: 1, mediatorName: '吴国栋' }
  await done('director', `PUT ${base}`, { id, state: 2, ...date })
  return id
}

it('leaves to those who take another phone number what is theirs, and nothing of it to its next holder', async () => {
  const id = await appointed()
  server.accounts.byName('worker')!.deptId = deptOf('春晖社区')
  // Each request is made by the one named beside it, unless `sizes` is given a user id, which then
  // makes all five.
  const theirs: [name: string, request: string][] = [
    ['neighbour', `GET ${base}/${id}`],
    ['neighbour', 'GET core/dataappinfo/29'],
    ['official', 'GET cityservice/dxwechatquestionco/page'],
    ['worker', 'GET citydata/dxhvqunfangzuzhi/myZuzhi'],
    ['worker', 'GET citydata/dxjdrhdwgl/page?createUserId=1'],
  ]
  // Turns unlike answers into numbers: the length of a list, the total of a page, 1 or 0 for
  // whether a single record came. A post with an `appCode` counts as 1 only if its `appInfo` still
  // holds a `tel`, so one that is shown without the contact counts as 0.
  const sizes = (as?: number) =>
    Promise.all(
      theirs.map(async ([name, request]) => {
        const { data } = await call(as ?? name, request)
        if (Array.isArray(data)) return data.length
        return data?.total ?? Number(data?.appCode ? String(data.appInfo).includes('tel') : !!data)
      }),
    )
  const before = await sizes()
  expect(before).toEqual([1, 1, 6, 2, 3])
  for (const name of ['neighbour', 'official', 'worker']) {
    const { phone: old, nickname, roles } = server.accounts.byName(name)!
    // Changes the first 138 only: 13800000004 becomes 13900000004.
    const phone = old.replace('138', '139')
    await done(name, `GET admin/mobile/bindPhone/${phone}`)
    await done(name, 'PUT admin/user/editphone', { phone, smsCode })
    // The next holder gets the old name, number, nickname and roles, so only the user id tells the
    // two apart. Whatever is still looked up by phone or name would show up in the sizes below.
    const { userId } = server.accounts.add({ username: old, phone: old, nickname, roles })
    // Staff read the posts of their neighbours.
    expect(await sizes(userId)).toEqual([0, Number(name !== 'neighbour'), 0, 0, 0])
  }
  // Asked once all three have moved, under their names: each still reaches as much as before.
  expect(await sizes()).toEqual(before)
})

it('lets those who have to do with somebody reach them under the new number, and nobody else', async () => {
  const id = await appointed()
  const appInfo = JSON.stringify({ title: '公示栏是空的', name: '孙玉珍', tel: '13800000004' })
  // A post whose contact lies inside a JSON text, not in a field of its own.
  const letter = await done('neighbour', 'POST core/dataappinfo', { appCode: 'qvtr_xcxx', appInfo })
  // In what is in progress, too: whoever handles it calls this number.
  const form = JSON.stringify({ userTel: '13800000004', description: '打13800000004没有人接' })
  // The form holds the number twice, as the value of `userTel` and within the description, so that
  // the check at the end can tell them apart.
  const { ywMain } = await done('neighbour', 'POST core/workflowywmain/ywcreate', {
    wfCode: 'event_shza',
    formData: form,
  })
  // Both sides of the dispute move: the respondent and the mediator.
  for (const [name, phone] of [
    ['neighbour', '13900000004'],
    ['mediator', '13900000008'],
  ] as const) {
    await done(name, `GET admin/mobile/bindPhone/${phone}`)
    await done(name, 'PUT admin/user/editphone', { phone, smsCode })
  }
  // The mediator's number and the first respondent's, as the person named gets to see them.
  const told = async (name: string) => {
    const { mediatorTel, respondents } = await done(name, `GET ${base}/getMediationById/${id}`)
    return [mediatorTel, (respondents as { tel: string }[])[0]!.tel]
  }
  expect(await told('mediator')).toEqual(['13900000008', '13900000004'])
  // The newcomer needs the mediator's new number, but of the respondent sees only the one they
  // typed in themselves.
  expect(await told('newcomer')).toEqual(['13900000008', '13800000004'])
  expect((await done('staff40', `GET core/dataappinfo/${letter.id}`)).appInfo).toContain('13900000004')
  const begun = await done('neighbour', `GET core/workflowywmain/getywconfig/${(ywMain as Row).id}`)
  // The quotes limit the replacement to the value of `userTel`; the number written in the
  // description stays as it was typed.
  expect((begun.ywMain as Row).formData).toBe(form.replace('"13800000004"', '"13900000004"'))
})

it('hands on what lies with somebody who closes the account, or tells those who wait', async () => {
  const booking = { caseContent: '合同纠纷', lawyerId: userOf('lawyer5'), expectedHandleDate: later }
  await done('resident', 'POST cityservice/legalservicereserve', booking)
  await close('lawyer5')
  expect(news('resident')).toContain('律师已注销账号，请预约其他律师')
  // The same booking that passed above is now refused, since the lawyer has left.
  expect((await call('resident', 'POST cityservice/legalservicereserve', booking)).msg).toContain('请选择其他律师')

  await appointed()
  await close('mediator')
  // The applicant, the respondent and the director who made the appointment all hear of it.
  for (const name of ['newcomer', 'neighbour', 'director']) expect(news(name)).toContain('将重新安排调解')

  const { records } = await done('newcomer', 'GET civora/dxwishbusiness/page?step=10&wishType=1')
  const plant = records.find(({ title }) => title === '想要一盆绿植')!
  // The neighbour takes on the wish, so that closing the account leaves it without anybody to
  // fulfil it.
  await done('neighbour', 'POST civora/dxwishbusiness/renLing', { id: plant.id })
  const full = { doingsId: 8 }
  // Shows that the activity is full before the neighbour leaves; without this the enrolment
  // further down would prove nothing.
  expect((await call('refused', 'POST civora/dxdoingstyenroll', full)).msg).toBe('报名人数已满')
  await close('neighbour')
  expect(news('newcomer')).toContain('的认领人已注销账号')
  // Back at step 10, the step by which the list above found it, so somebody else can take it on.
  expect(await done('newcomer', `GET civora/dxwishbusiness/${plant.id}`)).toMatchObject({ step: 10 })
  // The same enrolment passes now, for the place of the neighbour has become free.
  await done('refused', 'POST civora/dxdoingstyenroll', full)

  const { lon: eventOccurMapLon, lat: eventOccurMapLat } = positionOf('杨柳社区')!
  // The event is addressed to the worker, whose account closes before accepting it.
  const place = { eventOccurMapLon, eventOccurMapLat, eventReceiveUserId: userOf('worker') }
  const event = { typeId: '3', eventOccurDescribe: '河边有垃圾', ...place }
  const { id } = await done('resident', 'POST core/workeventinfo/escalation', event)
  await close('worker')
  const { eventReceiveUserId } = await done('resident', `GET core/workeventinfo/${id}`)
  expect(server.accounts.isInUse(eventReceiveUserId)).toBe(true)
  // An account in use is not enough: the new receiver must also be allowed to accept the event.
  await done(Number(eventReceiveUserId), `GET core/workeventinfo/acceptance/${id}`)

  await close('director')
  const reports = await done('official', 'GET citydata/dxwwerrorreport/page?status=待处理')
  // What lay with the director has passed to the official.
  expect(reports.records[0]).toMatchObject({ psPerson: userOf('official') })
  const left = ['lawyer5', 'mediator', 'neighbour', 'worker', 'director'].map(userOf)
  const waiting = server.table<{ jsTime: string; blRyId: number }>('core/workflowywstream').rows
  // Over all workflows: no step without an end time (`jsTime`) lies with any of the five who left.
  // Steps they finished may keep their id.
  expect(waiting.filter(({ jsTime, blRyId }) => !jsTime && left.includes(blRyId))).toEqual([])
})

it('lets a colleague take over what somebody who is ill has taken on', async () => {
  // The first workflow of that code in the sample data.
  const of = (code: string) =>
    server.table<{ id: number; wfCode: string }>('core/workflowywmain').rows.find(({ wfCode }) => wfCode === code)!.id
  const ywId = of('jdrh_fire_supervision')
  const { records } = await done('director', 'GET citydata/dxjdrhxfjg/page')
  expect(records).toMatchObject([{ ywId }])
  // Takes over the step which the workflow offers to this person and answers with the code of that
  // call. It is undefined where nothing is offered, so expecting 0 also proves the offer.
  const standIn = async (as: string, id: number) => {
    const step = (await done(as, `GET core/workflowywmain/getywconfig/${id}`)).standIn as Row | undefined
    return step && (await call(as, `POST core/workflowywmain/standin/${step.id}`)).code
  }
  // Somebody who has nothing to do with the workflow is refused even a look at it.
  expect((await call('staff21', `GET core/workflowywmain/getywconfig/${ywId}`)).code).toBe(1)
  expect(await standIn('director', ywId)).toBe(0)
  // The step of the one who is ill is ended in the name of the one standing in, and a new step
  // follows that is still open.
  expect(streamsOf(server, ywId).slice(-2)).toMatchObject([
    { blRyName: '陈建国', endedBy: '刘淑芬' },
    { taskName: '复查', blRyName: '刘淑芬', jsTime: null },
  ])
  // The people's mediator handles matters of the street, too.
  const steps = server.table<KeptStream>('core/workflowywstream').rows
  const repair = steps.find(({ taskName, jsTime }) => taskName === '现场处置' && !jsTime)!
  // Set by hand, to have an open step of the street lie with the mediator.
  repair.blRyId = userOf('mediator')
  expect(await standIn('staff25', repair.ywId)).toBe(0)
  expect(news('worker')).toContain('已由刘淑芬接办')

  // What nobody else may handle waits for an administrator, but not at once.
  const tip = streamsOf(server, of('event_shza')).at(-1)!
  // The same step twice, with only `dqTime` changed: far ahead the administrator is refused, once
  // it has passed the call succeeds.
  for (const [dqTime, code] of [
    ['2099-01-01 00:00:00', 1],
    ['2026-01-01 00:00:00', 0],
  ] as const) {
    tip.dqTime = dqTime
    expect((await call('admin', `POST core/workflowywmain/standin/${tip.id}`)).code).toBe(code)
  }
})
