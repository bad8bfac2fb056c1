import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import { type KindKey, kindKeys, kindOf } from '../../../src/api/citydata/personKinds'
import type { PageAddress } from '../../../src/config/pageTable'
import { toQuery } from '../../../src/utils/query'
import type { Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { tellAppointed } from '../messages/appointed'
import { peopleOf } from './people'

/** The kinds with records of their own. */
export const recorded = kindKeys.filter((key) => kindOf(key).payload)

/** Who helps somebody and who watches over them. */
const helping = [
  ['helperTel', '帮扶人'],
  ['controllerTel', '管控人'],
] as const
const phonesIn = (joined: unknown) =>
  String(joined ?? '')
    .split(',')
    .filter(Boolean)

/** The records of a kind: one for each person, whoever enters it. */
export function labelsOf(server: Server, key: KindKey) {
  const { resource, flag, page } = kindOf(key)
  const table = server.table<PeopleLabelRecord>(`citydata/${resource}`)
  const find = (idCard: unknown) => table.having('idCard', idCard).at(-1)

  /** Of some kinds the person's own record tells, too. */
  function tell(idCard: string, answer: '1' | '0') {
    const person = flag && peopleOf(server).find(idCard)
    if (person) person[flag] = answer
  }

  function tellHelpers({ user }: Call, idCard: string, then: PeopleLabelRecord = {}, now: PeopleLabelRecord = {}) {
    const name = peopleOf(server).find(idCard)?.fullName
    const about = { title: '特殊人群', page: `${page}See?${toQuery({ idCard })}` as PageAddress }
    for (const [column, post] of helping) {
      const [before, after] = [then, now].map((label) => phonesIn(label[column])) as [string[], string[]]
      tellAppointed(server, user, before, after, { ...about, post: `${name}的${post}` })
    }
  }

  /** Changes what is recorded of somebody as a call says, or begins it. */
  function save(call: Call, idCard: string, { id, ...given }: PeopleLabelRecord) {
    const { dataStatus = '已完善' } = given
    const label = find(idCard) ?? table.add({ idCard })
    const before = { ...label }
    tell(idCard, '1')
    Object.assign(table.merge(call, label, given), {
      dataStatus,
      idCard,
      isDel: '0',
      modifyUserId: call.user.userId,
    })
    tellHelpers(call, idCard, before, label)
    return label
  }
  function remove(call: Call, idCard: string) {
    const label = find(idCard)
    table.remove(label?.id)
    tell(idCard, '0')
    tellHelpers(call, idCard, label)
  }
  return { all: () => table.rows, find, save, remove }
}

/** Somebody from abroad goes by their Chinese name, if they have one. */
export const nameOf = (server: Server, { idcard, fullName }: BasePerson) =>
  String(labelsOf(server, 'jwry').find(idcard)?.nameChinese || (fullName ?? ''))

/** The kinds of which somebody is one. */
export const kindsOf = (server: Server, idCard: string) => recorded.filter((key) => labelsOf(server, key).find(idCard))
