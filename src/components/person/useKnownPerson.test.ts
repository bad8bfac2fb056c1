/*
 * Plays lookups and checks against a mocked register to pin down which value wins where typed,
 * recorded and already sent data meet. `entry` is what the form holds, `before` what it is
 * compared with; both change in place and start afresh for each test. `check` answers a text while
 * there is something for the user to read, and undefined once the entry may go. Where two checks
 * follow each other, the first takes over what was found and the second lets it pass, which also
 * stands for the sending when a lost reply comes next.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { type BasePerson, peopleApi } from '@/api/citydata/dxbasepeople'
import type { PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import { text, yesNo } from '@/components/form/rowKinds'
import { shown } from '@/platform/feedback'
import { keyed, once } from '@/utils/request/once'
import { asOneOf, type KindEntry } from './asOneOf'
import { ifNo, open, unlessNo } from './flags'
import { storedPerson } from './person'
import { useKnownPerson } from './useKnownPerson'

const idcard = '153002199110029437'
const other = '153002199001010016'
const stored = { id: 5, idcard, fullName: '邵东升', deptId: 2, tel: '138', occupation: '教师', isDie: null }
const home = { presentAddressCode: '153002001001', presentAddress: '杨柳社区1号楼' }
const label = {
  id: 7,
  idCard: idcard,
  isCrimeHistory: '1',
  crimeInfo: '盗窃',
  remark: '旧',
  helpers: [{ name: '曹丽娜' }],
  guardianName: '苗秀兰',
  guardianIdcard: other,
  guardianTel: '138',
}

const find = vi.fn<(idCard: string) => Promise<{ code: number; data: PeopleLabelRecord | null }>>()
const people = vi.spyOn(peopleApi, 'getByIdCard')
/**
 * Without `inPerson` the kind has a record of its own, so `put` does its work. The `id: null` of
 * `found` ends up in what a search has brought, which is why labels are expected without their 7.
 */
const kind = {
  title: '',
  // `crimeInfo` has no row here, so `settled` doesn't empty it beside a "否".
  rows: () => [yesNo<PeopleLabelRecord>('有无犯罪史', 'isCrimeHistory')],
  found: { id: null },
  find,
  save: vi.fn(),
}
const ways = asOneOf(kind, { deptId: 1 })

let entry: KindEntry
let before: KindEntry
let wizard: ReturnType<typeof useKnownPerson<KindEntry, object>>
const check = () => wizard.check(entry, before)
const enter = (person: Partial<BasePerson>, more: PeopleLabelRecord = {}) => {
  Object.assign(entry.person, person)
  Object.assign(entry.label, more)
}

// Two separate calls of `begin` give equal contents in different objects. With one object for
// both, whatever is typed would change the comparison too and never count as typed.
beforeEach(() => {
  find.mockReset().mockImplementation(async (number) => ({ code: 0, data: number === idcard ? label : null }))
  people
    .mockReset()
    .mockImplementation(async (number) => ({ code: 0, data: { data: number === idcard ? stored : null } }))
  ;[entry, before] = [ways.begin(), ways.begin()] as [KindEntry, KindEntry]
  wizard = useKnownPerson(ways)
  shown.toast = undefined
})

test('who was not looked up loses nothing but what was typed anew, and sees it before it is sent', async () => {
  enter({ idcard, fullName: '邵东升', tel: '139' }, { remark: '新', helpers: [{ name: '高峰' }] })
  find.mockResolvedValueOnce({ code: 1, data: null })
  expect(await check()).toBe('加载失败，请检查网络')
  expect(await check()).toContain('请核对')
  expect(await check()).toBeUndefined()
  expect(entry.person).toEqual({ ...storedPerson(stored), tel: '139' })
  const helpers = [{ name: '高峰' }, { name: '曹丽娜' }]
  // The "否" of the blank form equals the one in `before`, so it isn't taken for typed and the
  // recorded '1' stays.
  expect(entry.label).toEqual({ ...label, remark: '新', helpers, id: null })
  // What others change from now on stays.
  expect(before).toMatchObject({ person: storedPerson(stored), label })
})

