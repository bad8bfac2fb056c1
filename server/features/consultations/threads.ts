/*
 * Turns the flat list of replies to one consultation into a thread per lawyer, with read flags,
 * the rating's id and unpacked files. filesIn recognises a reply that carries images, and
 * threadsOf puts its result beside the original text. Nothing is stored here; the replies passed
 * in stay as they are.
 */
import type { ConsultationReply, LawyerRating, ReplyThread } from '../../../src/api/cityservice/legalserviceconsule'
import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'

export interface StoredReply {
  id: number
  consuleId: number
  /** Whose thread it stands in. */
  lawyerUserId: number
  replyContent: string
  replyCreateUserId: number
  replyCreateUserName: string
  replyCreateTime: string
  photo: string
  /** By the other side. */
  read: boolean
}

/** Files travel as JSON text; whatever is none is a text, however it begins. */
export function filesIn({ replyContent }: ConsultationReply) {
  // Ordinary text makes JSON.parse throw and so carries no files. A text like 110 does parse, but
  // has no type and fails the check; null throws on destructuring and ends in the catch as well.
  try {
    const { type, path } = JSON.parse(replyContent) as { type: string; path: object[] }
    return type === 'image' && Array.isArray(path) ? { type, path } : undefined
  } catch {
    return undefined
  }
}

function withFiles(reply: ConsultationReply): ConsultationReply {
  const files = filesIn(reply)
  return files ? { ...reply, replyContentObj: files, attachments: JSON.stringify(files.path) } : reply
}

/** One thread for each lawyer who has answered; `replies` from the oldest on. */
export function threadsOf(replies: StoredReply[], lawyers: LawyerProfile[], ratings: LawyerRating[]): ReplyThread[] {
  // A lawyer who was only written to gets no thread. This also guarantees that thread[0] and the
  // last answer exist below.
  const answers = replies.filter((reply) => reply.replyCreateUserId === reply.lawyerUserId)
  // A Set keeps the order of first appearance, so threads stand in the order in which the lawyers
  // first answered.
  return [...new Set(answers.map((answer) => answer.lawyerUserId))].map((lawyerUserId) => {
    const thread = replies.filter((reply) => reply.lawyerUserId === lawyerUserId)
    // The first reply speaks for the whole thread, so the replies passed in must belong to a
    // single consultation.
    const { consuleId } = thread[0]!
    const lawyerId = lawyers.find(({ userId }) => userId === lawyerUserId)?.id
    const list = thread.map((reply) => withFiles({ ...reply, lawyerId }))
    const isAnswer = (reply: { replyCreateUserId: number }) => reply.replyCreateUserId === lawyerUserId
    // Each flag looks at one side's messages only: an unread answer gives lawyerDataIsRead 0 and
    // leaves consultantDataIsRead at 1. A side that has written nothing counts as read.
    return {
      newLawyerReply: list.findLast(isAnswer)!,
      list,
      rateId: ratings.find((one) => one.consuleId === consuleId && one.lawyerId === lawyerUserId)?.id,
      lawyerDataIsRead: Number(thread.every((one) => one.read || !isAnswer(one))),
      consultantDataIsRead: Number(thread.every((one) => one.read || isAnswer(one))),
    }
  })
}
