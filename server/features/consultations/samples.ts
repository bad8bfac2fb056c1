/*
 * Builds example consultations and the replies to them from the city's sample people. The helper
 * question fills in what the entries have in common, while said is a short script that is turned
 * into stored replies. People are named by username there, and the ids and times of replies follow
 * from their place in the script.
 */
import type { LegalConsultation } from '../../../src/api/cityservice/legalserviceconsule'
import { people } from '../../city/people'
import { daysFrom } from '../../core/time'
import type { StoredReply } from './threads'

/**
 * A username nobody has makes the destructuring throw while the module loads, so a typing error
 * shows at once.
 */
function person(name: string) {
  const { userId, nickname = '', phone = '' } = people.find(({ username }) => username === name)!
  return { userId, nickname, phone }
}

/**
 * The fields in more are spread last and win over the defaults, which is how question 3 becomes
 * private and finished. A higher id lies further back: id 1 gets day -2, id 3 day -4.
 */
function question(id: number, asker: string, consuleContent: string, more: Partial<LegalConsultation>) {
  const { userId, nickname, phone } = person(asker)
  return {
    id,
    consuleContent,
    consultantName: nickname,
    consultantTel: phone,
    attachments: '[]',
    isPublic: 1,
    isFinish: 0,
    createUserId: userId,
    createTime: daysFrom(-id - 1, '19:40:00'),
    ...more,
  }
}

export const questions = [
  question(1, 'resident', '婚后父母出资买的房子，离婚时应该怎样分割？房产证上只写了我一个人的名字。', {
    businessExpertise: '0101',
  }),
  question(2, 'neighbour', '房东说房子要卖，让我三天内搬走，合同还有半年才到期，押金也不肯退，该怎么办？', {
    businessExpertise: '0103',
  }),
  question(3, 'resident', '在工地干活摔伤了手，包工头只付了医药费，没有签劳动合同，还能申请工伤赔偿吗？', {
    businessExpertise: '0102',
    isPublic: 0,
    isFinish: 1,
    lawyerId: person('lawyer').userId,
    lawyerName: '何静',
  }),
]

/** Question, lawyer, who says it, and what. */
const said: [number, string, string, string][] = [
  [2, 'lawyer', 'lawyer', '租赁合同不因房屋出售而终止，您可以住到合同期满。建议先书面回复房东，并保留聊天记录。'],
  [2, 'lawyer', 'neighbour', '他威胁要换锁，我可以报警吗？'],
  [2, 'lawyer', 'lawyer', '可以。租期没有届满，房东无权换锁，请拍照留证并拨打110。'],
  [2, 'lawyer5', 'lawyer5', '押金可以在退租时要求返还，如房东违约，您还可以主张违约金。'],
  [
    3,
    'lawyer',
    'lawyer',
    '没有合同也可以认定劳动关系，请准备工资转账、工友证言和就诊记录，并在受伤之日起一年内申请工伤认定。',
  ],
]

/**
 * The place in said gives both id and minute, so its third line gets id 3 and 10:12; lines of a
 * thread must stand there from the oldest on. The result is reversed, ids 5 down to 1, whereas
 * threadsOf expects the oldest first.
 */
export const replies = said
  .map(([consuleId, lawyer, speaker, replyContent], order): StoredReply => {
    const { userId, nickname } = person(speaker)
    return {
      id: order + 1,
      consuleId,
      lawyerUserId: person(lawyer).userId,
      replyContent,
      replyCreateUserId: userId,
      replyCreateUserName: nickname,
      replyCreateTime: daysFrom(-1, `10:${10 + order}:00`),
      photo: '',
      read: true,
    }
  })
  .toReversed()
