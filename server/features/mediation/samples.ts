/*
 * Builds the sample data of mediation: kinds of dispute, organisations, mediators, talk points,
 * paper evidence and four disputes. Small builder functions take names, phones and identity
 * numbers from the list of people, so that parties match real accounts of the server.
 * Organisations and mediators carry no id here; other rows refer to them by their place in the
 * list, counted from 1, so new ones belong at the end. Dates are counted from the current day,
 * which keeps past and coming appointments past and coming.
 */
import type {
  DisputeAgent,
  DisputeParty,
  MediationApplication,
  MediationOrganization,
  MediatorProfile,
  TalkPoint,
} from '../../../src/api/cityservice/legalservicedisputemediation'
import { department, deptOf, within } from '../../city/departments'
import { idNumber, people, userOf } from '../../city/people'
import { daysFrom } from '../../core/time'

/**
 * Rows refer to these keys as text: disputeType '3' is a labour dispute, and the expertise of a
 * mediator lists the same numbers.
 */
export const kindsOfDispute = {
  1: '婚姻家庭',
  2: '邻里纠纷',
  3: '劳动争议',
  4: '物业纠纷',
  5: '医疗纠纷',
  6: '山林土地',
  7: '消费维权',
}

/**
 * Department number and address both follow from the department's name. A name without a
 * department makes the read of its address throw while the module loads.
 */
const organization = (name: string, organizationType: string, dept: string, tel: string) => ({
  name,
  organizationType,
  deptId: deptOf(dept),
  tel,
  address: department(deptOf(dept))!.deptAddress,
})

/**
 * The order is what other rows rely on: mediationOrganizationId 1 in the disputes is the first
 * entry, and '2,6' on a mediator means the second and the sixth.
 */
export const organizations: Partial<MediationOrganization>[] = [
  organization('杨柳社区人民调解委员会', '2', '杨柳社区', '0475-5550201'),
  organization('柳荫街道人民调解委员会', '2', '柳荫街道', '0475-5550202'),
  organization('望湖街道人民调解委员会', '2', '望湖街道', '0475-5550203'),
  organization('梅岭街道人民调解委员会', '2', '梅岭街道', '0475-5550204'),
  organization('石桥镇人民调解委员会', '2', '石桥镇', ''),
  organization('湖滨区劳动争议调解中心', '1', '湖滨区', '0475-5550301'),
  organization('湖滨区物业纠纷人民调解委员会', '1', '湖滨区', '0475-5550302'),
  organization('东岭区医疗纠纷人民调解委员会', '1', '东岭区', '0475-5550303'),
]
/** Those who take the applications to the organisations of their own department. */
export const managers = ['director', 'staff25', 'staff27', 'staff32', 'staff35', 'official', 'staff31']

/**
 * The organisationId is a comma-separated list, since one mediator may serve several
 * organisations. Expertise is stored as JSON of texts: [1, 2, 4] becomes ["1","2","4"].
 */
const mediator = (
  username: string,
  jobType: number,
  organizationId: string,
  expertise: number[],
  rangeService: string,
): Partial<MediatorProfile> => {
  // An unknown username fails right here at loading, because undefined cannot be destructured.
  const { nickname: name, phone, sex } = people.find((person) => person.username === username)!
  const about = { name, phone, sex: sex === '女' ? '2' : '1', headImage: '' }
  const knows = { expertise: JSON.stringify(expertise.map(String)), rangeService }
  return { userId: userOf(username), jobType, organizationId, ...about, ...knows }
}

/**
 * The first entry is the mediator whom the sample appointment names as number 1. Organisations 3,
 * 4, 5 and 8 have a single mediator each; the tests count on that for 4 and 8, and on there being
 * eight in total.
 */
export const mediators = [
  mediator('mediator', 3, '1,2', [1, 2, 4], '柳荫街道各社区'),
  mediator('staff26', 2, '2,6', [3, 2], '柳荫街道'),
  mediator('staff22', 3, '1,7', [4, 2], '荷塘社区、杨柳社区'),
  mediator('staff40', 1, '6,7', [3, 4, 7], '湖滨区'),
  mediator('staff33', 3, '4', [1, 2], '梅岭社区'),
  mediator('staff29', 3, '3,7', [2, 7], ''),
  mediator('staff36', 3, '5', [6, 2], '石桥镇各村'),
  mediator('staff34', 1, '8', [5], '东岭区各医院'),
]

/**
 * Usernames in the same order as the mediators, found again through the userId.
 */
export const mediatorNames = mediators.map((one) => people.find(({ userId }) => userId === one.userId)!.username)

/** Where the residents of a street or community meet somebody who listens. */
export const talkPoints: Partial<TalkPoint & { userId: number }>[] = within(deptOf('澜川市'))
  .filter(({ deptLevel, deptShowTree }) => deptLevel === 5 && deptShowTree === 1)
  .map(({ deptId, name, deptAddress }, index) => {
    // The host is the first person of the department with a job title. Where there is none,
    // spreading undefined adds nothing and the talk point has no contact.
    const host = people.find((person) => person.deptId === deptId && person.jobtitle)
    const fzr = host && { userId: host.userId, fzrName: host.nickname, fzrTel: host.phone }
    // The remainder is 0 for the points at index 0, 3, 6 and so on, which get the activity room;
    // the others get the service centre.
    const detailAddress = `${deptAddress}${index % 3 ? '党群服务中心一楼' : '社区活动室'}`
    return { name: `${name}百姓说事点`, typeCode: 'bxssd', deptId, ...fzr, detailAddress }
  })

