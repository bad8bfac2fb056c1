import { resource } from '@/utils/request'

/** What an enterprise needs from the federation; a workflow carries it. */
export interface EnterpriseDemand {
  id: number
  workflowId: number
  workflowState: string
  enterpriseName: string
  enterpriseDeptName: string
  enterpriseUser: string
  enterpriseTel: string
  socialCreditCode: string
  content: string
  createTime: string
  createUserId: number
}

export const gslCorporateDemandsApi = resource<EnterpriseDemand>('cityservice/gslcorporatedemands')
