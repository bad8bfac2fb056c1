// @vitest-environment node
import { expect, it } from 'vitest'
import type {
  MediationApplication,
  MediatorProfile,
  TalkPoint,
} from '../../../src/api/cityservice/legalservicedisputemediation'
import { people } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import mediation from '.'

/**
 * This server is shared by the tests below that use the outer call, so applications posted by one
 * of them are still there for the next. Tests that change accounts or sample rows build a server
 * of their own.
 */
const { fetch } = buildServer([mediation])
/**
 * The prefix stops in the middle of a word on purpose: "mediation" completes it to
 * cityservice/legalservicedisputemediation, and "mediator/page" to the list of mediators.
 */
const call = callsTo(() => fetch, 'cityservice/legalservicedispute')
const read = (as: string, id: number) => call<MediationApplication>(as, `GET mediation/getMediationById/${id}`)

// The third sample waits for its mediator, the fourth for the manager.
it.each([
  ['resident', 3, 0],
  ['director', 3, 0],
  ['mediator', 3, 0],
  ['mediator', 4, 1],
  ['neighbour', 4, 1],
  ['official', 4, 1],
  ['admin', 4, 1],
])('shows to %s the parties of dispute %i: %i', async (as, id, code) => {
  // The resident is an applicant in both samples, so this read supplies the id of the first
  // applicant, which the other user then asks for directly.
  const { data } = await read('resident', id)
  // Code 0 is an answer and 1 a refusal. A party's record must be exactly as visible as its
  // dispute, or the one would give away what the other hides.
  expect((await read(as, id)).code).toBe(code)
  expect((await call(as, `GET applicat/${data.applicats[0]!.id}`)).code).toBe(code)
})

// In the second sample the resident is the respondent: they may read the dispute, but the office's
// opinion comes back blank to them.
it.each([
  ['resident', ''],
  ['director', '调解及时，双方满意。'],
])('tells %s of how the office rates a mediation: %j', async (as, evaluationOpinion) => {
  expect((await read(as, 2)).data).toMatchObject({ evaluationOpinion })
})

// Once the phone differs, name and number no longer match the party, which leaves the identity
// number. That counts for holders of ROLE_REALNAME alone, so the same account gets 0 with the role
// and 1 without it.
it.each([
  ['verified', ['ROLE_REALNAME'], 0],
  ['unverified', ['ROLE_PEOPLE'], 1],
])('answers a %s party that has another phone since: %j, %i', async (_, roles, code) => {
  const { server, fetch } = buildServer([mediation])
  Object.assign(server.accounts.byName('resident')!, { phone: '13911110001', roles })
  const reply = await callsTo(() => fetch)(
    'resident',
    'GET cityservice/legalservicedisputemediation/getMediationById/2',
  )
  expect(reply.code).toBe(code)
})

it('gives an application to the organisation that it names, whatever department it claims', async () => {
  // Department 1 and the made-up name contradict organisation 2, and state 5 would skip the whole
  // procedure. The reply must carry state 0 and the name that belongs to organisation 2.
  const claimed = { mediationOrganizationId: 2, mediationOrganizationDeptId: 1, mediationOrganizationName: '别处' }
  const { data } = await call<MediationApplication>('resident', 'POST mediation', { ...claimed, state: 5 })
  expect(data).toMatchObject({ state: 0, mediationOrganizationName: '柳荫街道人民调解委员会' })
  expect((await read('staff25', data.id)).data.isManager).toBe(1)
  // No organisation has the number 0, so the application is refused instead of being stored with
  // nobody to handle it.
  expect((await call('resident', 'POST mediation', { mediationOrganizationId: 0 })).code).toBe(1)
})

/**
 * Name and phone are what a party is matched to an account by, so a party built here is recognised
 * as that user. The username must exist among the people, or the destructuring throws.
 */
const named = (username: string) => {
  const { nickname: name, phone: tel } = people.find((one) => one.username === username)!
  return { name, tel }
}

it.each([
  ['a manager against whom it is', 'respondents', 'director', 'admin'],
  ['a mediator who comes for somebody', 'agents', 'mediator', 'director'],
])('is neither arranged by nor given to %s', async (_, kind, who, manager) => {
  // The computed key puts the person under respondents in the first row and under agents in the
  // second.
  const dispute = { mediationOrganizationId: 1, applicats: [named('resident')], [kind]: [named(who)] }
  const { id } = (await call<MediationApplication>('resident', 'POST mediation', dispute)).data
  const give = async (as: string, mediatorId: number) =>
    (await call(as, 'PUT mediation', { id, state: 2, mediatorId })).code
  // In the first row the director is refused as a respondent and the admin succeeds. In the second
  // the director is refused for choosing mediator 1, who is an agent in the dispute, and succeeds
  // with mediator 3. The refusal has to come first, because a case with an appointment takes no
  // second one.
  expect([await give('director', 1), await give(manager, 3)]).toEqual([1, 0])
  // From then on they know of it.
  expect((await read(who, id)).code).toBe(0)
})

