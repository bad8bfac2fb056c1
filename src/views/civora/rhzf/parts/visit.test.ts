/*
 * Checks that `toForm` and `toRecord` undo each other, and that people who were met are followed
 * by id when their places in the family list shift.
 */
import { expect, it } from 'vitest'
import type { HomeVisit } from '@/api/citydata/dxrhzfrecord'
import { toForm, toRecord } from './visit'

it('who was met stays the same when the family has changed meanwhile', () => {
  const family = (...ids: number[]) => JSON.stringify(ids.map((id) => ({ id })))
  const form = toForm({ familyInfo: family(22, 1, 2), familyInfoIndex: '1' } as HomeVisit)
  const metIn = (familyInfo: string) => toRecord({ ...form, familyInfo }).familyInfoIndex
  // Place 1 holds id 1 when the form is opened. In the second list id 1 stands at place 2, and in
  // the third it is gone, which gives -1.
  expect([family(22, 1, 2), family(22, 2, 1), family(22, 2)].map(metIn)).toEqual(['1', '2', -1])
})

it('an untouched visit goes back as it came, also where another app wrote it', () => {
  // The space after the first comma matters: `JSON.stringify` would not write it, so only the
  // stored text itself can pass.
  const fuJian = '[{"fileType":"1", "value":"/a.jpg", "label":"a.jpg"}]'
  const visit = { familyInfo: '[{"id":5}]', familyInfoIndex: '0', fuJian } as HomeVisit
  expect(toRecord(toForm(visit))).toEqual(visit)
})
