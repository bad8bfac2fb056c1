import type { KeyPerson, Responsible } from '../../../src/api/citydata/dxwwkeypersonnel'
import type { PageAddress } from '../../../src/config/pageTable'
import { readList } from '../../../src/utils/readJson'
import { isWithin, pathTo } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import type { Table } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'

export interface Log {
  id: number
  zdryId: number
  rizhiLeixing: string
  remark: string
  createTime: string
  /** The report that it tells of. */
  reportId?: number
}

interface Reported {
  id: number
  isLog?: boolean
  createTime?: string
  createUserId: number
  psPerson: number
}

export const reviewerRole = 'ROLE_KEYPERSON'

/** An open report can be taken away by anybody who finds it: whoever made it and whoever was to judge it hear of that. */
export function tellGone(
  server: Server,
  { createUserId, psPerson }: Reported,
  by: Account,
  title: string,
  text: string,
  list: PageAddress,
) {
  for (const userId of [createUserId, psPerson]) if (userId !== by.userId) tell(server, userId, title, text, list)
}

export const responsibleFor = ({ baoIds }: Partial<KeyPerson>) => readList<Responsible>(baoIds)

/** What all reports about key persons have in common. */
export function reporting(server: Server, people: Table<KeyPerson>, log: Table<Log>) {
  const near = (personId: unknown) =>
    server.accounts
      .having(reviewerRole)
      .filter(({ deptId }) => isWithin(people.find(personId)?.deptId, deptId))
      .toSorted((one, other) => pathTo(other.deptId).length - pathTo(one.deptId).length)
  /** The nearest to the person, else anybody who can. Nobody judges what they have reported themselves. */
  const reviewerFor = (personId: unknown, reporter: unknown) =>
    [...near(personId), ...['ROLE_ADMIN', reviewerRole].flatMap((role) => server.accounts.having(role))].find(
      ({ userId }) => userId !== reporter,
    )!.userId
  /** Nobody learns of a person by reporting something. */
  function check(personId: unknown, user: Account) {
    const person = people.find(personId)
    if (!person) throw refuse('请选择重点人员!!')
    if (!people.sees(person, user)) throw refuse('您没有权限上报该人员')
  }
  return {
    people,
    sees: (row: Reported, personId: unknown, user: Account) => {
      const person = people.find(personId)
      return [row.createUserId, row.psPerson].includes(user.userId) || (!!person && people.sees(person, user))
    },
    reviewerFor,
    /** Whoever was chosen. What has waited for days may lie with somebody who is ill: then any other one near. */
    isReviewer: (row: Reported, personId: unknown, user: Account) =>
      row.psPerson === user.userId ||
      (row.createUserId !== user.userId &&
        (row.createTime ?? '~') < daysFrom(-2) &&
        user.roles.includes(reviewerRole) &&
        isWithin(people.find(personId)?.deptId, user.deptId)),
    check,
    /** Whether a report that turned out to be about somebody else has another judge now. */
    movesTo(row: Reported, personId: unknown, before: unknown, user: Account) {
      if (String(personId) === String(before)) return false
      check(personId, user)
      const judge = row.psPerson
      row.psPerson = reviewerFor(personId, row.createUserId)
      return row.psPerson !== judge
    },
    /** A report that began on the person's page stands in their log as it reads now; without a text it goes. */
    note({ id: reportId, isLog }: Reported, zdryId: unknown, rizhiLeixing: string, remark?: string) {
      if (!isLog) return
      const known = log.rows.find((one) => one.reportId === reportId && one.rizhiLeixing === rizhiLeixing)
      if (remark === undefined) log.remove(known?.id)
      else if (known) Object.assign(known, { zdryId: Number(zdryId), remark })
      else log.add({ zdryId: Number(zdryId), rizhiLeixing, remark, reportId, createTime: now() })
    },
  }
}
export type Reporting = ReturnType<typeof reporting>
