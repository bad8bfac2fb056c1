/*
 * Checks what saving a new resident posts, for both kinds built by `household`.
 */
import { expect, test, vi } from 'vitest'
import { blankFlags } from '@/components/person/person'
import { request } from '@/utils/request'
import { residents } from '../czrk/parts/residents'
import { registered } from '../hjrk/parts/registered'

test.each([
  ['isCz', residents, { isCz: 1 }],
  ['localOrNot', registered, {}],
] as const)('somebody new is marked as one of the kind: %s', async (flag, kind, more) => {
  const post = vi.spyOn(request, 'post').mockResolvedValue({ code: 0, data: true })
  const entry = { person: { ...blankFlags, idcard: '1' }, label: {} }
  await kind.save(entry, entry, true)
  // The id is null because the entry is new, and the kind's own flag overrides the blank one.
  const person = { ...blankFlags, idcard: '1', id: null, [flag]: 1 }
  // `more` belongs beside `dxBasePeople`, not inside it.
  expect(post).toHaveBeenLastCalledWith(expect.any(String), { dxBasePeople: person, ...more })
})
