import { type ApiResponse, path, request, type RequestOptions } from '@/utils/request'
import { type Enterprise, enterpriseApi } from './gslenterpriseinfo'

/** A user's application to be bound to an enterprise. */
export interface EnterpriseAudit extends Enterprise {
  /** 9 not submitted, 2 under review, 1 approved, 0 refused. */
  flowCode: number | string
  userId: number
  userName: string
}

/** The enterprise to which the user is bound already stands beside the data. */
type OwnAudit = ApiResponse<EnterpriseAudit | null> & { pra?: Enterprise | null }

const loud: RequestOptions = { isPrompt: true, load: true }
const base = 'cityservice/gslenterpriseaudit'
const step = (name: string) => (audit: Partial<EnterpriseAudit>) => request.post(`${base}/${name}`, audit, loud)

export const gslEnterpriseAuditApi = {
  ...enterpriseApi,
  getByUserIdInfo: (userId: number): Promise<OwnAudit> =>
    request.get(`${base}/getByUserIdInfo/${path`${userId}`}`, undefined, { isPrompt: false, load: false }),
  addObj: (audit: Partial<EnterpriseAudit>) => request.post(base, audit, loud),
  putObj: (audit: Partial<EnterpriseAudit>) => request.put(base, audit, loud),
  /** Submits it, again after a refusal, or as a change of an approved one. */
  getTrialDwglEnterprise: step('getTrialDwglEnterprise'),
  getAgainDwglEnterprise: step('getAgainDwglEnterprise'),
  getTurnDwglEnterprise: step('getTurnDwglEnterprise'),
  getAdoptDwglEnterprise: step('getAdoptDwglEnterprise'),
  getRefuseDwglEnterprise: step('getRefuseDwglEnterprise'),
}
