import type {
  ConsultationReply,
  ConsultationThreads,
  LawyerRating,
  LegalConsultation,
} from '../../../src/api/cityservice/legalserviceconsule'
import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { deliver } from '../messages/deliver'
import { threadsOf, type StoredReply } from './threads'

const base = 'cityservice/legalserviceconsule'

interface Consultation extends LegalConsultation {
  /** Lawyers who have opened it. */
  readers?: number[]
}

const question = [
  'consuleContent',
  'attachments',
  'consultantName',
  'consultantTel',
  'isPublic',
  'businessExpertise',
  'lawyerId',
  'lawyerName',
  'lawyerTel',
] as const

export default (server: Server) => {
  const isLawyer = ({ userId }: Account) =>
    server.table<LawyerProfile>('cityservice/legalservicelawyer').rows.some((lawyer) => lawyer.userId === userId)
  /** A question that names no lawyer is for all of them: else nobody would ever see it. */
  const isFor = ({ lawyerId, isPublic }: Consultation, user: Account) =>
    isLawyer(user) && (!lawyerId || Number(lawyerId) === user.userId || Number(isPublic) === 1)

  const consultations = server.table<Consultation>(base, {
    see: (row, user) => row.createUserId === user.userId || Number(row.isPublic) === 1 || isFor(row, user),
    fixed: ['readers'],
    filters: {
      isFinish: (row, state) => (state === '-1' ? Number(row.isPublic) === 1 : String(row.isFinish) === state),
      lawyerId: ({ lawyerId }, id) => !lawyerId || String(lawyerId) === id,
    },
    states: {
      field: 'isFinish',
      moves: [
        { to: 0, by: 'users', sets: question },
        { from: 0, to: 1, by: 'owner' },
      ],
    },
    rows: [
      {
        consuleContent: '婚后父母出资买的房子，离婚时应该怎样分割？房产证上只写了我一个人的名字。',
        consultantName: '林晓雯',
        consultantTel: '13800000002',
        businessExpertise: '0101',
        attachments: '[]',
        isPublic: 1,
        isFinish: 0,
        createUserId: userOf('resident'),
        createTime: daysFrom(-2, '19:40:00'),
      },
    ],
  })
  const replies = server.table<StoredReply>(`${base}reply`)
  const ratings = server.table<LawyerRating>('cityservice/legalservicerate', {
    see: 'owner',
    change: 'nobody',
    // Only the asker rates, and only who has answered. A second rating takes the place of the first.
    adding: (row, { user }) => {
      const answered = repliesTo(row.consuleId).some((reply) => reply.replyCreateUserId === row.lawyerId)
      const asked = consultations.find(row.consuleId)?.createUserId === user.userId
      if (!asked || !answered || ![1, 2, 3, 4, 5].includes(row.rate)) throw refuse('您不能进行此评价')
      const before = ratings.rows.find(
        (one) => one.consuleId === row.consuleId && one.lawyerId === row.lawyerId && isBy(one, user),
      )
      if (before) ratings.remove(before.id)
    },
  })
  const isBy = (row: object, { userId }: Account) => (row as { createUserId?: number }).createUserId === userId

  const repliesTo = (id: number) => replies.rows.filter(({ consuleId }) => consuleId === id).toReversed()

  function unread(row: Consultation, user: Account) {
    const own = row.createUserId === user.userId
    const waiting = repliesTo(row.id).filter(
      (one) => !one.read && one.replyCreateUserId !== user.userId && (own || one.lawyerUserId === user.userId),
    )
    return waiting.length + Number(!own && isFor(row, user) && !row.readers?.includes(user.userId))
  }

  server.get(`${base}/page`, ({ query, user }) => {
    const page = pageOf(consultations.select(query, user), query)
    return { ...page, records: page.records.map((row) => ({ ...row, unReadNum: unread(row, user) })) }
  })

  server.get(`${base}/getMergeConsule`, ({ query, user }): ConsultationThreads => {
    const msgMain = consultations.seen(query.consuleId, user)
    const lawyers = server.table<LawyerProfile>('cityservice/legalservicelawyer').rows
    return {
      msgMain,
      replyList: threadsOf(repliesTo(msgMain.id), lawyers, ratings.rows),
      isLawyer: isFor(msgMain, user),
      lawyerPhoto: user.avatar,
    }
  })

  server.post(`${base}reply`, ({ body, user }) => {
    const { consuleId, replyLawyerUserId, replyContent = '' } = body<ConsultationReply>()
    const question = consultations.seen(consuleId, user)
    const asks = question.createUserId === user.userId && replyLawyerUserId !== undefined
    if (!asks && !isFor(question, user)) throw refuse('您没有权限回复该咨询')
    const lawyerUserId = asks ? Number(replyLawyerUserId) : user.userId
    const reply = replies.add({
      consuleId: question.id,
      lawyerUserId,
      replyContent,
      replyCreateUserId: user.userId,
      replyCreateUserName: user.nickname,
      replyCreateTime: now(),
      photo: user.avatar,
      read: false,
    })
    deliver(server, asks ? lawyerUserId : question.createUserId, {
      receiveType: '系统通知',
      receiveCode: '法律咨询',
      receiveName: '法律咨询',
      msgType: asks ? '用户咨询' : '律师回复',
      msgContent: replyContent.startsWith('{') ? '[文件]' : replyContent,
      msgParameter: `${question.id}:${question.createUserId}`,
    })
    return reply
  })

  server.put(`${base}reply/isRead`, ({ body, user }) => {
    const question = consultations.seen(body().consuleId, user)
    if (isLawyer(user)) question.readers = [...new Set([...(question.readers ?? []), user.userId])]
    for (const one of repliesTo(question.id)) {
      const theirs = question.createUserId === user.userId || one.lawyerUserId === user.userId
      if (theirs && one.replyCreateUserId !== user.userId) one.read = true
    }
  })

  server.get('cityservice/legalservicerate/:question/:lawyer', ({ params, user }) =>
    ratings.rows.find(
      (one) => `${one.consuleId}/${one.lawyerId}` === `${params.question}/${params.lawyer}` && isBy(one, user),
    ),
  )
}
