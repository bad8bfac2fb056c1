/*
 * Checks how typed input survives a restart and how it is merged with what others have changed
 * since. Plain objects stand in for records and kept forms, so no page is built. The cases go from
 * what was kept, through telling whether anything was entered, to taking in a newer record.
 */
import { expect, test } from 'vitest'
import { isOutdated, isTyped, openedIn, reach, takeIn, type Typed } from './typed'

test('after a restart, what a save without an answer has stored is no longer unsent', () => {
  const kept = {
    form: '',
    fields: [
      [['remark'], '新'],
      [['special'], '1,2'],
    ] as [string[], string][],
    opened: [
      [['remark'], '旧'],
      [['special'], '1'],
    ] as [string[], string][],
  }
  // The stored remark equals the kept one and drops out; "1,3" differs from the kept "1,2", so
  // special still counts as opened with "1".
  expect(openedIn({ remark: '新', special: '1,3' }, kept)).toEqual([[['special'], '1']])
  // Whoever comes back to what others have changed hears of it, unless all of it is stored.
  const isTold = (special: string, updateTime?: string) =>
    isOutdated({ remark: '新', special }, { updateTime }, { ...kept, time: '2027-01-02 08:00:00' })
  const later = '2027-01-02 09:00:00'
  // Times compare as text. Without an updateTime the time is empty, which is never later than the
  // kept one.
  expect([isTold('1', later), isTold('1,2', later), isTold('1')]).toEqual([true, false, false])
})

test.each([
  ['what the form had filled in stays unsent', undefined, true],
  ['what the record had held is no longer so once that is stored', '旧', false],
])('emptied before a restart, %s', (_, held, unsent) => {
  const kept = {
    form: '',
    fields: [[['name'], '']] as [string[], unknown][],
    opened: [[['name'], held]] as [string[], unknown][],
  }
  // Record and loaded record are both blank here, so only the kept and opened values can tell an
  // emptied field.
  expect(isTyped([{ form: () => '', record: { name: '' }, before: () => ({ name: '' }), kept }])).toBe(unsent)
})

test('what is changed in one of several records is entered', () => {
  const record = { cars: [{ driver: '' }] }
  const forms: Typed[] = [{ form: () => '', record }]
  // This must come before the change: it copies the record, and later differences are measured
  // against that copy.
  reach(forms, 'driver')
  expect(isTyped(forms)).toBe(false)
  record.cars[0]!.driver = '孟庆海'
  expect(isTyped(forms)).toBe(true)
})

test.each([
  [
    'that a colleague has begun anew is taken in around what was typed',
    { id: 9, tel: '138' },
    { id: 9, name: '新', tel: '138' },
  ],
  ['that only begins is no news of the one being filled in', { tel: '' }, { id: 7, name: '新', tel: '139' }],
])('a record %s', (_, found, expected) => {
  const before = { id: 7, name: '旧', tel: '139' }
  const record = { ...before, name: '新' }
  // Only name differs between record and before, so it stays. In the second case found has no id,
  // and nothing is taken.
  takeIn(record, before, { name: '旧', ...found })
  expect(record).toEqual(expected)
})
