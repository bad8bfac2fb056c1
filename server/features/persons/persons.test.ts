// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { idNumber, userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import notary from '../notary'
import persons from './index'

/**
 * Both are replaced before each test, so no test sees what another has saved.
 */
let fetch: ReturnType<typeof buildServer>['fetch']
let server: ReturnType<typeof buildServer>['server']
beforeEach(() => void ({ fetch, server } = buildServer([notary, persons])))

type Fields = Record<string, unknown>
/**
 * Takes a function, not fetch itself: at this point fetch is still unset, and later it changes
 * with each test.
 */
const call = callsTo<Fields>(() => fetch, 'citydata/')
/**
 * Nobody has this number when a test begins.
 */
const number = idNumber('1990-03-07', 499, '男')
/**
 * Belongs to one of the samples, who is a resident and has a record in dxhvxidurenyuan.
 */
const drugUser = idNumber('1986-04-11', 470, '男')

/**
 * The route itself answers with an object holding data, so the person lies one level deeper than
 * in the other answers. The number is encoded because a document may contain a slash.
 */
const person = async (idcard: string) =>
  ((await call('worker', `GET dxbasepeople/getByIdCard/${encodeURIComponent(idcard)}`)).data as { data: Fields }).data
const label = async (table: string, idCard: string) =>
  (await call('worker', `GET ${table}/getByIdCard?idCard=${encodeURIComponent(idCard)}`)).data
/**
 * A POST carries the sought text in its body. A GET has it in its address already, so the second
 * argument is then ignored.
 */
const listed = async (request: string, fullName: string) =>
  (await call<{ total: number }>('worker', request, request.startsWith('POST') ? { fullName } : undefined)).data.total

it('keeps one person and one record for each number, whoever adds them again', async () => {
  const floating = (basicInfo: object, ldInfo: object) => ({
    basicInfo: JSON.stringify({ idcard: number, fullName: '钟小刚', ...basicInfo }),
    ldInfo: JSON.stringify(ldInfo),
  })
  // Months count from 0 here, so 2 is March; the person is expected to hold 1990-03-07 at
  // midnight.
  const born = { birthday: Date.UTC(1990, 2, 7), isDibao: '1', isJunShu: '0', junShuContent: '' }
  await call('worker', 'POST dxhvliudongrenkou', floating(born, { houseOwner: '孙玉珍', flowDate: '2026-05-01' }))
  // What a client has looked up comes without its id; so does what a colleague has begun before.
  const again = floating({ id: null, tel: '139', isDibao: '0' }, { id: null, flowReason: '2', flowDate: null })
  // Only the fields named in changed count. isDibao is sent as 0 but not named, so it stays 1;
  // flowDate is named, so its null empties the field.
  await call('worker', 'POST dxhvliudongrenkou?changed=tel,flowReason,flowDate', again)
  // isLd was never sent: saving the record sets it on the person.
  expect(await person(number)).toMatchObject({ tel: '139', birthday: '1990-03-07 00:00:00', isLd: '1', isDibao: '1' })
  expect(await label('dxhvliudongrenkou', number)).toMatchObject({
    houseOwner: '孙玉珍',
    flowReason: '2',
    flowDate: null,
  })
  expect(await listed('POST dxhvliudongrenkou/page', '钟小刚')).toBe(1)

  // Its answer has become a "no" since it was opened.
  const about = floating({ isJunShu: '1', junShuContent: '长子' }, {})
  // Only the detail is named as changed, while the answer it depends on is 0 on the server.
  // Storing the detail would leave it beside a "no", so neither moves.
  await call('worker', 'POST dxhvliudongrenkou?changed=junShuContent', about)
  expect(await person(number)).toMatchObject({ isJunShu: '0', junShuContent: '' })

  // Being entered as one of the floating population doesn't make somebody a resident: that takes
  // the flag of the person.
  expect(await label('dxBaseCzrkController', number)).toBeNull()
  // A wrong birthday can be taken back.
  const resident = { id: null, idcard: number, birthday: null }
  // A birthday of null clears the stored one, whereas one left out would keep it. The phone number
  // isn't sent, and so it survives.
  await call('worker', 'POST dxBaseCzrkController', { dxBasePeople: resident, isCz: 1 })
  expect(await person(number)).toMatchObject({ tel: '139', birthday: null })
  expect(await listed(`GET dxbasepeople/pageCzrkList?fullName=${encodeURIComponent('钟小刚')}`, '')).toBe(1)
  // Only a whole number finds its holder: the lists mask them.
  for (const [sought, count] of [
    [number, 1],
    [number.slice(0, 17), 0],
  ] as const) {
    // The first 17 of the 18 characters find nobody, since a number has to match as a whole; only
    // names are searched by part.
    expect(await listed(`GET dxbasepeople/pageCzrkList?fullName=${sought}`, '')).toBe(count)
    for (const list of ['dxhvliudongrenkou/page', 'dxbasefamily/getFamilyMemberReferencePage'])
      expect(await listed(`POST ${list}`, sought)).toBe(count)
  }
})

