/*
 * Supplies the teams, organisations and activities that the feature starts with. The short rows in
 * `samples` are turned into full activities once, when the module loads: times are counted from
 * the current day, and the contact and department are taken from the publisher's entry among the
 * people.
 */
import type { SocialWorkActivity } from '../../../src/api/cityservice/socialworkhdmanage'
import { department } from '../../city/departments'
import { people } from '../../city/people'
import { daysFrom } from '../../core/time'

/** Whoever has published it is asked about it, and hears what becomes of it. */
export type PublishedActivity = SocialWorkActivity & { createUserId: number }

/** With the accounts that speak for them. */
export const teams = [
  { id: 1, ranksName: '柳荫街道邻里互助队', members: ['worker', 'director', 'staff21'] },
  { id: 2, ranksName: '湖滨区护河志愿队', members: ['worker', 'official'] },
]
export const organisations = [
  { id: 1, dangorgaName: '杨柳社区党支部', members: ['director'] },
  { id: 2, dangorgaName: '湖滨区机关第一党支部', members: ['official'] },
]

/**
 * `from` is the first day counted from today and `days` is added to it for the last one: -3 and 20
 * give a start three days ago and an end 17 days ahead.
 */
type Sample = [
  name: string,
  cover: string,
  from: number,
  days: number,
  where: string,
  publisher: string,
  kind: string,
  what: string,
]
/**
 * The order counts, since the id is the position plus one. Claims and records refer to activities
 * 2, 3 and 5 by number, so a new row belongs at the end.
 */
const samples: Sample[] = [
  [
    '澜河两岸清洁行动',
    'river',
    5,
    1,
    '滨河北路，和平路桥头集合',
    'official',
    '环境保护',
    '沿澜河北岸清理塑料和枯枝，约三公里。现场提供手套、夹子和垃圾袋，请穿防滑鞋。',
  ],
  [
    '放学路上护学岗',
    'school',
    -3,
    20,
    '柳荫街小学门口',
    'staff26',
    '便民服务',
    '工作日16:10至17:00在校门口两侧路口引导学生过街，每岗两人。',
  ],
  [
    '旧衣物换绿植',
    'volunteers',
    -1,
    6,
    '杨柳社区党群服务中心',
    'staff26',
    '社区活动',
    '洗净的旧衣物五件换一盆绿植，衣物消毒后送往山区。需要登记、分拣和搬运人员。',
  ],
  [
    '冬季供暖入户测温',
    'heating',
    2,
    10,
    '望湖街道各小区',
    'staff27',
    '便民服务',
    '为独居老人家庭测量室温并登记，低于标准的由供热公司当天上门处理。',
  ],
  [
    '独居老人体检陪同',
    'health',
    -14,
    3,
    '市人民医院体检中心',
    'staff40',
    '为老服务',
    '陪同独居老人体检，协助取号和送回家。',
  ],
  [
    '法律知识进社区',
    'law',
    -40,
    1,
    '荷塘社区小广场',
    'staff22',
    '宣传教育',
    '律师现场解答继承、赡养和物业方面的问题。',
  ],
]

export const activities = samples.map(
  ([hdName, cover, from, days, address, publisher, hdTypeName, hdContent], index): PublishedActivity => {
    // The publisher has to be a username found in `people`; a misspelt one makes this line throw
    // while the module loads.
    const { userId, nickname, phone, deptId } = people.find(({ username }) => username === publisher)!
    return {
      id: index + 1,
      createUserId: userId,
      hdName,
      hdCover: `/admin/sys-file/velmora/${cover}.jpg`,
      hdKsTime: daysFrom(from, '09:00:00'),
      hdJsTime: daysFrom(from + days, '17:00:00'),
      address,
      fbDeptName: department(deptId)!.name,
      hdTypeName,
      hdContactsName: nickname!,
      hdContactsTel: phone!,
      hdContent,
      rlsl: 0,
      wdrl: 0,
    }
  },
)