test('a slow answer leaves what was entered meanwhile; one that fails is asked for again', async () => {
  enter({ idcard, familyRelations: '02' })
  find.mockRejectedValueOnce({ errMsg: '连接不上服务器' })
  wizard.lookup(entry, before).seek()
  enter({ tel: '139' })
  wizard.lookup(entry, before).getPerInfo(storedPerson(stored))
  await flushPromises()
  expect(entry).toMatchObject({ person: { id: 5, tel: '139', familyRelations: '02' }, label: { isCrimeHistory: '0' } })
  // The first lookup has brought 教师; emptying it is an entry like any other, and the second lookup
  // mustn't undo it.
  entry.person.occupation = ''
  wizard.goOn(1, entry, before)
  await flushPromises()
  expect(entry).toMatchObject({ person: { occupation: '' }, label: { crimeInfo: '盗窃' }, isKnown: true })
})

test('a guardian or a place that is typed before the register answers gets nothing of the recorded one', async () => {
  people.mockResolvedValue({ code: 0, data: { data: { ...stored, ...home } } })
  enter({ idcard, presentAddressCode: '153002001002' }, { guardianName: '宋大宝' })
  expect(await check()).toContain('请核对')
  // Only the name was typed, and it differs from 苗秀兰, so `withTyped` empties the whole group
  // before it puts 宋大宝 in.
  const guardian = { guardianName: '宋大宝', guardianIdcard: '', guardianTel: '' }
  expect(entry).toMatchObject({ person: { presentAddressCode: '153002001002', presentAddress: '' }, label: guardian })

  // The same one with another phone stays the same.
  const [next, then] = [ways.begin(), ways.begin()] as [KindEntry, KindEntry]
  Object.assign(next.person, { idcard })
  // This number equals the recorded one, so the guardian counts as the same: the name stays and
  // just the phone is replaced.
  Object.assign(next.label, { guardianIdcard: other, guardianTel: '139' })
  await wizard.check(next, then)
  expect(next).toMatchObject({ person: home, label: { guardianName: '苗秀兰', guardianTel: '139' } })
})

test('whoever says "否" before the register answers gets nothing that tells more of a "是"', () => {
  const asked = [
    yesNo<PeopleLabelRecord>('是否违法犯罪', 'isCrimeHistory', open, ifNo('isCrimeHistory', { crimeInfo: '' })),
    text<PeopleLabelRecord>('犯罪情况', 'crimeInfo', unlessNo('isCrimeHistory')),
  ]
  Object.assign(entry.label, { isCrimeHistory: '0' })
  // The empty `before` makes the "否" count as typed. Against the '0' of `begin` it would be no
  // difference, and the recorded "是" would win.
  asOneOf(kind, {}, asked).put(entry, { person: {}, label: {} }, { label })
  expect(entry.label).toMatchObject({ isCrimeHistory: '0', crimeInfo: '', remark: '旧' })
})

test('a corrected number takes along what the wrong one told, not what was entered', async () => {
  const entered = { fullName: '钱多多', tel: '137', domicile: '1号楼' }
  enter({ idcard: other, ...entered, birthday: '1990-01-01', sex: '1' }, { isCrimeHistory: '1', crimeInfo: '诈骗' })
  wizard.goOn(1, entry, before)
  await flushPromises()
  enter({ idcard: '11010519491231002X' })
  wizard.goOn(1, entry, before)
  // Nothing is awaited before this, as the number itself tells both: 19491231 is the birthday,
  // with months counted from 0, and the even 2 before the X means female. The former birthday and
  // sex were those of the wrong number, so they give way.
  const person = { ...entered, birthday: Date.UTC(1949, 11, 31), sex: '2' }
  expect(entry).toMatchObject({ person, label: { isCrimeHistory: '1', crimeInfo: '诈骗' } })

  enter({ idcard, fullName: stored.fullName })
  wizard.lookup(entry, before).seek()
  wizard.lookup(entry, before).getPerInfo(storedPerson(stored))
  await flushPromises()
  expect(entry.person).toEqual({ ...storedPerson(stored), tel: '137', domicile: '1号楼' })
  expect(entry.label).toEqual({ ...label, crimeInfo: '诈骗', id: null })
})

