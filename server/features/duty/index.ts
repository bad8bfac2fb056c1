import type { HolidayDutyRoster } from '../../../src/api/cityservice/holidayduty'
import type { EmergencyDutyInfo } from '../../../src/api/cityservice/holidayemergencies'
import type { HolidayType } from '../../../src/api/cityservice/holidaytype'
import { department, deptOf } from '../../city/departments'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom, later } from '../../core/time'

const leaders = ['卓建军', '祝海燕', '甄国栋', '翟秀芳', '俞文涛', '尹丽华']
const officers = ['小付', '小葛', '小龚', '小郝', '小纪', '小蒋', '小赖', '小黎']
const one = (names: string[], place: number) => names[place % names.length]!
const mobile = (place: number) => `1390000${String(4600 + place)}`
const landline = (place: number) => `0475-88${String(12000 + place * 7)}`

/** Who has sent in a roster: the city's offices, its districts and some streets and communities. */
const places = ['澜川市公安局', '澜川市城市管理局', '湖滨区', '东岭区', '柳荫街道', '望湖街道', '杨柳社区', '荷塘社区']

/** Of one day, counted from the first of the holiday. */
const roster = (
  name: string,
  place: number,
  { id, holidayDuty, startTime }: HolidayType,
  day: number,
): HolidayDutyRoster => ({
  id: id * 1000 + place * 10 + day,
  holidayId: id,
  deptId: deptOf(name),
  holidayDuty,
  holidayDate: later(startTime, day * 24),
  deptName: name,
  sjLeaderName: place < 4 ? one(leaders, place + id) : '',
  sjLeaderPhone: landline(place),
  sjLeaderTel: mobile(place),
  leaderName: one(leaders, place + id + 2),
  leaderPhone: landline(place + 20),
  leaderTel: mobile(place + 20),
  dutyMorningName: one(officers, place + day),
  dutyMorningTel: mobile(place + day + 40),
  dutyAfternoonName: one(officers, place + day + 1),
  dutyAfternoonTel: mobile(place + day + 41),
  dutyNightName: one(officers, place + day + 2),
  dutyNightTel: mobile(place + day + 42),
  dutyName: one(officers, place + 3),
  dutyPhone: landline(place + 40),
  dutyTel: mobile(place + 43),
  dutyFax: place % 2 ? landline(place + 60) : '',
})

function contacts(name: string, place: number) {
  const people = ['One', 'Two', 'Three'].flatMap((rank, index) =>
    ['duty', 'burst'].flatMap((kind) => {
      const number = place * 6 + index * 2 + (kind === 'duty' ? 0 : 1)
      return [
        [`${kind}${rank}Duties`, ['主任', '副主任', '值班员'][index]],
        [`${kind}${rank}Name`, index === 2 && kind === 'burst' ? '' : one(leaders, number)],
        [`${kind}${rank}Tel`, landline(number + 100)],
        [`${kind}${rank}Phone`, index === 2 && kind === 'burst' ? '' : mobile(number + 100)],
      ]
    }),
  )
  const notes = place % 2 ? '' : '夜间请先拨打值班电话。'
  return { ...Object.fromEntries(people), deptId: deptOf(name), deptName: name, notes } as EmergencyDutyInfo
}

/** Who is on duty on holidays, and who answers in an emergency. */
export default (server: Server) => {
  const { menu, staff } = server
  menu('日常工作', [['值班查询', 'duty', 'blue', 'views/cityservice/beonduty/index', 'signedIn']], { staff: true })

  const closed = { add: 'nobody', change: 'nobody' } as const
  const day = (days: number) => daysFrom(days, '00:00:00')
  const holidays = server.table<HolidayType>('cityservice/holidaytype', {
    ...closed,
    rows: [
      {
        id: 1,
        holidayDuty: '元旦值班',
        holidayDescribe: '放假三天，各单位安排双人值守',
        startTime: day(-1),
        endTime: day(1),
      },
      {
        id: 2,
        holidayDuty: '春节值班',
        holidayDescribe: '放假七天，领导在岗带班',
        startTime: day(35),
        endTime: day(41),
      },
    ],
  })
  const rosters = server.table<HolidayDutyRoster>('cityservice/holidayduty', {
    ...closed,
    rows: holidays.rows.flatMap((holiday) =>
      places
        .slice(0, holiday.id === 1 ? undefined : 4)
        .flatMap((name, place) =>
          Array.from({ length: holiday.id === 1 ? 3 : 7 }, (_, day) => roster(name, place, holiday, day)),
        ),
    ),
  })
  staff.get('cityservice/holidayduty/getdept/:holiday', ({ params }) => [
    ...new Set(
      rosters.rows.filter(({ holidayId }) => String(holidayId) === params.holiday).map(({ deptId }) => deptId),
    ),
  ])
  /** Who is on duty today stands first, those whose turn is over last. */
  staff.get('cityservice/holidayduty/list/:dept', ({ params, query }) => {
    const found = rosters.rows
      .filter(({ deptId, holidayId }) => String(deptId) === params.dept && String(holidayId) === query.holidayId)
      .toSorted((one, other) => one.holidayDate.localeCompare(other.holidayDate))
    const isOver = ({ holidayDate }: HolidayDutyRoster) => holidayDate < day(0)
    return [...found.filter((one) => !isOver(one)), ...found.filter(isOver)]
  })

  const emergencies = server.table<EmergencyDutyInfo>('cityservice/holidayemergencies', {
    ...closed,
    rows: places.slice(2).map(contacts),
  })
  staff.get('cityservice/holidayemergencies/getDept', () => emergencies.rows.map(({ deptId }) => deptId))
  staff.get('cityservice/holidayemergencies/getDeptIdInfo/:dept', ({ params }) => {
    const found = emergencies.rows.find(({ deptId }) => String(deptId) === params.dept)
    if (!found) throw refuse(`${department(params.dept)?.name ?? '该部门'}没有上报值班信息`)
    return found
  })
}