it('offers mediators of other organisations where the only one is in the dispute himself', async () => {
  // In the samples staff33 is the one mediator of organisation 4, and here also the respondent.
  const dispute = { mediationOrganizationId: 4, applicats: [named('resident')], respondents: [named('staff33')] }
  const { id } = (await call<MediationApplication>('resident', 'POST mediation', dispute)).data
  // With disputeId 0 no dispute is taken into account, which gives the plain list to compare with.
  const offered = async (disputeId: number) => {
    const list = `GET mediator/page?organizationId=4&disputeId=${disputeId}`
    return (await call<{ records: MediatorProfile[] }>('staff32', list)).data.records.map(({ name }) => name)
  }
  const [only] = await offered(0)
  expect(await offered(0)).toEqual([only])
  // Eight sample mediators less the one in the dispute leave seven.
  expect(await offered(id)).toHaveLength(7)
  expect(await offered(id)).not.toContain(only)
})

// The columns are the resident's word and reason, the mediator's word and reason, then the result.
// One 6 from either side makes it 6. The mediator's reason replaces the resident's, except in the
// last row, where the mediator reports success and the resident's reason stands.
it.each([
  [5, '', 5, '', 5, ''],
  [5, '', 6, '一方反悔', 6, '一方反悔'],
  [6, '分歧过大', 6, '一方反悔', 6, '一方反悔'],
  [6, '分歧过大', 5, '', 6, '分歧过大'],
])('after a resident said %i %s and the mediator %i %s it is %i %s', async (said, why, found, cause, state, reason) => {
  const { server, fetch } = buildServer([mediation])
  const { name, rows } = server.table<MediationApplication>('cityservice/legalservicedisputemediation')
  const dispute = rows.find(({ id }) => id === 3)!
  // The sample appointment is for tomorrow, and feedback before it is refused, so it is moved into
  // the past. This is the server's own row, which is why the later expectations can read the
  // result from it.
  dispute.reserveTime = '2020-01-01 09:00:00'
  const update = async (as: string, body: object) =>
    (await callsTo(() => fetch)(as, `PUT ${name}`, { id: 3, ...body })).code
  const outcome = {
    state: found,
    lawyerFeedbackState: found,
    failReason: cause,
    reasonDescribe: cause,
    solution: '修好路灯',
  }
  // Tells whether the dispute is still on the mediator's list of open cases.
  const assigned = async () => {
    const list = `GET ${name}/page?state=2&createUserId=0`
    const { data } = await callsTo<{ records: MediationApplication[] }>(() => fetch)('mediator', list)
    return data.records.some(({ id }) => id === 3)
  }
  expect(await update('resident', { state: said, failReason: why, reasonDescribe: why })).toBe(0)
  // The resident's word alone must not close the case, or the mediator could no longer report on
  // it.
  expect(await assigned()).toBe(true)
  expect(await update('mediator', outcome)).toBe(0)
  expect(dispute).toMatchObject({ state, failReason: reason, solution: '修好路灯' })
  // What the resident wrote of it is there to read beside the mediator's word.
  expect(JSON.stringify(dispute)).toContain(why)
  expect(await assigned()).toBe(false)
  // The mediator reports once; the same outcome sent again is refused.
  expect(await update('mediator', outcome)).toBe(1)
})

it('sends nobody to people who have left or have another number', async () => {
  const { server, fetch } = buildServer([mediation])
  const read = async <Row>(path: string) =>
    (await callsTo<{ records: Row[] }>(() => fetch)('director', `GET ${path}`)).data.records
  // Name and phone are joined so that one comparison covers both.
  const hosts = async () =>
    (await read<TalkPoint>('citydata/dxcsjcsjjcxx/page?name=杨柳社区')).map(({ fzrName, fzrTel }) => fzrName + fzrTel)
  const worker = server.accounts.byName('worker')!
  server.accounts.renumber(worker, '13911110001')
  expect(await hosts()).toEqual(['陈建国13911110001'])
  server.accounts.close(worker)
  expect(await hosts()).toEqual([''])

  // Then those of other organisations help out.
  const mediators = async () => (await read('cityservice/legalservicedisputemediator/page?organizationId=8')).length
  // In the samples staff34 is the one mediator of organisation 8; with that account closed, the
  // seven others are offered.
  expect(await mediators()).toBe(1)
  server.accounts.close(server.accounts.byName('staff34')!)
  expect(await mediators()).toBe(7)
  // Favourites still lead to the one who has left.
  const left = await callsTo<MediatorProfile>(() => fetch)('director', 'GET cityservice/legalservicedisputemediator/8')
  expect(left.data.phone).toBe('')
})

// Sample 4 has no mediator yet, 3 has an appointment tomorrow and 2 is concluded. A row fails
// either because of who asks or because the dispute is not at that stage.
it.each([
  ['the resident who accepts it', 'resident', 4, { state: 2 }],
  ['a mediator who takes another case', 'mediator', 4, { state: 2 }],
  ['an outcome before the appointment', 'director', 4, { state: 5 }],
  ['an outcome without the mediator', 'director', 3, { state: 5 }],
  ['a second appointment', 'director', 3, { state: 2 }],
  ['feedback before the appointment', 'resident', 3, { state: 5 }],
  ['the opinion of a mediator', 'mediator', 2, { evaluationOpinion: '好' }],
])('refuses %s', async (_, as, id, body) => {
  expect((await call(as, 'PUT mediation', { id, ...body })).code).toBe(1)
})
