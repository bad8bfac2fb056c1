import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import type { Call } from '../../core/routes'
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

  /** Changes what is recorded of somebody as a call says, or begins it. */
  function save(call: Call, idCard: string, { id, ...given }: PeopleLabelRecord) {
    const { dataStatus = '已完善' } = given
    const label = find(idCard) ?? table.add({ idCard })
    return Object.assign(table.merge(call, label, given), {
      dataStatus,
      idCard,
      isDel: '0',
      modifyUserId: call.user.userId,
    })
  }
  const remove = (idCard: string) => table.remove(find(idCard)?.id)
  return { all: () => table.rows, find, save, remove }
}

/** Somebody from abroad goes by their Chinese name, if they have one. */
export const nameOf = (server: Server, { idcard, fullName = '' }: BasePerson) =>
  String(labelsOf(server, 'jwry').find(idcard)?.nameChinese || fullName)

/** The kinds of which somebody is one. */
export const kindsOf = (server: Server, idCard: string) =>
  (Object.keys(kinds) as KindKey[]).filter((key) => labelsOf(server, key).find(idCard))
