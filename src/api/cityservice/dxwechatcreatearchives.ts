import { request } from '@/utils/request'
import { enterpriseInfoApi } from './enterpriseinfo'

/** What is known of a confidant, the contact person of some enterprises. */
export interface ConfidantArchive {
  id: number
  userId: number
  name: string
  /** 1 male, 2 female. */
  sex: number | string
  tel: string
  work: string
  job: string
}

export const confidantArchiveApi = {
  getEntityByParam: (query: { userId: number }) =>
    request.post<ConfidantArchive | null>('cityservice/dxwechatcreatearchives/getEntityByParam', query),
  getList: enterpriseInfoApi.getList,
}
