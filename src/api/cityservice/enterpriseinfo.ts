import { request } from '@/utils/request'

/** An enterprise that officials visit. */
export interface EnterpriseInfo {
  id: number
  enterpriseName: string
  enterpriseCode: string
  /** The archive of its confidant. */
  archiveId: number
}

export const enterpriseInfoApi = {
  /** Those of a confidant, or those that an official may choose. */
  getList: (query: { archiveId: number } | { userId: number }) =>
    request.list<EnterpriseInfo>('cityservice/enterpriseinfo/list', query),
}
