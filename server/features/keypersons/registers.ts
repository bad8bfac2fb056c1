import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import { groupKeys, personKinds } from '../../../src/api/citydata/personKinds'
import type { KeyPerson, Responsible } from '../../../src/api/citydata/dxwwkeypersonnel'
import { department } from '../../city/departments'
import { stationOf } from '../../city/stations'
import type { Server } from '../../core/server'
import type { Table } from '../../core/table'
import { officersAt } from '../cooperation/officers'
import { near } from '../events/workflows'
import { familiesOf, linksOf } from '../families/household'
import { labelsOf } from '../persons/labels'
import { isAlive, peopleOf } from '../persons/people'

/** Those who look after the people of a community, with the level at which they do. */
function responsibleAt(server: Server, deptId: unknown): Responsible[] {
  const at = (id: unknown) =>
    server.accounts
      .having('ROLE_WORK')
      .filter((one) => String(one.deptId) === String(id) && server.can(one, 'DXROLE_CITY'))
  // A community without a grid worker is looked after by those nearest to it.
  const workers = near(server, 'ROLE_GRID', deptId)
  const others = at(deptId).filter(({ roles }) => !roles.includes('ROLE_GRID'))
  const levels = [[], at(department(deptId)?.parentId), officersAt(server, stationOf(deptId).deptId), others, workers]
  return levels.flatMap((found, index) =>
    found!.map(({ userId, nickname }) => ({ id: userId, name: nickname, level: index + 1 })),
  )
}

/** Where somebody lives, as the person's own record says or else that of the family. */
function homeOf(server: Server, { presentAddress, idcard }: BasePerson) {
  const link = linksOf(server).having('idcard', idcard).at(-1)
  return String(presentAddress || (familiesOf(server).find(link?.familyId)?.entityName ?? ''))
}

/** True while a register names somebody who is a key person for that alone, false since it no longer does. */
export type Registered = KeyPerson & { isRegistered?: boolean }

/**
 * Follows the registers: whom they name, where those live now, and whom they no longer name; or what they say of `one`
 * alone. What was reported stays.
 */
export function followRegisters(server: Server, people: Table<Registered>, one?: Registered) {
  const register = peopleOf(server)
  const named = new Map(
    groupKeys
      .filter((key) => personKinds[key].isKey)
      .flatMap((key) => {
        const labels = labelsOf(server, key)
        const found = one ? [labels.find(one.idcard) ?? []].flat() : labels.all()
        const living = found.filter(({ idCard }) => isAlive(register.find(idCard)))
        return living.map(({ idCard }) => [String(idCard), personKinds[key].name] as const)
      }),
  )
  for (const row of one ? [one] : people.rows) if (row.isRegistered && !named.has(row.idcard)) row.isRegistered = false

  const responsible = new Map<unknown, string>()
  for (const [idcard, remarks] of named) {
    const person = register.find(idcard)
    const [row] = people.having('idcard', idcard)
    if (!person || (row && row.isRegistered === undefined)) continue
    const { fullName, sex, birthday, nation, tel, maritalStatus, degreeEducation, deptId } = person
    const own = { fullName, sex, idcard, birthday, nation, tel, maritalStatus, degreeEducation, deptId }
    const baoIds = responsible.get(deptId) ?? JSON.stringify(responsibleAt(server, deptId))
    responsible.set(deptId, baoIds)
    const nowAddress = homeOf(server, person)
    const now = { ...(own as Partial<KeyPerson>), nowAddress, baoIds, remarks, isRegistered: true }
    if (row) Object.assign(row, now)
    else people.add({ ...now, photo: '', peopleType: '0', tgLevel: '', directContacts: '[]' })
  }
}
