/*
 * Tests how special groups load, merge and send records, against a faked server whose one record
 * is `stored`. Most tests go through `saved`, which opens a record, lets a colleague change it,
 * saves it and gives back what was sent. The others ask the rules of single forms directly,
 * without a request.
 */
import { expect, test, vi } from 'vitest'
import { peopleLabelApi, type PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import { yesNo } from '@/components/form/rowKinds'
import { answerOf } from '@/components/form/rows'
import { staying } from '@/components/person/staying'
import { corrected } from '../sqjzry/parts/corrected'
import { keyYouth } from '../zdqsnry/parts/keyYouth'
import { helpers, specialGroup } from './specialGroup'

/**
 * The fake reads this variable at each call, so a test sets it before opening a record, and a
 * later change is what the next request finds.
 */
let stored: PeopleLabelRecord
vi.spyOn(peopleLabelApi.xdry, 'one').mockImplementation(async () => ({ code: 0, data: stored }))
const add = vi.spyOn(peopleLabelApi.xdry, 'add').mockResolvedValue({ code: 0, data: true })
const kind = specialGroup('xdry', { title: '吸毒人员', rows: () => [helpers(), yesNo('有无犯罪史', 'isCrimeHistory')] })

/**
 * `meanwhile` is applied between opening and saving, as a colleague's change would be. It reaches
 * only `stored`, since `find` hands out a copy with the lists added.
 */
async function saved(birthday: unknown, change: object = {}, meanwhile: object = {}) {
  const { data } = await kind.find('1')
  Object.assign(stored, meanwhile)
  const before = { person: { birthday: birthday as string }, label: kind.opened!(data!) }
  // `before` must be what the form was opened with: its lists are the base from which both
  // people's changes are told apart.
  await kind.save({ ...before, label: { ...before.label, ...change } }, before)
  // Person and label are sent as two JSON texts; they are parsed into one object here so that a
  // test can name fields of either.
  const sent = add.mock.lastCall![0] as Record<string, string>
  return { title: sent.title, ...JSON.parse(sent.basicInfo!), ...JSON.parse(sent.xdryInfo!) }
}

// The second case has two names and no phone, the third a phone and no name: incomplete entries
// must come back exactly as they were recorded.
test.each([
  { helperName: '曹丽娜,邓志强', helperTel: '13800000021,13800000022' },
  { helperName: '曹丽娜,邓志强', helperTel: '' },
  { helperName: '', helperTel: '13800000021' },
])('helpers outlast a save that is not about them: $helperName $helperTel', async (people) => {
  stored = { id: 7, isCrimeHistory: null, ...people }
  expect(await saved(null)).toMatchObject({ title: '修改', isCrimeHistory: '0', ...people })
  // An empty list is an answer, unlike a missing one: it differs from what is recorded, so both
  // columns are sent empty.
  expect(await saved(null, { helpers: [] })).toMatchObject({ helperName: '', helperTel: '' })
})

test('who is recorded with a landline holds up only whoever changes the list', async () => {
  stored = { id: 7, helperName: '曹丽娜', helperTel: '0475-8812345' }
  const { data } = await kind.find('1')
  const recorded = data!.helpers as object[]
  // `helpers()` is called without `completing`, so leniency here depends only on whether the list
  // equals the recorded one.
  const isLenient = (list: object[]) =>
    (answerOf(helpers().inputs, { ...data, helpers: list }) as object)['lenient' as never]
  // The copied list is still lenient because lists are compared by content, not by identity. One
  // more name without a phone ends that for the whole list.
  expect([isLenient([...recorded]), isLenient([...recorded, { name: '高峰', phone: '' }])]).toEqual([true, false])
})

test('a list changed by two people keeps both changes, and everybody their own phone', async () => {
  // A single phone may come as a number.
  const left = { helperName: '邓志强', helperTel: 13800000022 as never }
  stored = { id: 7, helperName: '曹丽娜,邓志强', helperTel: '13800000021,13800000022' }
  // Against the list as opened, this changes one phone and adds 高峰. The blank entry is dropped,
  // and the comma in the name is removed because commas separate names in the stored text.
  const wanted = [
    { name: '曹丽娜', phone: '13800000021' },
    { name: '邓志强', phone: '13800000099' },
    { name: '', phone: '' },
    { name: '高峰,', phone: '13800000009' },
  ]
  // 曹丽娜 is in the form but unchanged there, so the colleague's removal wins; 邓志强 stays with the
  // new phone ending in 99.
  const people = { helperName: '邓志强,高峰', helperTel: '13800000099,13800000009' }
  expect(await saved(null, { helpers: wanted }, left)).toMatchObject(people)
  // After a restart the rest of the record is the newest.
  stored = { id: 7, helperName: '曹丽娜,邓志强', helperTel: '13800000021,13800000022' }
  // The form's own columns now hold the colleague's version while `before` is still the old one,
  // and the result must not differ.
  expect(await saved(null, { helpers: wanted, ...left }, left)).toMatchObject(people)
})

test.each(['America/Los_Angeles', 'Asia/Shanghai', 'Pacific/Auckland'])(
  'a birthday stays the same in %s',
  async (zone) => {
    // Midnight UTC on 7 March is still 6 March in Los Angeles, so reading the timestamp by local
    // time would lose a day there.
    vi.stubEnv('TZ', zone)
    stored = { id: 7 }
    // Months count from 0 in `Date.UTC`, so 2 is March and all three values mean the same day.
    for (const birthday of [Date.UTC(1990, 2, 7), '1990-03-07', '1990-03-07 00:00:00'])
      expect((await saved(birthday)).birthday).toBe('1990-03-07 00:00:00')
    expect(await saved('')).toMatchObject({ birthday: '' })
    vi.unstubAllEnvs()
  },
)

test.each([
  ['2026-08-10', '2027-02-10', undefined],
  ['2027-02-10', '2027-02-10', '矫正开始日期必须早于结束日期2027-02-10'],
  ['2026-08-10', '2026-08-01', '矫正结束日期必须大于矫正开始日期'],
  ['', '2026-08-01', undefined],
])('whoever moves one day of a correction past the other is told: %s to %s', (start, end, fault) => {
  const days = { correctionStartDate: start, correctionEndDate: end }
  // Only the correction has days here; the period of the sentence has none and is skipped.
  expect(corrected.check!(days, { correctionStartDate: '2026-08-10', correctionEndDate: '2027-02-10' })).toBe(fault)
  // With the same days before and after, nobody has moved anything, so even a wrong order goes
  // unmentioned.
  expect(corrected.check!(days, days)).toBeUndefined()
})

test('whoever names a guardian without a phone says so: that of another, whom a colleague has named, is not theirs', () => {
  const named = { guardianName: '关玉梅', guardianTel: '', guardianAddress: '' }
  // Naming the guardian sends the phone and address along as empty texts, which overwrite those of
  // an earlier guardian.
  expect(staying(keyYouth).sent({ guardianName: '关玉梅' })).toMatchObject(named)
  // A change elsewhere must not bring the guardian's fields with it, or it would wipe them.
  expect(staying(keyYouth).sent({ remark: '' })).toEqual({ remark: '' })
})
