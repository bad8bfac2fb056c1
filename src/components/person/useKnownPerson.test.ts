import { beforeEach, expect, test, vi } from 'vitest'
import { type BasePerson, peopleApi } from '@/api/citydata/dxbasepeople'
import type { PeopleLabelRecord, PersonEntry } from '@/api/citydata/peoplelabel'
import { yesNo } from '@/components/form/rowKinds'
import { useKnownPerson } from './useKnownPerson'

const idcard = '153002199110029437'
const start = { person: { deptId: 1 }, label: { isCrimeHistory: '0' } }
const typed = {
  person: { ...start.person, idcard, fullName: '邵东升', tel: '139' },
  label: { ...start.label, remark: '新' },
}
const stored: PersonEntry = {
  person: { id: 5, idcard, fullName: '邵东升', deptId: 2, tel: '138' },
  label: { id: 7, idCard: idcard, isCrimeHistory: '1', crimeInfo: '盗窃', remark: '旧' },
}

const find = vi.fn<(idCard: string) => Promise<{ code: number; data: PeopleLabelRecord | null }>>()
const save = vi.fn(async (_: PersonEntry) => ({ code: 0, data: true }))
const people = vi.spyOn(peopleApi, 'getByIdCard')
const kind = {
  title: '',
  rows: () => [yesNo<PeopleLabelRecord>('有无犯罪史', 'isCrimeHistory')],
  found: { id: null },
  find,
  save,
}
const sent = () => save.mock.lastCall?.[0]

beforeEach(() => {
  save.mockClear()
  find.mockReset().mockResolvedValue({ code: 0, data: stored.label })
  people.mockReset().mockResolvedValue({ code: 0, data: { data: stored.person as BasePerson } })
})

test('who was not looked up, or in vain, loses nothing but what was typed anew', async () => {
  const { take, add } = useKnownPerson(kind)
  const kept = { isCrimeHistory: '1', crimeInfo: '盗窃', remark: '新', id: null }
  await add(typed, start)
  expect(sent()).toMatchObject({ person: { deptId: 2, tel: '139' }, label: kept })

  find.mockResolvedValueOnce({ code: 1, data: null })
  const entry: PersonEntry = { ...typed }
  await take(entry, stored.person as BasePerson)
  expect(entry).toEqual({ person: stored.person, label: typed.label })
  find.mockResolvedValueOnce({ code: 1, data: null })
  expect(await add(entry, start)).toMatchObject({ code: 1 })
  expect(save).toHaveBeenCalledOnce()
  await add(entry, start)
  expect(sent()).toMatchObject({ person: stored.person, label: kept })
})

test('nobody is recorded under the number of somebody else', async () => {
  const { add } = useKnownPerson(kind)
  const other = { ...typed, person: { ...typed.person, fullName: '邵小东' } }
  expect((await add(other, start)).msg).toContain('邵东升')
  expect(save).not.toHaveBeenCalled()
  people.mockResolvedValue({ code: 0, data: { data: null } })
  await add(other, start)
  expect(sent()).toEqual(other)
})
