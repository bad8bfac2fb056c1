/*
 * Builds the sample activities, types, enrolments and notes that the tables start with. Dates are
 * counted from the current day, so that some activities are always ahead, some running and some
 * over. Activities get their ids from their place in the list, and enrolments, notes and tests
 * refer to them by these numbers. Add new samples at the end, or the references shift.
 */
import type { Enrolment } from '../../../src/api/civora/dxdoingstyenroll'
import type { Activity } from '../../../src/api/civora/dxdoingstymain'
import type { ActivityNote } from '../../../src/api/civora/dxdoingstynotes'
import type { ActivityType } from '../../../src/api/civora/dxdoingstytype'
import type { Place } from '../../../src/utils/distance'
import { deptOf } from '../../city/departments'
import { people, userOf } from '../../city/people'
import { positionOf } from '../../city/plan'
import { daysFrom } from '../../core/time'

/** With the community whose it is, and the point where people meet. */
export interface PlacedActivity extends Activity, Place {
  /**
   * Filters and the enrolment menu compare it with the user's own area.
   */
  deptId: number
}

/**
 * The keys are the kinds 1 to 4 of the samples below; the names that follow are in the same order,
 * so kind 2 is names[1].
 */
export const classes = { 1: '文体娱乐', 2: '志愿服务', 3: '健康讲座', 4: '党员活动' }
const names = ['邻里文化', '志愿行动', '健康课堂', '党员先锋']
/** The last one is for those at work. */
export const types: Partial<ActivityType>[] = names.map((typeMc, index) => ({
  typeMc,
  roleIds: index === 3 ? '1,2' : '',
}))

const picture = (name: string) => `/admin/sys-file/sample/${name}.jpg`

/** Days from now: the activity, then its enrolment. */
type Sample = [
  name: string,
  kind: 1 | 2 | 3 | 4,
  picture: string,
  dept: string,
  place: string,
  from: number,
  to: number,
  enrolFrom: number,
  enrolTo: number,
  places: number,
  status?: number,
]
/**
 * The second row, for example, began yesterday at 08:30 and ends in two days at 20:00; enrolment
 * opened ten days ago and closes tomorrow at 18:00, for 80 people. Where the last number is left
 * out, the status is 10.
 */
const samples: Sample[] = [
  ['柳荫湖畔环湖健步走', 1, 'morning', '柳荫街道', '柳荫湖公园南门', 6, 6, -3, 5, 60],
  ['杨柳社区邻里节', 1, 'evening', '杨柳社区', '杨柳社区文化广场', -1, 2, -10, 1, 80],
  ['小区环境清洁日', 2, 'volunteers', '杨柳社区', '杨柳社区3号楼前', -2, 1, -9, 0, 20],
  ['居民健康知识讲座', 3, 'health', '湖滨区', '湖滨区文化馆二楼', 14, 14, 4, 12, 100],
  ['河道垃圾清理志愿行动', 2, 'river', '柳荫街道', '柳荫河步道', -20, -20, -30, -22, 30, 20],
  ['社区书屋整理', 2, 'school', '杨柳社区', '杨柳社区党群服务中心', -40, -39, -50, -41, 12, 15],
  ['党员义务巡逻', 4, 'grid', '柳荫街道', '柳荫街道办事处', -3, 20, -15, 10, 40],
  ['手工剪纸课', 1, 'school', '杨柳社区', '杨柳社区文化活动室', 3, 3, -5, 2, 2],
]

export const activities = samples.map(
  ([doingsMc, kind, cover, dept, address, from, to, enrolFrom, enrolTo, enrollNum, doingsStatus = 10], index) => {
    // The area named in a sample has to be on the city plan: without a position, taking it apart
    // here would throw while the module loads.
    const { lon: longitude, lat: latitude } = positionOf(dept)!
    return {
      id: index + 1,
      doingsMc,
      doingsTypeId: kind,
      doingsTypeMc: names[kind - 1]!,
      doingsClass: String(kind),
      contrastName: kind === 2 ? '志愿服务积分规则' : '社区活动通用规则',
      evaluateTypeName: '社区评价',
      picture: picture(cover),
      deptId: deptOf(dept),
      longitude,
      latitude,
      address,
      doingsKssj: daysFrom(from, '08:30'),
      doingsJssj: daysFrom(to, '20:00'),
      enrollKssj: daysFrom(enrolFrom, '08:00'),
      enrollJssj: daysFrom(enrolTo, '18:00'),
      enrollNum,
      doingsStatus,
      spStatus: 1,
      sfSign: index === 5 ? 0 : 1,
      sfNotes: 1,
      sfGrade: kind === 2 ? 1 : 0,
      doingsContent: `欢迎参加${doingsMc}。请穿着方便活动的衣服，按时到场，听从现场工作人员安排。`,
      timeJson: JSON.stringify([
        { kssj: '08:30', explain: '签到集合' },
        { kssj: '09:00', explain: '活动开始' },
        { kssj: '11:30', explain: '总结合影' },
      ]),
    } satisfies PlacedActivity
  },
)

/**
 * The names are those of accounts, turned into user ids here, because enrolments are matched by
 * createUserId.
 */
const enrol = (doingsId: number, ...names: string[]): Partial<Enrolment>[] =>
  names.map((name) => ({ doingsId, spStatus: '0', createUserId: userOf(name) }))
/**
 * Activity 5 has 11 of its 30 places taken, two by name and nine from the slice. Activity 8 is
 * full with two. The resident is left out of 1 and 2, since the tests enrol in the first and
 * expect a refusal at signing in to the second.
 */
export const enrolments = [
  ...enrol(1, 'neighbour', 'newcomer'),
  ...enrol(3, 'resident', 'neighbour', 'worker'),
  ...enrol(5, 'resident', 'neighbour', ...people.slice(10, 19).map(({ username }) => username)),
  ...enrol(6, 'resident'),
  ...enrol(7, 'worker', 'director'),
  ...enrol(8, 'neighbour', 'newcomer'),
]

/**
 * Written at 15:05 on the day activity 5 took place, by somebody enrolled in it. The pictures are
 * one text, joined by commas.
 */
export const notes: Partial<ActivityNote>[] = [
  {
    doingsId: 5,
    notesTitle: '半天清理了三百米河道',
    notesContent: '大家一起捡拾塑料瓶和枯枝，装满了二十多个袋子，河边干净多了。',
    thumbnail: picture('river'),
    pictureGather: [picture('litter'), picture('volunteers')].join(),
    mrImg: '',
    createUserId: userOf('resident'),
    createTime: daysFrom(-20, '15:05:00'),
  },
]