test('whom a colleague has entered meanwhile is no longer new; what one has sent oneself is', async () => {
  enter({ idcard: other, fullName: '钱多多' })
  wizard.goOn(1, entry, before)
  await flushPromises()
  // Nobody is recorded under this number; `isKnown` says that the register has answered, not that
  // it has found somebody.
  expect(entry.isKnown).toBe(true)
  people.mockResolvedValueOnce({ code: 0, data: { data: { id: 6, idcard: other, fullName: '钱多多', isDie: '1' } } })
  expect(await check()).toContain('请核对')
  expect(entry.person).toMatchObject({ id: 6, isDie: '1' })

  const [mine, first] = [ways.begin(), ways.begin()] as [KindEntry, KindEntry]
  Object.assign(mine.person, { idcard: other, tel: '139' })
  await wizard.check(mine, first)
  expect(await wizard.check(mine, first)).toBeUndefined()
  const now = (tel: string) => people.mockResolvedValue({ code: 0, data: { data: { ...stored, idcard: other, tel } } })
  // The register now has the phone that was sent, so the record passes for one's own after a lost
  // reply. With 138 it must be somebody else's entry and has to be looked at.
  now('139')
  expect(await wizard.check(mine, first)).toBeUndefined()
  now('138')
  expect(await wizard.check(mine, first)).toContain('请核对')
  // What is changed after a lost reply changes what was stored.
  const [next, then] = [ways.begin(), ways.begin()] as [KindEntry, KindEntry]
  Object.assign(next.person, { idcard: other, fullName: stored.fullName, tel: '138' })
  people.mockResolvedValue({ code: 0, data: null })
  await wizard.check(next, then)
  expect(await wizard.check(next, then)).toBeUndefined()
  now('138')
  next.label.remark = '新'
  next.person.fullName = '邵小东'
  expect(await wizard.check(next, then)).toContain('请核对')
  // The text of `mismatch` says 请核对 as well, so it takes this second check to show that the new
  // name was accepted as a change.
  expect(await wizard.check(next, then)).toBeUndefined()
  expect(next).toMatchObject({ person: { id: 5, fullName: '邵小东' }, label: { remark: '新' } })
})

test('what a colleague has recorded of a known person meanwhile is seen first, and once', async () => {
  find.mockResolvedValueOnce({ code: 0, data: null })
  enter({ idcard, fullName: '邵东升' })
  wizard.goOn(1, entry, before)
  await flushPromises()
  enter({}, { remark: '新' })
  expect(await check()).toContain('请核对')
  expect(entry.label).toMatchObject({ crimeInfo: '盗窃', remark: '新' })
  // `before.label` has its id by now, so an emptied field counts as typed against 旧. Without an id
  // `typedSince` would pass over it.
  entry.label.remark = ''
  expect(await check()).toBeUndefined()
  expect(entry.label.remark).toBe('')
})

test('what a colleague has changed in whom the register knew is there after the refusal, beside what was typed', async () => {
  await wizard.lookup(entry, before).getPerInfo(storedPerson(stored))
  await flushPromises()
  enter({ tel: '139' }, { guardianTel: '139' })
  expect(await check()).toBeUndefined()
  people.mockResolvedValue({ code: 0, data: { data: { ...stored, ...home } } })
  find.mockResolvedValue({ code: 0, data: { ...label, guardianName: '刘淑芬' } })
  // The phone may have ended the app since.
  wizard = useKnownPerson(ways)
  // The page would load a new form.
  expect(wizard.heard(entry, before, { code: 409, data: null }).code).toBe(1)
  await flushPromises()
  // `before.label` had an id already, so `put` lays the typed phone straight over the new record.
  // `withTyped` isn't used, and the colleague's 刘淑芬 keeps her place beside it.
  const guardian = { guardianName: '刘淑芬', guardianTel: '139' }
  expect(entry).toMatchObject({ person: { ...home, tel: '139' }, label: guardian })
  expect(await check()).toBeUndefined()
})

