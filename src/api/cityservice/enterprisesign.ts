import { resource } from '@/utils/request'

/** A visit to an enterprise: first only the place, later what was talked about. */
export interface EnterpriseVisit {
  id: number
  createTime: string
  createUserId: number
  /** In degrees. */
  fixedLng: number
  fixedLat: number
  fixedName: string
  fixedImg: string
  enterpriseId: number | ''
  enterpriseName: string
  enterpriseCode: string
  meetSituation: string
  difficultCollect: string
  enterprisePurchase: string
  expandThinking: string
  /** Paths joined by ",". */
  files: string
}

const plain = resource<EnterpriseVisit>('cityservice/enterprisesign')
export const enterpriseVisitApi = {
  addObj: plain.addObj,
  updateObj: plain.putObj,
  getById: plain.getObj,
  getPage: plain.fetchList,
}
