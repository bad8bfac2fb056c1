import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { KeyPerson, Responsible } from '../../../src/api/citydata/dxwwkeypersonnel'
import { department } from '../../city/departments'
import { stationOf } from '../../city/stations'
import type { Server } from '../../core/server'
import { officersAt } from '../cooperation/officers'
import { familiesOf, linksOf } from '../families/household'
import { type KindKey, labelsOf } from '../persons/labels'
import { peopleOf } from '../persons/people'

/** Who is looked after, by the register that knows of them. */
const registers: Partial<Record<KindKey, string>> = {
  xmsf: '刑满释放人员',
  sqjz: '社区矫正人员',
  jzbhz: '精神障碍患者',
  xdry: '吸毒人员',
}

/** Those who look after the people of a community, with the level at which they do. */
function responsibleAt(server: Server, deptId: unknown): Responsible[] {
  const at = (id: unknown) =>
    server.accounts.all.filter((one) => String(one.deptId) === String(id) && server.can(one, 'DXROLE_CITY'))
  const [workers, others] = [true, false].map((isWorker) =>
    at(deptId).filter(({ roles }) => roles.includes('ROLE_GRID') === isWorker),
  )
  const levels = [[], at(department(deptId)?.parentId), officersAt(server, stationOf(deptId).deptId), others, workers]
  return levels.flatMap((found, index) =>
    found!.map(({ userId, nickname }) => ({ id: userId, name: nickname, level: index + 1 })),
  )
}

/** Where somebody lives, as the person's own record says or else that of the family. */
function homeOf(server: Server, { presentAddress, idcard }: BasePerson) {
  const link = linksOf(server).rows.find((one) => one.idcard === idcard)
  return presentAddress || (familiesOf(server).find(link?.familyId)?.entityName ?? '')
}

/** Those whom the registers know of and who are not `known` here yet. */
export function cared(server: Server, known: KeyPerson[]): Partial<KeyPerson>[] {
  const numbers = new Set(known.map(({ idcard }) => idcard))
  return Object.entries(registers).flatMap(([key, remarks]) =>
    labelsOf(server, key as KindKey)
      .all()
      .flatMap(({ idCard }) => {
        const person = peopleOf(server).find(idCard)
        if (!person || numbers.has(person.idcard)) return []
        numbers.add(person.idcard)
        const { fullName, sex, birthday, nation, tel, maritalStatus, degreeEducation, deptId } = person
        const own = { fullName, sex, idcard: idCard, birthday, nation, tel, maritalStatus, degreeEducation, deptId }
        return {
          ...own,
          remarks,
          photo: '',
          peopleType: '0',
          tgLevel: '',
          nowAddress: homeOf(server, person),
          directContacts: '[]',
          baoIds: JSON.stringify(responsibleAt(server, deptId)),
        } as Partial<KeyPerson>
      }),
  )
}