test('what is set right after a lost reply stays so: emptied, taken out, or answered as at first', async () => {
  find.mockResolvedValue({ code: 0, data: null })
  enter({ idcard, isDie: 1, tel: '139' }, { isCrimeHistory: '1', crimeInfo: '盗窃', helpers: [{ name: '高峰' }] })
  expect(await check()).toContain('请核对')
  expect(await check()).toBeUndefined()
  people.mockResolvedValue({ code: 0, data: { data: { ...stored, isDie: '1', tel: '139' } } })
  const recorded = { ...entry.label, id: 9, helpers: [{ name: '高峰' }, { name: '曹丽娜' }] }
  find.mockResolvedValue({ code: 0, data: recorded })
  // '0' and '' are no entries when compared with the blank `before`. They count because '1' and 盗窃
  // were sent and are recorded since: that is `isSetRight` in `typedSince`.
  enter({ isDie: 0, tel: stored.tel }, { isCrimeHistory: '0', crimeInfo: '', helpers: [] })
  expect(await check()).toContain('请核对')
  const label = { isCrimeHistory: '0', crimeInfo: '', helpers: [{ name: '曹丽娜' }] }
  expect(entry).toMatchObject({ person: { isDie: 0, tel: stored.tel }, label })
  expect(await check()).toBeUndefined()
})

test('of somebody new only what was entered is said to be so: a colleague may be quicker by a second', async () => {
  enter({ idcard: other, tel: '139' })
  await check()
  await check()
  const body = { basicInfo: JSON.stringify(entry.person) }
  const said = async () => ({ code: 0, data: keyed({ method: 'post', url: 'x', data: body })?.marks.changed })
  // The body carries the blank flags and the department too, but `before` has the same, so they
  // aren't named.
  expect((await once(said, { before })).data).toBe('basicInfo,tel')
})

test('nobody is recorded under the number of somebody else', async () => {
  enter({ idcard, fullName: '邵小东' })
  expect(await check()).toContain('邵东升')
  await wizard.lookup(entry, before).getPerInfo(storedPerson(stored))
  expect(shown.toast?.text).toContain('邵东升')
  // An id would turn the entry into a change of the record of 邵东升.
  expect(entry.person.id).toBeUndefined()
})

test('what a card says replaces what was typed; the rest passes to somebody else unless the user clears it', async () => {
  function read(card: BasePerson, person = card) {
    enter({ idcard: card.idcard })
    wizard.lookup(entry, before).seek(card)
    return wizard.lookup(entry, before).getPerInfo(person)
  }
  enter({ fullName: '钱多', sex: '2', tel: '137' }, { remark: '新' })
  await read({ idcard: other, fullName: '钱多多', sex: '1' })
  expect(entry).toMatchObject({ person: { fullName: '钱多多', sex: '1', tel: '137' }, label: { remark: '新' } })

  // Not awaited yet: the lookup stays open until the question is answered below. Cancelling clears
  // what was typed, so 137 and 新 give way to the recorded values.
  const next = read({ idcard, fullName: stored.fullName }, storedPerson(stored))
  expect(entry.isMixed).toBe(true)
  shown.questions[0]!.answer({ cancel: true } as never)
  await next
  await flushPromises()
  expect(entry).toMatchObject({ person: { id: 5, tel: '138' }, label: { remark: '旧' } })

  // An answer came while the camera was open: its person was never meant.
  entry.label.helpers = [...(entry.label.helpers as object[]), { name: '高峰' }]
  await read({ idcard: other, fullName: '钱多多' })
  await flushPromises()
  expect(entry.person).toMatchObject({ idcard: other, fullName: '钱多多' })
  // The new number has no label, so `put` starts from the first answers and adds what differs from
  // the former record: the added helper, and the null that stands against its id 7.
  expect(entry.label).toEqual({ isCrimeHistory: '0', helpers: [{ name: '高峰' }], id: null })
})

test('an answer that was set right after a lost reply is stored, though the phone has ended the app since', async () => {
  find.mockResolvedValue({ code: 0, data: { ...label, isCrimeHistory: '0' } })
  await wizard.lookup(entry, before).getPerInfo(storedPerson(stored))
  await flushPromises()
  entry.label.isCrimeHistory = '1'
  expect(await check()).toBeUndefined()
  find.mockResolvedValue({ code: 0, data: label })
  // The answer equals `before` again, so that comparison alone would let the recorded "是" win.
  // What was sent is read from the entry by `sentOf`, and so outlives the wizard that is replaced
  // next.
  entry.label.isCrimeHistory = '0'
  wizard = useKnownPerson(ways)
  await check()
  expect([before.label.isCrimeHistory, entry.label.isCrimeHistory]).toEqual(['1', '0'])
})
