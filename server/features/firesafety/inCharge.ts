/*
 * Keeps the two people who look after a fire safety unit up to date and informed. Closing an
 * account puts a colleague from nearby into each unit the person looked after, then passes the old
 * and new phone numbers to tellAppointed. The returned tellHolders does the same telling for units
 * that are added, changed or deleted elsewhere.
 */
import type { FireSafetyUnit } from '../../../src/api/citydata/dxjdrhdwgl'
import type { Account } from '../../core/accounts'
import { followHolders, means } from '../../core/holders'
import type { Server } from '../../core/server'
import { near } from '../events/workflows'
import { tellAppointed } from '../messages/appointed'

type Unit = FireSafetyUnit

/** Each unit has an officer and a grid worker: whoever becomes one hears of it, and of the end; whoever leaves is followed by another. */
export function inCharge(server: Server, units: () => readonly Unit[]) {
  const { accounts } = server
  // The officer's phone comes from the account, not from the copy in policeTel. Missing numbers
  // are dropped, so an empty object gives an empty list.
  const phonesOf = ({ policeUserId, gridmanTel }: Partial<Unit>) =>
    [accounts.find(policeUserId)?.phone, gridmanTel].flatMap((phone) => (phone ? String(phone) : []))

  // An empty before stands for a new unit. Without unit it was deleted, so the name comes from
  // before and the link leads to the list, as there are no details left to open.
  function tellHolders(by: Account, before: Partial<Unit>, unit?: Unit) {
    const folder = 'views/citydata/jdrh/transferdw'
    const page = unit ? (`${folder}/seeDialog?id=${unit.id}` as const) : (`${folder}/index?sign=gssq` as const)
    const post = `${(unit ?? before).unitMc}的消防负责人`
    tellAppointed(server, by, phonesOf(before), phonesOf(unit ?? {}), { title: '消防单位', post, page })
  }

  followHolders(
    accounts,
    units,
    ({ gridmanTel }) => gridmanTel,
    (unit, phone) => (unit.gridmanTel = phone),
  )
  accounts.whenClosed(
    (user) => units().filter((unit) => Number(unit.policeUserId) === user.userId || means(unit, unit.gridmanTel, user)),
    (unit, user) => {
      // The unit is changed in place below, so without this copy the old holders would be lost
      // before they are told.
      const before = { ...unit }
      // Relies on near finding somebody: with an empty list, taking the fields apart below would
      // throw.
      const nextAs = (role: string) => near(server, role, unit.belongDeptId)[0]!
      if (means(unit, unit.gridmanTel, user)) {
        const { nickname: gridmanName, phone: gridmanTel } = nextAs('ROLE_GRID')
        Object.assign(unit, { gridmanName, gridmanTel })
      }
      // Not an else: one person can hold both posts, and the step above leaves policeUserId
      // untouched.
      if (Number(unit.policeUserId) === user.userId) {
        const { userId: policeUserId, nickname: policeUserName, phone: policeTel } = nextAs('ROLE_JDRH_SQMJ')
        Object.assign(unit, { policeUserId, policeUserName, policeTel })
      }
      tellHolders(user, before, unit)
    },
  )
  return tellHolders
}