it('knows somebody from abroad by the number of a document, of whatever form', async () => {
  // Slash, question mark and hash all have a meaning in an address, so this number gets through
  // only if it is encoded and decoded properly.
  const document = 'AB/12?3#4'
  // The number stands in the record alone; the save has to carry it over to the person.
  const sent = { basicInfo: JSON.stringify({ fullName: 'LEE' }), jwInfo: JSON.stringify({ idcard: document }) }
  await call('worker', 'POST dxhvjingwairenyuan', sent)
  expect(await person(document)).toMatchObject({ fullName: 'LEE' })
  expect(await label('dxhvjingwairenyuan', document)).toMatchObject({ idcard: document })
  // Its number, mistyped for somebody else's, doesn't take the record over.
  const other = { ...sent, basicInfo: JSON.stringify({ fullName: 'KIM' }) }
  // The number is already held under LEE, and KIM differs even without regard to case, so the save
  // is refused.
  expect(await call('worker', 'POST dxhvjingwairenyuan', other)).toMatchObject({ code: 1 })
})

it('completes a record without losing what its page does not show', async () => {
  const idCard = idNumber('1990-12-01', 485, '男')
  // Takes the end of the sentence out of what is sent back, as a page would that doesn't show it.
  const { sentenceEndDate, ...shown } = await label('dxhvjiaozhengrenyuan', idCard)
  await call('worker', 'POST dxbasefamily/updateFamilyMembers', { sqjz: { payLoad: { ...shown, reward: '表扬一次' } } })
  expect(await label('dxhvjiaozhengrenyuan', idCard)).toMatchObject({ sentenceEndDate, reward: '表扬一次' })
  // One has answered "no" what another, whose page was open, tells more of.
  const say = (marks: string, payLoad: object) =>
    call('worker', `POST dxbasefamily/updateFamilyMembers${marks}`, { sqjz: { payLoad: { ...shown, ...payLoad } } })
  await say('', { isCrimeAgain: '0', crimeChargeAgain: '' })
  // The page still says "yes", but the stored answer is "no" by now. The detail belongs to that
  // answer, so the call ends in a conflict and writes nothing.
  const late = await say('?seen=&changed=crimeChargeAgain', { isCrimeAgain: '1', crimeChargeAgain: '盗窃' })
  expect(late).toMatchObject({ code: 409 })
  expect(await label('dxhvjiaozhengrenyuan', idCard)).toMatchObject({ isCrimeAgain: '0', crimeChargeAgain: '' })
  // Another's new end was compared with a start that has moved since.
  const moved = { correctionStartDate: '2027-07-10', correctionEndDate: '2028-02-10' }
  await say('', moved)
  // Against the stored period from July 2027 to February 2028, the first day would end it before
  // it starts and the second would start it after its end.
  for (const day of [{ correctionEndDate: '2027-03-10' }, { correctionStartDate: '2028-03-10' }])
    expect(await say(`?seen=&changed=${Object.keys(day)[0]}`, day)).toMatchObject({ code: 409 })
  expect(await label('dxhvjiaozhengrenyuan', idCard)).toMatchObject(moved)
  // Without an id the entry needs a known person, and nobody has this number.
  const unknown = { xdry: { payLoad: { idCard: number } } }
  expect(await call('worker', 'POST dxbasefamily/updateFamilyMembers', unknown)).toMatchObject({ code: 1 })
  // With an id it needs a record still there, and this number has none.
  const deleted = { basicInfo: JSON.stringify({ idcard: number }), xdryInfo: JSON.stringify({ id: 9 }) }
  expect(await call('worker', 'POST dxhvxidurenyuan', deleted)).toMatchObject({ code: 1 })
})

it('keeps together what one colleague changes of a resident, and whom another takes out stays so', async () => {
  // The whole person as a page would have opened it; each save below sends this old state with a
  // few changes on top.
  const { data } = await call('worker', `GET dxBaseCzrkController/getByIdCard?idCard=${drugUser}`)
  const save = (marks: string, changes: object) =>
    call('worker', `PUT dxBaseCzrkController${marks}`, { dxBasePeople: { ...data, ...changes } })
  const moved = { presentAddressCode: '153002001001', presentAddress: '杨柳社区3号楼' }
  await save('', moved)
  // Address and area code belong together. The second colleague's address would end up beside the
  // first one's code, so the whole call fails and the phone number isn't stored either.
  const late = await save('?seen=&changed=presentAddress,tel', { presentAddress: '荷塘社区2号楼', tel: '139' })
  expect(late).toMatchObject({ code: 409 })
  expect(await person(drugUser)).toMatchObject({ ...moved, tel: data!.tel })

  const leaving = JSON.stringify({ idcard: drugUser, isCz: '0' })
  await call('worker', 'POST dxbasefamily/addMembers', { basicInfo: leaving })
  // The old page still sends isCz as 1, but a PUT first asks whether the stored person is a
  // resident, so it can't bring them back.
  expect(await save('', {})).toMatchObject({ code: 1 })
  expect(await person(drugUser)).toMatchObject({ isCz: '0' })
})

