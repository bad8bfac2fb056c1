import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** A visit to a home. */
export interface HomeVisit {
  id: number
  zoufangAddress: string
  /** The point on the map, in degrees, and its address. */
  jingDu?: number | string
  weiDu?: number | string
  address?: string
  /** Of the dictionary `zoufangfenlei`. */
  zoufangType: string
  zoufangContent: string
  familyId?: number | string
  /** Codes of `special_family`, joined by ",". */
  special?: string
  /** The members as they stood: JSON text of a list of `{ id, fullName, tel, idcard }`, or the empty text. */
  familyInfo?: string
  /** The places of those who were met, joined by ","; -1 for nobody. */
  familyInfoIndex?: string | number
  /** JSON text of a list of `{ label, value, fileType }`, or the empty text. */
  fuJian?: string
  peopleRelationInfomation?: string
  createUserId: number
}

const quiet = { isPrompt: false, load: false }
const { addObj, putObj, delObj, getObj } = resource<HomeVisit>('citydata/dxrhzfrecord', quiet)

export const rhzfRecordApi = {
  add: addObj,
  edit: putObj,
  deleteById: delObj,
  getById: getObj,
  getByIdRecordPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<HomeVisit>>('citydata/dxrhzfrecord/list', query, quiet),
}
