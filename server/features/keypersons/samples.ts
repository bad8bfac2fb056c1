/*
 * Builds the linked sample records of the key-person feature: people to look after, reports about
 * them, work done for them and log entries. The person records come first, and everything later
 * picks one by its position through a single helper that also derives the id. Staff accounts are
 * looked up by username while the module loads, so a username missing from the city's people stops
 * the load with an error.
 */
import type { ResponsibilityLevel, WorkReport } from '../../../src/api/citydata/dxwwworklog'
import type { KeyPerson } from '../../../src/api/citydata/dxwwkeypersonnel'
import { deptOf } from '../../city/departments'
import { idNumber, people } from '../../city/people'
import { daysFrom } from '../../core/time'
import type { Abnormal } from './abnormal'

/** What each of the five who look after a person owes. */
export const levels: (ResponsibilityLevel & { remarks: string })[] = [
  ['一级（区级领导）', '每季度听取一次情况汇报', '听取社区汇报，研究解决困难。'],
  ['二级（街道干部）', '每月走访一次', '上门了解思想动态和实际困难。'],
  ['三级（社区民警）', '每半月见面核查一次', '当面核查活动情况，做好提醒教育。'],
  ['四级（社区干部）', '每周电话联系一次', '电话了解近况，协调解决诉求。'],
  ['五级（网格员）', '每周上门走访一次', '上门走访，了解家庭和就业情况。'],
].map(([levelName, workDetail, remarks], index) => ({
  id: index + 1,
  levelName: levelName!,
  workDetail: workDetail!,
  workDetailId: index + 101,
  remarks: remarks!,
}))

/**
 * The order carries meaning: the position plus 1 becomes the level, so 'police' at index 2 gets
 * level 3, the id of the police row in levels.
 */
const hands = ['official', 'staff26', 'police', 'director', 'worker']
/**
 * One JSON text shared by all sample persons, so the same five accounts look after each of them.
 */
const baoIds = JSON.stringify(
  hands.map((username, index) => {
    const { userId, nickname } = people.find((one) => one.username === username)!
    return { id: userId, name: nickname, level: index + 1 }
  }),
)

type Sample = [name: string, birthday: string, sex: '男' | '女', kind: string, risk: number, remarks: string]
const samples: Sample[] = [
  ['魏长河', '1974-05-16', '男', '0', 1, '刑满释放人员，独居，近期无固定工作。'],
  ['贺兰英', '1962-09-02', '女', '1', 2, '因拆迁补偿问题多次信访。'],
  ['邵志远', '1988-12-11', '男', '0', 3, '社区矫正人员，已在物流公司就业。'],
  ['庄玉梅', '1969-03-27', '女', '1', 0, '欠薪诉求已解决，持续关注。'],
]

/**
 * Values vary by index so that the rows differ: index 1 gets the phone number 13900000702 and an
 * address in building 5, unit 2, room 302. People at even positions get a contact who shares the
 * first character of their name, the others an empty list. With satisfies the rows are checked
 * against KeyPerson but keep their exact type, so the helpers below may read fields without
 * testing for undefined.
 */
export const keyPersons = samples.map(([fullName, birthday, sex, peopleType, tgLevel, remarks], index) => ({
  photo: '',
  fullName,
  sex: sex === '男' ? '1' : '2',
  idcard: idNumber(birthday, 470 + index, sex),
  birthday,
  nation: '01',
  tel: `139000007${String(index + 1).padStart(2, '0')}`,
  maritalStatus: index % 2 ? '20' : '40',
  degreeEducation: index % 2 ? '70' : '60',
  peopleType,
  tgLevel,
  deptId: deptOf('杨柳社区'),
  nowAddress: `杨柳社区${index + 4}号楼${index + 1}单元${index + 2}02`,
  remarks,
  directContacts: JSON.stringify(index % 2 ? [] : [{ name: `${fullName[0]}建军`, phone: '13900000790' }]),
  baoIds,
})) satisfies Partial<KeyPerson>[]

// ---- What was reported of them: samples get their ids in this order

const worker = people.find(({ username }) => username === 'worker')!
/**
 * The director stands as reviewer on all sample reports, whatever their state.
 */
const psPerson = people.find(({ username }) => username === 'director')!.userId
/**
 * Gives a person together with the id that follows from the position: index 2 has id 3. Inserting
 * or reordering samples therefore moves the reports below to other people.
 */
const of = (index: number) => ({ ...keyPersons[index]!, id: index + 1 })

/**
 * The three states build on each other, with step counting 0, 1, 2. The reviewed one spreads the
 * handled one first and then overrides psState and step, so it keeps who dealt with the matter and
 * how.
 */
const waiting = { status: '待处理', psState: '待评审', step: 0 }
const handled = {
  status: '已处理',
  psState: '待评审',
  step: 1,
  dealName: '刘淑芬',
  clContent: '已安排社区民警上门，并协调就业岗位。',
}
const reviewed = { ...handled, psState: '已评审', step: 2, psName: '刘淑芬', psContent: '处置及时。', score: 1 }

/**
 * Negative days lie in the past. The state is spread last, so it may replace any of the common
 * fields.
 */
const abnormal = (index: number, days: number, statusText: string, state: Partial<Abnormal>): Partial<Abnormal> => ({
  peopleId: of(index).id,
  peopleName: of(index).fullName,
  statusText,
  createUserId: worker.userId,
  createUserName: worker.nickname,
  createTime: daysFrom(days),
  psPerson,
  ...state,
})
export const abnormalReports = [
  abnormal(0, -1, '近三天家中无人，电话关机。', waiting),
  abnormal(1, -6, '计划下周到市里反映诉求。', handled),
  abnormal(2, -20, '连续两天未参加集中学习。', reviewed),
]

/**
 * The duty comes from the last row of levels, that of the worker who signs the report: its
 * workDetailId is 4 + 101 = 105. The duty's own text goes into bbgzName, while workDetail tells
 * what was really done.
 */
const work = (index: number, state: Partial<WorkReport>): Partial<WorkReport> => {
  const { id, fullName, idcard, peopleType, nowAddress } = of(index)
  const { workDetailId, workDetail } = levels.at(-1)!
  return {
    zrPeopleId: worker.userId,
    zrPeopleName: worker.nickname,
    importId: id,
    name: fullName,
    idcard,
    peopleTypeId: peopleType,
    bbgzId: workDetailId,
    bbgzName: workDetail,
    workDetail: '上门走访，生活稳定，已介绍两个就业岗位。',
    detailAddress: nowAddress,
    photo: '',
    createUserId: worker.userId,
    psPerson,
    ...state,
  }
}
export const workReports = [
  work(0, { status: '待评审' }),
  work(2, { status: '已评审', suggestion: '走访及时，记录完整。', score: 2 }),
]

/**
 * Covers the same two persons as the work reports. Index 0 is dated 2 days back, index 2 is dated
 * 14 days back (-2 - 12).
 */
export const entries = [0, 2].map((index) => ({
  zdryId: of(index).id,
  rizhiLeixing: '工作报告',
  remark: '上门走访，生活稳定，已介绍两个就业岗位。',
  createTime: daysFrom(-2 - 6 * index),
}))
