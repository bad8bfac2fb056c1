import type { Family } from '../../../src/api/citydata/dxbasefamily'
import { markOf } from '../../../src/api/citydata/personKinds'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { kindsOf } from '../persons/labels'
import { peopleOf } from '../persons/people'

/** Who belongs to a family, and how. */
interface Link {
  id: number
  familyId: number | string
  idcard: string
  familyRelations: string
  familyType: string
}

export const familiesOf = (server: Server) => server.table<Family>('citydata/dxbasefamily')
export const linksOf = (server: Server) => server.table<Link>('citydata/dxbasefamilymember')

/** The members of a family, the head of the household first. */
export const membersOf = (server: Server, familyId: unknown) =>
  linksOf(server)
    .having('familyId', familyId)
    .toReversed()
    .toSorted((one, other) => Number(other.familyRelations === '01') - Number(one.familyRelations === '01'))
    .flatMap((link) => {
      const person = peopleOf(server).find(link.idcard)
      return person ? [{ link, person }] : []
    })

/** The kinds of which a person is one, each a key. */
export const marksOf = (server: Server, idcard: string): Record<string, true> =>
  Object.fromEntries(kindsOf(server, idcard).map((kind) => [markOf(kind), true]))

/** Somebody joins a family, once, or belongs to it in another way from now on. */
export function join(server: Server, idcard: string, familyId: unknown, relation: unknown, type: unknown) {
  const family = familiesOf(server).find(familyId)
  if (!family) throw refuse('没有找到该家庭，请重新打开页面')
  if (!relation || !type) throw refuse('请选择家庭关系和人员类型')
  const belongs = { familyRelations: String(relation), familyType: String(type) }
  const links = linksOf(server)
  const known = links.rows.find((link) => link.idcard === idcard && String(link.familyId) === String(family.id))
  if (known) Object.assign(known, belongs)
  else links.add({ familyId: family.id, idcard, ...belongs })
}
