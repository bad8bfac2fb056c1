import { request, resource } from '@/utils/request'

/** What somebody asks of a police station. */
export interface ServiceRequest {
  id: number
  applyName: string
  applyTitle: string
  applyIdcard: string
  /** A key of the dictionary `jdrh_identity`; the name holds it, too. */
  applyIdentityCode: string
  applyIdentityName: string
  /** A key of the dictionary `jdrh_service_type`; the name holds it, too. */
  applyTypeCode: string
  applyTypeName: string
  acceptDeptId: number | string
  acceptDeptName: string
  applyContent: string
  applyFile: string
  applyVoice: string
  /** JSON text of the point where the request was written. */
  applyAddress: string
  applyTerminal: string
  createTime: string
  createUserId: number
  /** 0 until the station has looked into it. */
  serviceInspect: number
  /** 1 or 0: whether it was found valid. */
  serviceSign?: number
  inspectUserName?: string
  inspectTime?: string
  serviceReason?: string
  /** 0 until the station has answered. */
  serviceFeedback: number
  feedbackUserName?: string
  feedbackTel?: string
  feedbackTime?: string
  feedbackContent?: string
  feedbackFile?: string
  /** 0 not rated, 1 satisfied, 2 mostly, 9 dissatisfied. */
  serviceEvaluate?: number
}

const base = 'citydata/dxjdrhserviceinfo'
const quiet = { isPrompt: false, load: false }

export const jdrhServiceInfoApi = {
  ...resource<ServiceRequest>(base, quiet),
  getServiceEvaluate: (asked: ServiceRequest) => request.post(`${base}/serviceEvaluate`, asked, quiet),
}
