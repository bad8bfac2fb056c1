import { found, request, resource } from '@/utils/request'

export interface LegalConsultation {
  id: number
  consuleContent: string
  attachments: string
  consultantName: string
  consultantTel: string
  isPublic: number
  businessExpertise?: string
  lawyerId?: number
  lawyerName?: string
  lawyerTel?: string
  isFinish: number
  createUserId: number
  createTime: string
  /** In lists: what the viewer has not read. */
  unReadNum?: number
}

export interface ConsultationReply {
  id: number
  consuleId: number
  /** A text, or JSON text of stored files: {"type":"image","path":[…]}. */
  replyContent: string
  /** In a question that follows up: whose thread it goes on with. */
  replyLawyerUserId?: number
  /** In threads the lawyer's record, which opens the profile. */
  lawyerId?: number | ''
  lawyerName?: string
  lawyerUserId?: number
  replyCreateUserId: number
  replyCreateUserName: string
  replyCreateTime: string
  photo?: string
  replyContentObj?: { type: string; path: object[] }
  attachments?: string
}

/** The answers of one lawyer and what the asker said to them. */
export interface ReplyThread {
  newLawyerReply: ConsultationReply
  list: ConsultationReply[]
  rateId?: number
  /** 0: there is something that the asker, or the lawyer, has not read. */
  lawyerDataIsRead: number
  consultantDataIsRead: number
}

export interface ConsultationThreads {
  msgMain: LegalConsultation
  replyList: ReplyThread[]
  isLawyer: boolean
  lawyerPhoto: string
}

export interface LawyerRating {
  id: number
  consuleId: number
  /** The lawyer's user id. */
  lawyerId: number
  rate: number
  rateContent: string
  /** 0 hides the name, 1 shows it. */
  anonymous: number
}

const base = 'cityservice/legalserviceconsule'
const plain = resource<LegalConsultation>(base)
export const consultationApi = {
  addObj: plain.addObj,
  updataConsule: plain.putObj,
  getPage: plain.fetchList,
  async getMergeConsule(consuleId: string | number, userId?: number) {
    const options = { lists: ['replyList'] }
    const reply = await request.get<ConsultationThreads>(`${base}/getMergeConsule`, { consuleId, userId }, options)
    for (const thread of reply.data?.replyList ?? []) thread.list ??= []
    return found(reply)
  },
  addReply: (reply: Partial<ConsultationReply>) => request.post(`${base}reply`, reply),
  isRead: (viewer: { consuleId: number; createUserId?: number; replyLawyerUserId?: number }) =>
    request.put(`${base}reply/isRead`, viewer, { once: false }),
}

export const lawyerRateApi = {
  addObj: resource<LawyerRating>('cityservice/legalservicerate').addObj,
  getByConsuleIdAndLawyerId: (lawyerUserId: number, consuleId: number) =>
    request.get<LawyerRating | null>(`cityservice/legalservicerate/${consuleId}/${lawyerUserId}`),
}