/**
 * Attachments are stored as JSON text of a list, here with one file. The url is derived from the
 * stored name, while originName is what the reader sees.
 */
const file = (name: string, originName: string) =>
  JSON.stringify([{ url: `/admin/sys-file/sample/${name}`, fileName: name, originName, fileSize: 48_000 }])

/** What the parties brought along on paper. */
export const papers = {
  'kaoqinbiao.docx': ['考勤表', '十月加班26小时，十一月加班31小时。'],
  'laodonghetong.docx': ['劳动合同', '杨柳物业服务公司聘用钱文海为物业经理。'],
  'weituoshu.docx': ['授权委托书', '杨柳物业服务公司委托钱文海参加本次调解。'],
}
/**
 * The key is the stored name and the title gives the visible one: kaoqinbiao.docx is shown as
 * 考勤表.docx.
 */
const paper = (name: keyof typeof papers) => file(name, `${papers[name][0]}.docx`)

/**
 * Name, phone and identity number are copied from the person, which are the values isSelf compares
 * to recognise an account as a party.
 */
const resident = (username: string, residenceDetails: string): Partial<DisputeParty> => {
  const { nickname: name, phone: tel, sex, idcard } = people.find((person) => person.username === username)!
  const about = { name, tel, sex: sex === '女' ? '2' : '1', nation: '01', personnelCategory: '1' }
  return { ...about, certificateCode: '1', certificateNumber: idcard, residenceDetails }
}
/**
 * This one object is used in all four disputes, as applicant in three and as respondent in the
 * second, so an edit here shows in each of them.
 */
const lin = resident('resident', '柳荫花园2号楼2-301')
const sun = resident('neighbour', '柳荫花园2号楼2-401')
/**
 * Typed by hand, not taken from the people. An agent keeps the identity number in idcard where a
 * party uses certificateNumber; isSelf accepts both. The phone equals that of the respondent in
 * the third dispute.
 */
const manager: Partial<DisputeAgent> = {
  name: '钱文海',
  tel: '13900000016',
  certificateCode: '1',
  idcard: idNumber('1985-04-12', 16, '男'),
  type: '委托代理人',
  delegatedAuthorityType: '一般代理',
  relationship: '物业经理',
  address: '杨柳社区物业服务中心',
  relationshipAttachments: paper('laodonghetong.docx'),
  authorizationAttachments: paper('weituoshu.docx'),
}

/**
 * A dispute filed daysAgo days ago happened two days earlier: with 5 it is dated seven days back.
 * The fields in more come last and so replace the defaults, such as state 0.
 */
const dispute = (username: string, daysAgo: number, more: Partial<MediationApplication>) => ({
  isOnline: 1,
  state: 0,
  disputeScale: '1',
  involvePeopleNumber: 2,
  occurTime: daysFrom(-daysAgo - 2, '20:15:00'),
  applicats: [],
  respondents: [],
  agents: [],
  mediationOrganizationId: 1,
  mediationOrganizationName: '杨柳社区人民调解委员会',
  mediationOrganizationDeptId: deptOf('杨柳社区'),
  createUserId: userOf(username),
  createTime: daysFrom(-daysAgo, '16:20:00'),
  ...more,
})
/**
 * Shared by the second and third disputes. The number must keep pointing at the first of the
 * mediators, whose name and phone are repeated here.
 */
const appointment = { mediatorId: 1, mediatorName: '吴国栋', mediatorTel: '13800000008' }

/** From the oldest to the newest. */
export const disputes: Partial<MediationApplication>[] = [
  dispute('resident', 40, {
    state: 3,
    disputeType: '3',
    disputeDescribe: '单位拖欠加班工资，多次沟通没有结果。',
    evidenceName: '考勤表',
    evidenceAttachments: paper('kaoqinbiao.docx'),
    applicats: [lin],
    respondents: [{ name: '澜川市好邻居超市', personnelCategory: '4' }],
    unqualified: '工资纠纷请先向湖滨区劳动争议调解中心申请。',
    other: '',
  }),
  dispute('neighbour', 21, {
    state: 5,
    lawyerFeedbackState: 5,
    disputeType: '2',
    disputeDescribe: '两家共用的过道里长期堆放垃圾，进出不便，也不卫生。',
    evidenceName: '过道照片',
    evidenceAttachments: file('litter.jpg', '过道.jpg'),
    applicats: [sun],
    respondents: [lin],
    ...appointment,
    reserveTime: daysFrom(-14, '09:30:00'),
    reserveLocation: '杨柳社区调解室',
    defuseMode: '2',
    solution: '双方商定垃圾当天清走，过道保持畅通。',
    evaluationOpinion: '调解及时，双方满意。',
  }),
  dispute('resident', 5, {
    state: 2,
    disputeType: '4',
    disputeDescribe: '单元门口路灯坏了一个月，物业一直没有修，老人夜里摔倒受伤。',
    evidenceName: '现场照片',
    evidenceAttachments: file('lamp.jpg', '路灯.jpg'),
    applicats: [lin],
    respondents: [{ name: '杨柳物业服务公司', tel: '13900000016', personnelCategory: '4' }],
    agents: [manager],
    ...appointment,
    reserveTime: daysFrom(1, '14:30:00'),
    reserveLocation: '杨柳社区调解室',
  }),
  dispute('resident', 1, {
    disputeType: '2',
    disputeDescribe: '楼上卫生间漏水泡坏了我家吊顶，双方对赔偿金额谈不拢。',
    evidenceName: '漏水照片',
    evidenceAttachments: file('leak.jpg', '漏水.jpg'),
    applicats: [lin],
    respondents: [sun],
  }),
]
