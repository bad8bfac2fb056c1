/*
 * Binds three server resources into one object: a directory of lawyers, the questions enterprises
 * ask, and the replies to those questions. A reply is tied to its question by `adviceId`, which is
 * also what `fetchReplyList` filters by. Through this object only questions can be added; lawyers
 * and replies can only be read.
 */
import { resource } from '@/utils/request'

/** A lawyer of the federation's own directory. */
export interface FederationLawyer {
  id: number
  name: string
  /** "1" male, "2" female. */
  sex: string
  photo: string
  phone: string
  qq: string
  weichat: string
  lawfirmName: string
  jobtitle: string
  /** Of the dictionary `lawyer_status`. */
  practiceStatus: string
  practicingCertificateType: string
  qualificationCertificate: string
  rangesService: string
  businessExpertise: string
}

/** A question that an enterprise asks the federation. */
export interface EnterpriseLegalAdvice {
  id: number
  qiyeName: string
  zxrName: string
  zxrTel: string
  zxTitle: string
  zxRemark: string
  createUserId: number
  createTime: string
}

export interface EnterpriseAdviceReply {
  id: number
  adviceId: number
  createTime: string
  createUserName: string
  createUserTel: string
  hfText: string
}

const lawyers = resource<FederationLawyer>('cityservice/gsllawyermanage')
const questions = resource<EnterpriseLegalAdvice>('cityservice/gsllegaladvice')
const replies = resource<EnterpriseAdviceReply>('cityservice/gsladvicereply')

export const gslLegalAdviceApi = {
  fetchLawyerList: lawyers.fetchList,
  getLawyerObj: lawyers.getObj,
  fetchList: questions.fetchList,
  getObj: questions.getObj,
  addEntity: questions.addObj,
  // The type makes `adviceId` and both paging values compulsory, so a caller cannot ask for
  // replies without naming their question.
  fetchReplyList: (query: { adviceId: string | number; current: number; size: number }) => replies.fetchList(query),
}
