import { found, type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** "1" a micro-wish, "2" a request for volunteers. */
export type WishType = '1' | '2'

/** Something small that a resident asks for and a volunteer takes on. */
export interface Wish {
  id: number
  wishType: WishType
  /** Below 10 the community has not accepted it yet; 10 accepted, 20 claimed, 30 handled, 40 rated. */
  step: number | string
  /** The server's wording of the step. */
  businessState: string
  /** The community that is asked. */
  deptId: number
  fullName: string
  sex: string
  tel?: string
  /** Only sent. */
  idcard?: string
  title: string
  demandDetails: string
  integralNum?: number
  releaseUserId: number
  releaseUserName: string
  releaseTime: string
  handleUserId?: number
  handleExplain?: string
  /** Paths of pictures, joined by ",". */
  handlePicture?: string
}

export interface WishProgress {
  handleType: string
  handleExplain: string
  handleUserTel: string
}

export interface WishRating {
  evaluateNum: number
  evaluateContent: string
  /** Paths, joined by ",". */
  pictureArray: string
}

export interface WishStory {
  businessInfo: Wish
  processInfo: WishProgress[]
  evaluateInfo: WishRating[]
}

export interface StepCount {
  step: number | string
  stepNum: number | string
}

const name = 'civora/dxwishbusiness'
const quiet = { isPrompt: false, load: false }
const plain = resource<Wish>(name, quiet)

export const wishBusinessApi = {
  businessPage: (query: Partial<PageQuery>) => request.get<PageResult<Wish>>(`${name}/page`, query, quiet),
  getByBusinessAll: async (businessId: number | string, more: { processShow?: number } = {}) =>
    found(await request.post<WishStory>(`${name}/getByBusinessAll`, { businessId, ...more }, quiet)),
  getStepNum: (query: { title: string; wishType: WishType }) =>
    request.search<StepCount>(`${name}/getStepNum`, query, quiet),
  businessSave: plain.addObj,
  removeById: plain.delObj,
  getRenLing: (id: number) => request.post(`${name}/renLing`, { id }, quiet),
  getBanLi: (handled: Pick<Wish, 'id' | 'handleExplain' | 'handlePicture'>) =>
    request.post(`${name}/banLi`, handled, quiet),
  addPingLun: (rating: { businessId: number | string; starsNum: number; content: string; picture: string }) =>
    request.post(`${name}/pingLun`, rating, quiet),
}
