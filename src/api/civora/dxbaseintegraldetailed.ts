import { type PageQuery, type PageResult, path, request } from '@/utils/request'
import type { ApiResponse } from '@/utils/request'

/** An entry of a resident's points ledger; spending is negative. */
export interface PointsEntry {
  id: number
  /** What wrote it: "exchange" or "signin", and the record that it belongs to. */
  businessCode: string
  businessId: string | number
  businessName?: string
  integralNum: number
  integralExplain: string
  ascriptionUserId: number
  ascriptionUserName: string
  ascriptionUserMobile?: string
  createUserName: string
  createTime: string
}

const name = 'civora/dxbaseintegraldetailed'
const quiet = { isPrompt: false, load: false }

export const pointsApi = {
  getMyPointsNum: () => request.get<number>(`${name}/getMyPointsNum`, undefined, quiet),
  /** The balance of a resident comes as `pra`. */
  getByUserList: (userId: number | string) =>
    request.get<null>(`${name}/getByUserList/${path`${userId}`}`, undefined, quiet) as Promise<
      ApiResponse<null> & { pra?: number | null }
    >,
  fetchList: (query: Partial<PageQuery>) => request.get<PageResult<PointsEntry>>(`${name}/page`, query, quiet),
  exchange: (entry: Partial<PointsEntry>) => request.post(`${name}/exchange`, entry, quiet),
  saveDetailedCurrency: (entry: Partial<PointsEntry>) =>
    request.post(`${name}/saveDxBaseIntegralDetailedCurrency`, entry, quiet),
}

export const exchangesApi = {
  fetchList: (query: Partial<PageQuery>) =>
    request.get<PageResult<PointsEntry>>('civora/dxbaseintegralexchange/page', query, quiet),
}