it('whoever is to help somebody hears of it, and of the end; a new number reaches the registers', async () => {
  const told = () =>
    messagesOf(server)
      .rows.filter(({ userId }) => userId === userOf('director'))
      .map(({ msgContent }) => msgContent)
  const save = (helperTel: string) =>
    call('worker', 'POST dxbasefamily/updateFamilyMembers', { xdry: { payLoad: { idCard: drugUser, helperTel } } })
  // The second number is the director's. The next save drops the first one and keeps the director,
  // who must not be told again.
  await save('13800000021,13800000010')
  await save('13800000010')
  const director = server.accounts.byName('director')!
  server.accounts.renumber(director, '13911112222')
  // The register holds the phone number as text, so it has to follow when the account gets a new
  // one.
  expect(await label('dxhvxidurenyuan', drugUser)).toMatchObject({ helperTel: '13911112222' })
  expect(await person(director.idcard)).toMatchObject({ tel: '13911112222' })
  await save('')
  // The latest message comes first. Two in all: one for the appointment and one for its end, none
  // for the saves between.
  expect(told()).toEqual(['您不再担任莫志强的帮扶人', '陈建国请您担任莫志强的帮扶人'])

  // Nobody is left with the number of a helper who has gone.
  await save('13911112222,13800000022')
  // One of two helpers leaves, so the other simply remains and no colleague is put in.
  server.accounts.close(server.accounts.byName('staff22')!)
  expect(await label('dxhvxidurenyuan', drugUser)).toMatchObject({ helperTel: '13911112222' })
  // The only one in charge leaves, so a colleague takes the place. Name and phone number are
  // replaced together and must lead to the same account, one still in use.
  server.accounts.close(server.accounts.byName('police')!)
  const { controllerName, controllerTel } = await label('dxhvxidurenyuan', drugUser)
  const next = server.accounts.byPhone(String(controllerTel))!
  expect([server.accounts.isInUse(next.userId), next.nickname]).toEqual([true, controllerName])
  expect(messagesOf(server).having('userId', next.userId)[0]?.msgContent).toBe('高峰已注销账号，由您担任莫志强的管控人')
})

it('lets nobody join a family that is not there, nor lose a record by being changed', async () => {
  // Kept for comparison: the empty text sent for this kind below must not change the record.
  const before = await label('dxhvxidurenyuan', drugUser)
  const member = {
    basicInfo: JSON.stringify({ idcard: drugUser, isDibao: '1' }),
    xidurenyuan: '{}',
    qingshaonian: '{}',
  }
  // With control set, a family is expected, and an empty one is not found. The two checks that
  // follow show that neither the person nor a new record was written before the refusal.
  expect(
    await call('worker', 'POST dxbasefamily/addMembers', { ...member, control: true, family: '{}' }),
  ).toMatchObject({
    code: 1,
    msg: '没有找到该家庭，请重新打开页面',
  })
  expect(await person(drugUser)).toMatchObject({ isDibao: '0' })
  expect(await label('dxhvqingshaonian', drugUser)).toBeNull()

  // Without control the same call goes through. The existing record stays as it was, while the
  // kind that is new to the person begins one still to be completed.
  await call('worker', 'POST dxbasefamily/addMembers', { ...member, control: false, family: '{}' })
  expect(await person(drugUser)).toMatchObject({ isDibao: '1', fullName: '莫志强' })
  expect(await label('dxhvxidurenyuan', drugUser)).toEqual(before)
  expect(await label('dxhvqingshaonian', drugUser)).toMatchObject({ dataStatus: '待完善' })
})

it.each([
  `GET dxhvxidurenyuan/getByIdCard?idCard=${drugUser}`,
  'POST dxhvxidurenyuan/page',
  'GET dxhvxidurenyuan/list',
  'GET dxhvxidurenyuan/1',
  'GET dxbasepeople/pageCzrkList',
  'POST dxbasefamily/getFamilyMemberReferencePage',
  'POST dxhvxidurenyuan',
])('shows nothing of others to those who do not work for the city: %s', async (request) => {
  for (const who of ['resident', 'lawyer', 'mediator', 'staff38']) {
    // A POST needs a body, if only an empty one. A null or a page object would fail the check
    // below: only a refusal or an empty list passes.
    const { code, data } = await call(who, request, request.startsWith('POST') ? {} : undefined)
    // Refused, or an empty list.
    expect(code ? [] : data, who).toEqual([])
  }
})
