/*
 * Runs the legal consultations: people put questions, lawyers answer, and each side is told of
 * what the other writes. Questions and replies are two tables, and a reply also carries the lawyer
 * in whose thread it stands. `isFor` decides whether a question concerns a lawyer, and sight, the
 * right to answer and the unread counts rest on it. A reply is checked, stored as unread and
 * announced, and is marked once the other side has read it. The asker can write to a lawyer only
 * after that lawyer has answered. When an account closes, waiting questions are passed on.
 */
import type {
  ConsultationReply,
  ConsultationThreads,
  LegalConsultation,
} from '../../../src/api/cityservice/legalserviceconsule'
import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'
import { tmName, tmPhone } from '../../../src/utils/maskUtils'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { now } from '../../core/time'
import { lawyerOf, notThere } from '../lawyers'
import { tell } from '../messages/tell'
import { ratingsOf } from './ratings'
import { questions, replies as saidBefore } from './samples'
import { filesIn, threadsOf, type StoredReply } from './threads'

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
  const folder = 'views/cityservice/legalservice/consule'
  server.menu('法律服务', [
    ['我要咨询', 'message', 'blue', `${folder}/iwantconsule`, 'verified'],
    ['我的咨询', 'message', 'pink', `${folder}/myconsule`, 'signedIn'],
    ['公共咨询', 'people', 'blue', `${folder}/publiclawconsule`, 'signedIn'],
  ])
  server.homeTiles('法律服务', [
    ['我要咨询', 'Ask a lawyer', 'message', 'Pink', `${folder}/iwantconsule`, 'verified'],
    ['公共咨询', 'Questions', 'people', 'Red', `${folder}/publiclawconsule`, 'signedIn'],
  ])
  const answering = `${folder}/mylawconsule` as const
  server.homeTiles('工作台', [['法律咨询', 'Questions', 'message', 'Purple', answering, 'signedIn']], 'ROLE_LAWYER')

  /** To one side of a consultation, in the channel from which it opens. */
  const tellOf = ({ id, createUserId }: Consultation, userId: number, msgType: '用户咨询' | '律师回复', text: string) =>
    tell(server, userId, '法律咨询', text, { msgType, msgParameter: `${id}:${createUserId}` })

  /** The lawyer who is asked; otherwise those who know the subject, or all where none does. */
  function asked({ lawyerId, businessExpertise, createUserId }: Consultation) {
    // Leaves out closed accounts and the asker, so nobody is asked their own question.
    const lawyers = server
      .table<LawyerProfile>('cityservice/legalservicelawyer')
      .rows.filter(({ userId }) => server.accounts.isInUse(userId) && userId !== createUserId)
    // Empty if the named lawyer has left or is the asker; `adding` then refuses the question
    // instead of turning to others.
    if (lawyerId) return lawyers.filter(({ userId }) => userId === Number(lawyerId))
    // The quotation marks belong to the search, so that a subject does not match as a part of a
    // longer one.
    const able = lawyers.filter((one) => one.businessExpertise.includes(`"${businessExpertise}"`))
    return able.length ? able : lawyers
  }

  /** A question that names no lawyer is for all of them: else nobody would ever see it. Who has left reads no answer. */
  const isFor = ({ lawyerId, isPublic, createUserId }: Consultation, user: Account) =>
    createUserId !== user.userId &&
    server.accounts.isInUse(createUserId) &&
    !!lawyerOf(server, user.userId) &&
    (!lawyerId || Number(lawyerId) === user.userId || Number(isPublic) === 1)

  const consultations = server.table<Consultation>(base, {
    see: (row, user) => row.createUserId === user.userId || Number(row.isPublic) === 1 || isFor(row, user),
    // A question may be read by all, but who asks, and what was sent along, is for asker and lawyer alone.
    shows: (row, user) =>
      row.createUserId === user?.userId || (user && isFor(row, user))
        ? row
        : {
            ...row,
            consultantName: tmName(row.consultantName) as string,
            consultantTel: tmPhone(row.consultantTel) as string,
            attachments: '[]',
          },
    fixed: ['readers'],
    // Both refusals come before the first message, so no lawyer hears of a question that was not
    // taken.
    adding(row) {
      if (!row.consuleContent?.trim()) throw refuse('请输入简要案情')
      const lawyers = asked(row)
      if (!lawyers.length) throw refuse(notThere)
      for (const { userId } of lawyers)
        tellOf(row, userId, '用户咨询', `${row.consultantName}咨询：${row.consuleContent}`)
    },
    filters: {
      // "-1" is no state: it asks for the public questions, whether finished or not.
      isFinish: (row, state) => (state === '-1' ? Number(row.isPublic) === 1 : String(row.isFinish) === state),
      // The list for one lawyer: questions that name them or nobody, without their own and without
      // those of askers who have left.
      lawyerId: ({ lawyerId, createUserId }, id) =>
        String(createUserId) !== id && server.accounts.isInUse(createUserId) && (!lawyerId || String(lawyerId) === id),
    },
    states: {
      field: 'isFinish',
      moves: [
        { to: 0, by: 'users', sets: question },
        { from: 0, to: 1, by: 'owner' },
      ],
    },
    rows: questions,
  })
  // Nobody reads this table directly; replies go out through the thread route, where `readBy`
  // removes or masks what a reader may not see.
  const replies = server.table<StoredReply>(`${base}reply`, {
    see: 'nobody',
    rows: saidBefore,
  })
  /** From the oldest on. */
  const repliesTo = (id: number) => replies.having('consuleId', id)
  // Finds the latest words of a thread, whichever side wrote them. It relies on the replies being
  // in order of time.
  const lastBetween = ({ id }: Consultation, lawyer: number) =>
    repliesTo(id).findLast(({ lawyerUserId }) => lawyerUserId === lawyer)

  // What a lawyer who leaves has not looked into is for all of them. What was said between the two is not.
  server.accounts.whenClosed(
    ({ userId }) =>
      consultations.rows.filter((row) => {
        // Where the two have written, the question waits if the last word is the asker's; without
        // any reply, it waits if it names this lawyer. Finished ones are left alone.
        const last = lastBetween(row, userId)
        const waits = last ? last.replyCreateUserId !== userId : Number(row.lawyerId) === userId
        return waits && Number(row.isFinish) === 0
      }),
    (row, { userId, nickname }) => {
      // A thread with words in it is not handed over, so `others` stays empty and the asker is
      // advised to ask elsewhere. Otherwise the number 0 makes `asked` look for lawyers as if none
      // had been named.
      const others = lastBetween(row, userId) ? [] : asked({ ...row, lawyerId: 0 })
      const news = others.length ? '您的咨询已转给其他律师' : '请向其他律师咨询'
      tellOf(row, row.createUserId, '律师回复', `${nickname}律师已注销账号，${news}`)
      if (!others.length) return
      // Without a named lawyer the question passes `isFor` for the remaining ones, which is what
      // opens it to them.
      Object.assign(row, { lawyerId: '', lawyerName: '', lawyerTel: '' })
      for (const { userId } of others)
        tellOf(row, userId, '用户咨询', `${row.consultantName}咨询：${row.consuleContent}`)
    },
  )

  /** Others read along where a question is public; who asks, and the files sent, are for asker and lawyer alone. */
  function readBy({ userId }: Account, reply: StoredReply, { createUserId: asker, isPublic }: Consultation) {
    if ([asker, reply.lawyerUserId].includes(userId)) return reply
    if (Number(isPublic) !== 1 || filesIn(reply)) return []
    const { replyCreateUserId, replyCreateUserName } = reply
    return replyCreateUserId === asker
      ? { ...reply, replyCreateUserName: tmName(replyCreateUserName) as string, photo: '' }
      : reply
  }

  // Looks at who wrote, not at whose thread it is, so only the lawyer's own words count as an
  // answer.
  const hasAnswered = (lawyer: number, id: number) =>
    repliesTo(id).some(({ replyCreateUserId }) => replyCreateUserId === lawyer)

  // A rating needs both: the question is the user's own, and the rated lawyer has answered that
  // very question.
  const ratings = ratingsOf(
    server,
    ({ consuleId, lawyerId }, { userId }) =>
      consultations.find(consuleId)?.createUserId === userId && hasAnswered(lawyerId, consuleId),
  )

  /** What waits to be read by a lawyer, or by the asker, who takes "read" to mean the own words: unread, they have none. */
  function unread(row: Consultation, user: Account) {
    const said = repliesTo(row.id)
    const isNew = (one: StoredReply) => !one.read && one.replyCreateUserId !== user.userId
    if (row.createUserId === user.userId) {
      // Zero says that the asker's words were read, undefined that they were not. With no replies,
      // it is 0 once a lawyer has opened the question; with an own reply still unread, it is
      // undefined. Replies that are new to the asker are counted first and win over both.
      const wasRead = (row.readers?.length || said.length) && said.every((one) => one.read || isNew(one))
      return said.filter(isNew).length || (wasRead ? 0 : undefined)
    }
    if (!isFor(row, user)) return undefined
    const hasSeen = row.readers?.includes(user.userId) || hasAnswered(user.userId, row.id)
    // The question itself counts as one until the lawyer has opened or answered it: two unread
    // replies in their thread give 2, an untouched question 1.
    return said.filter((one) => isNew(one) && one.lawyerUserId === user.userId).length + Number(!hasSeen)
  }

  server.get(`${base}/page`, ({ query, user }) => {
    // The page is cut first, so unread replies are counted for its rows only.
    const page = pageOf(consultations.select(query, user), query)
    return { ...page, records: page.records.map((row) => ({ ...row, unReadNum: unread(row, user) })) }
  })

  server.get(`${base}/getMergeConsule`, ({ query, user }): ConsultationThreads => {
    const msgMain = consultations.seen(query.consuleId, user)
    const lawyers = server.table<LawyerProfile>('cityservice/legalservicelawyer').rows
    // Replies are filtered before the threads are built, so `threadsOf` does not get what this
    // user may not read.
    const replies = repliesTo(msgMain.id).flatMap((reply) => readBy(user, reply, msgMain))
    return {
      msgMain: consultations.shown(msgMain, user),
      replyList: threadsOf(replies, lawyers, ratings.rows),
      isLawyer: isFor(msgMain, user),
      lawyerPhoto: user.avatar,
    }
  })

  server.post(`${base}reply`, ({ body, user }) => {
    const { consuleId, replyLawyerUserId, ...said } = body<ConsultationReply>()
    const replyContent = String(said.replyContent ?? '')
    const question = consultations.seen(consuleId, user)
    // Naming a lawyer is what marks a reply as the asker's; without one, the user must pass
    // `isFor` as a lawyer.
    const asks = question.createUserId === user.userId && replyLawyerUserId !== undefined
    if (!asks && !isFor(question, user)) throw refuse('您没有权限回复该咨询')
    const lawyerUserId = asks ? Number(replyLawyerUserId) : user.userId
    // Has to be worked out before the reply is added, or the first answer would already find
    // itself.
    const isFirst = !hasAnswered(lawyerUserId, question.id)
    if (asks && isFirst) throw refuse('该律师还没有回复')
    if (!replyContent.trim()) throw refuse('还没有输入内容哦!')
    if (asks && !server.accounts.isInUse(lawyerUserId)) throw refuse(notThere)
    // Counts a lawyer's help once for each question. An asker with `isFirst` was refused above, so
    // this is the user, whom `isFor` has found to be a lawyer.
    if (isFirst) lawyerOf(server, lawyerUserId)!.helpCount++
    // `lawyerUserId` names the thread and `replyCreateUserId` the writer; they differ when the
    // asker writes.
    const reply = replies.add({
      consuleId: question.id,
      lawyerUserId,
      replyContent,
      replyCreateUserId: user.userId,
      replyCreateUserName: user.nickname,
      replyCreateTime: now(),
      photo: asks ? '' : user.avatar,
      read: false,
    })
    const matter = question.consuleContent.slice(0, 20)
    // Files are sent as JSON, which begins with a brace, and the message shows a short word in its
    // place.
    const content = `${user.nickname}：${replyContent.startsWith('{') ? '[文件]' : replyContent}（咨询“${matter}…”）`
    if (asks) tellOf(question, lawyerUserId, '用户咨询', content)
    else tellOf(question, question.createUserId, '律师回复', content)
    return reply
  })

  server.put(`${base}reply/isRead`, ({ body, user }) => {
    const question = consultations.seen(body().consuleId, user)
    // Only lawyers are noted as readers, each once; `unread` takes this as having seen the
    // question, even where they reply nothing.
    if (lawyerOf(server, user.userId)) question.readers = [...new Set([...(question.readers ?? []), user.userId])]
    for (const one of repliesTo(question.id)) {
      // The asker marks the replies of all threads, a lawyer those of their own. Own words are
      // left out, as their mark tells whether the other side has read them.
      const theirs = question.createUserId === user.userId || one.lawyerUserId === user.userId
      if (theirs && one.replyCreateUserId !== user.userId) one.read = true
    }
  })
}
