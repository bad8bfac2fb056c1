import type { FireSafetyUnit } from '../../../src/api/citydata/dxjdrhdwgl'
import type { Account } from '../../core/accounts'
import { followHolders, means } from '../../core/holders'
import type { Server } from '../../core/server'
import { near } from '../events/workflows'
import { tell } from '../messages/tell'

type Unit = FireSafetyUnit

/** Each unit has an officer and a grid worker: whoever becomes one hears of it, and whoever leaves is followed by another. */
export function inCharge(server: Server, units: () => readonly Unit[]) {
  const { accounts } = server
  const workerOf = ({ gridmanTel }: Partial<Unit>) => accounts.byPhone(String(gridmanTel ?? ''))
  const holdersOf = (unit: Partial<Unit>) => [accounts.find(unit.policeUserId), workerOf(unit)]

  function tellNew(unit: Unit, before: Partial<Unit>, by?: Account) {
    const known = [by, ...holdersOf(before)].map((one) => one?.userId)
    for (const one of new Set(holdersOf(unit)))
      if (one && !known.includes(one.userId) && server.can(one, 'DXROLE_CITY'))
        tell(
          server,
          one.userId,
          '消防单位',
          `${unit.unitMc}现由您负责`,
          `views/citydata/jdrh/transferdw/seeDialog?id=${unit.id}`,
        )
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
      const before = { ...unit }
      const nextAs = (role: string) => near(server, role, unit.belongDeptId)[0]!
      if (means(unit, unit.gridmanTel, user)) {
        const { nickname: gridmanName, phone: gridmanTel } = nextAs('ROLE_GRID')
        Object.assign(unit, { gridmanName, gridmanTel })
      }
      if (Number(unit.policeUserId) === user.userId) {
        const { userId: policeUserId, nickname: policeUserName, phone: policeTel } = nextAs('ROLE_JDRH_SQMJ')
        Object.assign(unit, { policeUserId, policeUserName, policeTel })
      }
      tellNew(unit, before)
    },
  )
  return tellNew
}
