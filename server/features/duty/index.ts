/*
 * Makes the duty rosters for holidays and the contacts for emergencies from one list of teams,
 * answers questions about them, and keeps them current as accounts change. Holidays come first,
 * because the rosters are computed from their rows. Phones are taken from known people or else
 * derived from a name's place in `lines`. When an account is closed, the duties still ahead and
 * the emergency contacts go to a successor, who is told.
 */
import type { HolidayDutyRoster } from '../../../src/api/cityservice/holidayduty'
import type { EmergencyDutyInfo } from '../../../src/api/cityservice/holidayemergencies'
import type { HolidayType } from '../../../src/api/cityservice/holidaytype'
import { department, deptOf } from '../../city/departments'
import { people } from '../../city/people'
import { renew, renewNumbers } from '../../core/holders'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import type { Fields } from '../../core/table'
import { daysFrom, later } from '../../core/time'
import { tell } from '../messages/tell'
import { holderNow } from '../workflow/handlers'

/** Who has sent in a roster, and whom it names: the head, the deputy and three officers. */
const teams = `
澜川市公安局 武建国 龚志刚 付晓东 葛明 简宏伟
澜川市城市管理局 程立民 郝卫东 纪海燕 蒋涛 赖志国
湖滨区 于海波 甄国栋 黎芳 龙文军 毛建华
东岭区 曾国兴 翟秀芳 聂小军 庞丽 齐志明
柳荫街道 韩冰 贾文博 尚晓梅 史国庆 万长春
望湖街道 康佳怡 俞文涛 温建平 向红 邢志远
杨柳社区 刘淑芬 尹丽华 严小东 易春梅 章国强
荷塘社区 邓志强 钟玉兰 祝海峰 左建新 柏文静`
  .trim()
  .split('\n')
  .map((line) => line.split(' ') as [place: string, head: string, deputy: string, ...officers: string[]])
const cityLeaders = ['卓建军', '祝海燕']
/** People and offices have phones. */
const lines = [...cityLeaders, ...teams.flat()]

/**
 * Someone without an entry among the people gets a number by position: the first in `lines` has
 * 13900004600, the next 13900004601. Inserting a name shifts the numbers of those after it.
 */
const mobile = (name: string) =>
  people.find(({ nickname }) => nickname === name)?.phone ?? `1390000${4600 + lines.indexOf(name)}`
/**
 * Works for people and offices alike, in steps of 7: the name at index 3 gets 12000 + 21, so
 * 0475-8812021.
 */
const landline = (name: string) => `0475-88${12000 + lines.indexOf(name) * 7}`

/** Of one day, counted from the first of the holiday. */
function roster(place: number, { id, holidayDuty, startTime }: HolidayType, day: number): HolidayDutyRoster {
  const [deptName, head, deputy, ...officers] = teams[place]!
  // The first four teams also have a leader from the city, the two taking turns by day. For the
  // others the name is empty, and so are both phone fields derived from it.
  const cityLeader = place < 4 ? cityLeaders[day % 2]! : ''
  // The head takes the first day, the deputy the second, and so on in turn.
  const leader = day % 2 ? deputy : head
  // The three officers move on by one shift a day: on day 0 they stand in the order 0, 1, 2, on
  // day 1 in the order 1, 2, 0. So nobody has two shifts on one day.
  const [morning, afternoon, night] = [0, 1, 2].map((shift) => officers[(day + shift) % 3]!) as [string, string, string]
  const author = officers[0]!
  // The id combines holiday, team and day: holiday 2, team 3, day 6 gives 2036. It stays unique
  // only while there are at most ten teams and ten days.
  return {
    id: id * 1000 + place * 10 + day,
    holidayId: id,
    deptId: deptOf(deptName),
    holidayDuty,
    holidayDate: later(startTime, day * 24),
    deptName,
    sjLeaderName: cityLeader,
    sjLeaderPhone: cityLeader && landline(cityLeader),
    sjLeaderTel: cityLeader && mobile(cityLeader),
    leaderName: leader,
    leaderPhone: landline(leader),
    leaderTel: mobile(leader),
    dutyMorningName: morning,
    dutyMorningTel: mobile(morning),
    dutyAfternoonName: afternoon,
    dutyAfternoonTel: mobile(afternoon),
    dutyNightName: night,
    dutyNightTel: mobile(night),
    dutyName: author,
    dutyPhone: landline(author),
    dutyTel: mobile(author),
    dutyFax: place % 2 ? '' : landline(deptName).replace('-88', '-89'),
  }
}

