import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import { type KindKey, kindKeys, kindOf } from '../../../src/api/citydata/personKinds'
import type { PageAddress } from '../../../src/config/pageTable'
import { toQuery } from '../../../src/utils/query'
import type { Account } from '../../core/accounts'
import type { Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { tellAppointed } from '../messages/appointed'
import { holderNow } from '../workflow/handlers'
import { peopleOf } from './people'

/** The kinds with records of their own. */
export const recorded = kindKeys.filter((key) => kindOf(key).payload)

/** Who helps somebody and who watches over them. */
const helping = [
  ['helperName', 'helperTel', '帮扶人'],
  ['controllerName', 'controllerTel', '管控人'],
] as const
const partsOf = (joined: unknown) => String(joined ?? '').split(',')
const phonesIn = (joined: unknown) => partsOf(joined).filter(Boolean)

/** Whether somebody at work for the city helps whom a record is about. */
export const helps = (server: Server, label: PeopleLabelRecord, user: Account) =>
  server.can(user, 'DXROLE_CITY') && helping.some(([, column]) => phonesIn(label[column]).includes(user.phone))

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

  function tellHelpers(user: Account, idCard: string, then: PeopleLabelRecord = {}, now: PeopleLabelRecord = {}) {
    const name = peopleOf(server).find(idCard)?.fullName
    const about = { title: '特殊人群', page: `${page}See?${toQuery({ idCard })}` as PageAddress }
    for (const [, column, post] of helping) {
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
    tellHelpers(call.user, idCard, before, label)
    return label
  }
  function remove(call: Call, idCard: string) {
    const label = find(idCard)
    table.remove(label?.id)
    tell(idCard, '0')
    tellHelpers(call.user, idCard, label)
  }
  /** Whom a helper leaves behind is looked after by the others, or by a colleague. */
  function passOn(label: PeopleLabelRecord, helper: Account) {
    const before = { ...label }
    for (const [names, phones] of helping) {
      const [known, numbers] = [partsOf(label[names]), partsOf(label[phones])]
      const place = numbers.indexOf(helper.phone)
      if (place < 0) continue
      const next = numbers.length > 1 ? [] : [holderNow(server, helper.userId)!]
      known.splice(place, 1, ...next.map(({ nickname }) => nickname))
      numbers.splice(place, 1, ...next.map(({ phone }) => phone))
      Object.assign(label, { [names]: known.join(), [phones]: numbers.join() })
    }
    tellHelpers(helper, label.idCard!, before, label)
  }
  return { all: () => table.rows, find, save, remove, passOn }
}

/** Somebody from abroad goes by their Chinese name, if they have one. */
export const nameOf = (server: Server, { idcard, fullName }: BasePerson) =>
  String(labelsOf(server, 'jwry').find(idcard)?.nameChinese || (fullName ?? ''))

/** The kinds of which somebody is one. */
export const kindsOf = (server: Server, idCard: string) => recorded.filter((key) => labelsOf(server, key).find(idCard))
