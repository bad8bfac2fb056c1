import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'

/**
 * The kinds with records of their own, by the name that a family member's records go by: their table, what they are
 * called beside the person with whom they are sent, and the person's flag that tells of them.
 */
export const kinds = {
  xdry: { resource: 'dxhvxidurenyuan', payload: 'xdryInfo' },
  azbry: { resource: 'dxhvaizibingrenyuan', payload: 'azbInfo' },
  zdqsn: { resource: 'dxhvqingshaonian', payload: 'zdqsnInfo' },
  jzbhz: { resource: 'dxhvyanzhongjingshenbing', payload: 'zdqsnInfo' },
  xmsf: { resource: 'dxhvxingmanshifangrenyuan', payload: 'xmsfInfo' },
  sqjz: { resource: 'dxhvjiaozhengrenyuan', payload: 'sqjzInfo' },
  ldrk: { resource: 'dxhvliudongrenkou', payload: 'ldInfo', flag: 'isLd' },
  lsry: { resource: 'dxhvliushourenyuan', payload: 'lsInfo', flag: 'isLs' },
  jwry: { resource: 'dxhvjingwairenyuan', payload: 'jwInfo' },
} satisfies Record<string, { resource: string; payload: string; flag?: string }>
export type KindKey = keyof typeof kinds

/** The records of a kind: one for each person, whoever enters it. */
export function labelsOf(server: Server, key: KindKey) {
  const table = server.table<PeopleLabelRecord>(`citydata/${kinds[key].resource}`)
  const find = (idCard: unknown) => table.rows.find((label) => label.idCard === idCard)

  /** Changes what is recorded of somebody, or begins it. */
  function save(idCard: string, { id, ...given }: PeopleLabelRecord, { userId }: Account) {
    const label = { dataStatus: '已完善', ...given, idCard, isDel: '0', modifyUserId: userId }
    const known = find(idCard)
    return known ? Object.assign(known, label) : table.add(label)
  }
  const remove = (idCard: string) => table.remove(find(idCard)?.id)
  return { all: () => table.rows, find, save, remove }
}

/** The kinds of which somebody is one. */
export const kindsOf = (server: Server, idCard: string) =>
  (Object.keys(kinds) as KindKey[]).filter((key) => labelsOf(server, key).find(idCard))