/** The same people answer on ordinary days and in an emergency, when the duty room has a phone of its own. */
function contacts([deptName, head, deputy, officer]: (typeof teams)[number], place: number) {
  // Matches exactly two characters before 区, as in 湖滨区. A community such as 杨柳社区 is one character
  // longer and gets the other titles.
  const posts = /^..区$/.test(deptName) ? ['区长', '副区长'] : ['主任', '副主任']
  // Makes four fields with a common beginning, such as `dutyOneName` and `dutyOneTel`. Without a
  // name, the landline is that of the office and the mobile stays empty.
  const contact = (field: string, post: string, name: string) => ({
    [`${field}Duties`]: post,
    [`${field}Name`]: name,
    [`${field}Tel`]: landline(name || deptName),
    [`${field}Phone`]: name && mobile(name),
  })
  // Two kinds with three posts each are merged into one flat object. Only the third emergency post
  // has no name, so its number is the office's.
  return {
    ...Object.assign(
      {},
      ...['duty', 'burst'].flatMap((kind) => [
        contact(`${kind}One`, posts[0]!, head),
        contact(`${kind}Two`, posts[1]!, deputy),
        contact(`${kind}Three`, '值班员', kind === 'duty' ? officer! : ''),
      ]),
    ),
    deptId: deptOf(deptName),
    deptName,
    notes: place % 2 ? '' : '夜间请先拨打值班电话。',
  } as EmergencyDutyInfo
}

/** Who is on duty on holidays, and who answers in an emergency. */
export default (server: Server) => {
  const { menu, city } = server
  menu('日常工作', [['值班查询', 'duty', 'blue', 'views/cityservice/beonduty/index', 'signedIn']], { city: true })

  const day = (days: number) => daysFrom(days, '00:00:00')
  // The first holiday began yesterday and ends tomorrow, so somebody is on duty whenever the
  // server starts.
  const holidays = server.table<HolidayType>('cityservice/holidaytype', {
    see: 'city',
    rows: [
      {
        id: 1,
        holidayDuty: '元旦值班',
        holidayDescribe: '放假三天，各单位分三班值守',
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
  // All teams have rosters for the three days of the first holiday, only the first four for the
  // seven days of the second. These lengths are not computed from the start and end above, so they
  // have to be changed together.
  const rosters = server.table<HolidayDutyRoster>('cityservice/holidayduty', {
    see: 'city',
    rows: holidays.rows.flatMap((holiday) =>
      teams
        .slice(0, holiday.id === 1 ? undefined : 4)
        .flatMap((_, place) =>
          Array.from({ length: holiday.id === 1 ? 3 : 7 }, (_, day) => roster(place, holiday, day)),
        ),
    ),
  })
  // A department has a roster for each day, hence the set, which names it once. Ids are compared
  // as text, as they come from the path.
  city.get('cityservice/holidayduty/getdept/:holiday', ({ params }) => [
    ...new Set(
      rosters.rows.filter(({ holidayId }) => String(holidayId) === params.holiday).map(({ deptId }) => deptId),
    ),
  ])
  /** Who is on duty today stands first, those whose turn is over last. */
  city.get('cityservice/holidayduty/list/:dept', ({ params, query }) => {
    // Dates are compared as text. For a holiday from yesterday to tomorrow the answer begins with
    // today, then tomorrow, and ends with yesterday.
    const found = rosters.rows
      .filter(({ deptId, holidayId }) => String(deptId) === params.dept && String(holidayId) === query.holidayId)
      .toSorted((one, other) => one.holidayDate.localeCompare(other.holidayDate))
    const isOver = ({ holidayDate }: HolidayDutyRoster) => holidayDate < day(0)
    return [...found.filter((one) => !isOver(one)), ...found.filter(isOver)]
  })

  // Leaves out the two offices of the city itself, so asking for their contacts below ends in a
  // refusal.
  const emergencies = server.table<EmergencyDutyInfo>('cityservice/holidayemergencies', {
    see: 'city',
    rows: teams.slice(2).map(contacts),
  })
  // Passes a function instead of a list, so that the rows can be read afresh whenever they are
  // needed.
  renewNumbers(server.accounts, () => [...rosters.rows, ...emergencies.rows])
  server.accounts.whenClosed(
    ({ phone }) => {
      // Rosters of past days keep the name of whoever was on duty. Emergency contacts have no date
      // and are always included.
      const ahead = [...rosters.rows.filter(({ holidayDate }) => holidayDate >= day(0)), ...emergencies.rows]
      // Somebody is recognised by the phone number in any field of a row. Without a phone nothing
      // matches, so empty fields are never taken for theirs.
      const left = ahead.filter((row) => phone && Object.values(row).includes(phone))
      // All rows form one item, so the successor takes them over together and gets a single
      // message.
      return left.length ? [left] : []
    },
    (left, { userId, nickname, phone }) => {
      const next = holderNow(server, userId)!
      for (const row of left as object[] as Fields[]) {
        // Name and phone are exchanged one after the other, so that a row doesn't show the new
        // name beside the old number.
        renew(row, nickname, next.nickname)
        renew(row, phone, next.phone)
      }
      tell(server, next.userId, '值班', `${nickname}已注销账号，由您接替值班`, 'views/cityservice/beonduty/index')
    },
  )
  city.get('cityservice/holidayemergencies/getDept', () => emergencies.rows.map(({ deptId }) => deptId))
  city.get('cityservice/holidayemergencies/getDeptIdInfo/:dept', ({ params }) => {
    const found = emergencies.rows.find(({ deptId }) => String(deptId) === params.dept)
    if (!found) throw refuse(`${department(params.dept)?.name ?? '该部门'}没有上报值班信息`)
    return found
  })
}
