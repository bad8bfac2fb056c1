/*
 * Keeps the federation's list of lawyers, the legal questions of enterprises and the replies to
 * them. A reply borrows its visibility from the question that it belongs to, and adding one sends
 * a message to whoever asked. Questions without any reply can also get a standard answer, which is
 * created in the same table as those that clerks write.
 */
import type {
  EnterpriseAdviceReply,
  EnterpriseLegalAdvice,
  FederationLawyer,
} from '../../../src/api/cityservice/gsllegaladvice'
import { userOf } from '../../city/people'
import { handledByItself } from '../../core/byItself'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { tell } from '../messages/tell'
import { isClerk } from './office'

/**
 * Read by position below; the place in the list also goes into the made-up numbers.
 */
const lawyers: [name: string, sex: string, firm: string, title: string, ranges: string, expertise: string][] = [
  ['段文渊', '1', '澜川明理律师事务所', '二级律师', '合同审查、企业法律顾问', '买卖合同、建设工程合同纠纷'],
  ['贺兰芳', '2', '湖滨正衡律师事务所', '三级律师', '劳动用工、社会保险', '劳动争议仲裁与诉讼'],
  ['蒋守信', '1', '湖滨正衡律师事务所', '一级律师', '公司设立、股权与清算', '股东纠纷、企业重组'],
  ['陆思齐', '2', '澜川明理律师事务所', '四级律师', '商标、专利与著作权', '知识产权保护'],
]

/** Lawyers of the federation, and what enterprises ask it. */
export function advice(server: Server) {
  server.dict('lawyer_status', { 1: '执业', 2: '暂停执业', 3: '已退休' })

  // Contact data differ only by the index: the second lawyer, index 1, gets qq 80061101 and a
  // weichat ending in 2. The index has to stay a single digit, or the telephone number grows
  // beyond eleven digits.
  server.table<FederationLawyer>('cityservice/gsllawyermanage', {
    see: 'users',
    finds: {
      searchName: ['name', 'lawfirmName', 'jobtitle', 'rangesService', 'businessExpertise', 'phone', 'qq', 'weichat'],
    },
    rows: lawyers.map(([name, sex, lawfirmName, jobtitle, rangesService, businessExpertise], index) => ({
      name,
      sex,
      lawfirmName,
      jobtitle,
      rangesService,
      businessExpertise,
      photo: '',
      phone: `1390000610${index}`,
      qq: `80061${index}0${index}`,
      weichat: `lanchuan-law-${index + 1}`,
      practiceStatus: '1',
      practicingCertificateType: '专职律师',
      qualificationCertificate: `A201${index}153001${index}07`,
    })),
  })

  const questions = server.table<EnterpriseLegalAdvice>('cityservice/gsllegaladvice', {
    like: ['zxTitle'],
    // Askers see their own questions and clerks see them all; replies rely on this same rule.
    see: (row, user) => row.createUserId === user.userId || isClerk(user),
    add: 'users',
    adding({ qiyeName, zxrName, zxrTel, zxTitle, zxRemark }) {
      if (!qiyeName || !zxrName || !zxrTel || !zxTitle || !zxRemark) throw refuse('请把咨询信息填写完整')
    },
    rows: [
      {
        qiyeName: '荷塘人家餐饮有限公司',
        zxrName: '孙玉珍',
        zxrTel: '13800000004',
        zxTitle: '房东提前收回店面怎么办',
        zxRemark: '店面租期还有两年，房东要求下月搬走，只同意退押金。装修花了十几万元，能否要求赔偿？',
        createUserId: userOf('neighbour'),
        createTime: daysFrom(-12, '10:20:00'),
      },
    ],
  })

  const replies = server.table<EnterpriseAdviceReply>('cityservice/gsladvicereply', {
    // Whoever may see the question may see its replies. The lookup takes for granted that the
    // question exists, so a reply must not outlive it.
    see: ({ adviceId }, user) => questions.sees(questions.find(adviceId)!, user),
    add: 'city',
    adding(row, { user }) {
      // Asked for on behalf of the sender, and it also yields the title and the asker for the
      // message.
      const { zxTitle, createUserId } = questions.seen(row.adviceId, user)
      // The table lets a wider group add rows; this narrows it to clerks.
      if (!isClerk(user)) throw refuse('您没有权限回复该咨询')
      // Name and telephone come from the account and overwrite whatever was sent along.
      Object.assign(row, { createUserName: user.nickname, createUserTel: user.phone })
      const page = `views/cityservice/gsl/gsllegaladvice/see?id=${row.adviceId}` as const
      // Comes last, so that a refused reply tells nobody.
      tell(server, createUserId, '企业服务', `您咨询的“${zxTitle}”有了回复`, page)
    },
    rows: [
      {
        adviceId: 1,
        createTime: daysFrom(-11, '15:02:00'),
        createUserName: '段文渊',
        createUserTel: '13900006100',
        hfText:
          '租赁合同未到期，房东无权单方解除。您可以要求继续履行；如果同意搬离，可以要求赔偿装修的剩余价值和停业损失。请保留合同、装修票据和通知。',
      },
    ],
  })
  // A question waits as long as no reply carries its id; the sample question, having one, does
  // not.
  const waits = ({ id }: { id: number }) => !replies.having('adviceId', id).length
  handledByItself(server, questions, isClerk, waits, ({ id }, call) => {
    const hfText = '您好，您的问题要看过合同等材料才能答复。请在“律师列表”中选一位律师，直接致电咨询。'
    replies.create(call, { adviceId: id, hfText })
  })
}
