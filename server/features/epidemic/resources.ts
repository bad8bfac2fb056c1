import type { FacilityGroup } from '../../../src/api/epidemiccontrol/dxhospitalfacilities2'
import type { TransportDriver } from '../../../src/api/epidemiccontrol/dxtransportdriver'
import type { PeopleForm } from '../../../src/views/epidemiccontrol/workflow/parts/people'
import { deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import type { Server } from '../../core/server'
import { holderNow } from '../workflow/handlers'
import { mains, readForm } from '../workflow/store'

interface Facility {
  id: number
  name: string
  keeper: number | null
}

const hospitals = { 澜川市第一医院: 'staff39', 湖滨会展中心方舱: 'staff40' }
/**
 * Maps a place to the account name of its keeper; an empty name means that it has none and is
 * offered with a null `fzyid`.
 */
const points = { 湖畔酒店隔离点: 'police', 书香宾馆隔离点: 'staff29', 梅岭党校隔离点: 'staff32', 站前宾馆隔离点: '' }

/** Where people under control are taken, and with what. */
export default (server: Server) => {
  // `call` is the last part of the path under which the options are fetched.
  function places(resource: string, call: string, keepers: Record<string, string>) {
    const rows = Object.entries(keepers).map(([name, keeper]) => ({ name, keeper: keeper ? userOf(keeper) : null }))
    const table = server.table<Facility>(resource, { see: 'city', rows })
    server.get(`${resource}/${call}`, ({ user }): FacilityGroup[] => {
      const options = table.select({}, user).map(({ id, name, keeper }) => {
        // The row keeps the appointed keeper, while the option names whoever holds his place now.
        return { label: name, value: id, fzyid: holderNow(server, keeper)?.userId ?? null }
      })
      return [{ options }]
    })
  }
  places('epidemiccontrol/dxhospitalfacilities2', 'getHospitalSelectStruct', hospitals)
  places('epidemiccontrol/dxquarantinekfacilities2', 'getQuarantinekSelectStruct', points)

  // Whoever is on the way to somebody who leaves is received by the one who follows.
  server.accounts.whenClosed(
    () => mains(server).rows.filter(({ wfCode, ywState }) => wfCode.startsWith('epidemic_') && ywState === '办理中'),
    (main, { userId }) => {
      const form: PeopleForm = readForm(main.formData)
      // `userId` is text in the form and a number in the account, hence the conversion.
      const left = Object.values(form.pointObj ?? {}).filter((to) => Number(to.userId) === userId)
      const next = String(holderNow(server, userId)?.userId ?? '')
      // Changes the objects inside `form`, so the text written below contains it. `value` repeats
      // name, id and user and has to agree with them: for point 3 and user 30 it becomes
      // 梅岭党校隔离点|3|30.
      for (const to of left) Object.assign(to, { userId: next, value: [to.name, to.id, next].join('|') })
      // Forms that don't name the leaver keep their text untouched.
      if (left.length) main.formData = JSON.stringify(form)
    },
  )

  const cars = server.table('epidemiccontrol/dxcarregister2', {
    see: 'city',
    rows: ['蒙G·A1206', '蒙G·A3318', '蒙G·B7052'].map((carNumber) => ({ carNumber })),
  })
  server.get('epidemiccontrol/dxcarregister2/getDxCarRegisterAll', ({ user }) => cars.select({}, user))
  server.table<TransportDriver>('epidemiccontrol/dxtransportdriver', {
    see: 'city',
    rows: [
      { driverName: '孟庆海', driverTel: '13900000701', deptId: deptOf('湖滨区') },
      { driverName: '乌力吉', driverTel: '13900000702', deptId: deptOf('湖滨区') },
      { driverName: '侯立军', driverTel: '', deptId: deptOf('东岭区') },
    ],
  })
}
