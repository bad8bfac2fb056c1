/*
 * Supplies the legal aid data to start from: the offices that give aid, the text of two blank
 * forms, line by line, and a set of applications. The applications are built on each call, because
 * their dates count back from the current day and they carry the files passed in as proof. Each
 * one is layered from a common draft, the applicant's own details and the values particular to the
 * case, where a later layer replaces an earlier one.
 */
import type { LegalAidApplication, LegalAidPoint } from '../../../src/api/cityservice/legalserviceassistance'
import { people } from '../../city/people'
import type { SysFile } from '../../core/files'
import { daysFrom } from '../../core/time'

/**
 * The approved samples below copy the second entry by its index and name it by orgaId 2, so the
 * order and the ids must stay in step.
 */
export const points: LegalAidPoint[] = [
  { id: 1, name: '澜川市法律援助中心', phone: '0475-5550101', address: '人民路12号' },
  { id: 2, name: '柳荫街道法律援助工作站', phone: '0475-5550102', address: '柳荫街3号' },
  { id: 3, name: '石桥镇法律援助工作站', phone: '0475-5550103', address: '石桥镇政府一楼' },
]

/** What applicants print and fill in by hand. */
export const forms = {
  'yuanzhushenqing.docx': [
    '法律援助申请表',
    '申请人姓名：____________',
    '性别：______　民族：______',
    '身份证号：__________________',
    '联系电话：__________________',
    '住址：______________________',
    '申请事项：__________________',
    '案情及申请理由：',
    '________________________',
    '________________________',
    '________________________',
    '本人承诺以上所填内容真实。',
    '申请人（签名）：____________',
    '______年____月____日',
  ],
  'jingjizhuangkuang.docx': [
    '经济状况证明表',
    '申请人姓名：____________',
    '身份证号：__________________',
    '家庭人口：______人',
    '家庭人均月收入：________元',
    '主要收入来源：______________',
    '家庭成员及收入：',
    '________________________',
    '________________________',
    '乡镇（街道）意见：',
    '________________________',
    '________________________',
    '（加盖乡镇街级政府公章有效）',
    '______年____月____日',
  ],
}

/** The newest first. */
export function samples(proof: SysFile[]) {
  // Takes a username, an age in days and whatever differs from the draft. With days at 9 the
  // createTime falls nine days back at 09:12.
  const application = (by: string, days: number, more: Partial<LegalAidApplication>) => {
    // The username must exist in people; an unknown one makes this destructuring throw.
    const { nickname: name, idcard, phone: tel, userId: createUserId } = people.find(({ username }) => username === by)!
    // The order of the spreads decides: more comes last, so subsidyType 2 in a case replaces the 1
    // of the draft.
    return { ...draft, name, idcard, tel, createUserId, createTime: daysFrom(-days, '09:12:00'), ...more }
  }
  // Declared after the function that reads it, which works because application is first called in
  // the return below.
  const draft = {
    subsidyType: 1,
    isSpecificapplicant: '0',
    specificapplicantType: '',
    attachments: JSON.stringify(proof),
  }
  // Shared by the open and the closed approval; the closed one sets isAssign to 1 over the 0 given
  // here.
  const approved = {
    assistanceStatus: 1,
    isAssign: 0,
    auditContent: '材料齐全，符合援助条件。',
    orgaId: 2,
    orgaName: points[1]!.name,
    phone: points[1]!.phone,
    address: points[1]!.address,
  }
  const old = { isSpecificapplicant: '1', specificapplicantType: '残疾人、老年人无固定生活来源的' }
  const wages = { isSpecificapplicant: '1', specificapplicantType: '农民工请求支付劳动报酬或者请求工伤赔偿的' }
  // Nothing sorts this list. Newest first holds because the days are written in rising order, from
  // 1 to 40, so a new sample must go in at its place.
  return [
    application('neighbour', 1, { assistanceStatus: 0, subsidyType: 2, ...old }),
    application('resident', 2, { assistanceStatus: -1, ...wages }),
    application('resident', 3, {
      assistanceStatus: 3,
      ...old,
      auditContent: '经济状况证明没有加盖街道公章，请补盖后重新上传。',
    }),
    application('newcomer', 4, { assistanceStatus: 0, ...wages }),
    application('resident', 9, {
      ...approved,
      reserveDate: daysFrom(2, '14:30:00'),
      assistanceCode: 'FY20260018',
    }),
    application('newcomer', 15, {
      assistanceStatus: 2,
      auditContent: '所述合伙纠纷不在法律援助受理范围内。',
    }),
    application('resident', 40, {
      ...approved,
      isAssign: 1,
      subsidyType: 2,
      reserveDate: daysFrom(-30, '09:00:00'),
      assistanceCode: 'FY20260007',
    }),
  ]
}
