import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** Something that the police should know. */
export interface IntelligenceReport {
  id: number
  sbRyName: string
  sbRyIdcard: string
  sbRyTel: string
  sbTime: string
  /** The name of the reporter's kind, not its key. */
  sbRyJob: string
  /** A key of the dictionary `jdrh_qbxx`. */
  typeCode: string
  deptId: number | string
  policeId?: number | string
  policeName?: string
  /** Degrees, WGS-84. */
  lon: number
  lat: number
  address: string
  voice?: string
  description: string
  attachments: string
  /** "0" waits, "1" was looked into, "9" was returned. */
  infoStatus: string
  /** 1 or 0, once it was judged. */
  validStatus?: number
  backReason: string
  createUserId: number
  createTime: string
}

const base = 'citydata/dxqingbaoinfo'
const plain = resource<IntelligenceReport>(base)

export const qingbaoInfoApi = {
  fetchList: (query: PageQuery) => request.get<PageResult<IntelligenceReport>>(`${base}/appPage`, query),
  getById: plain.getObj,
  addObj: plain.addObj,
  /** The station that looks after the user's area. */
  getDeptIdBySysUser: () => request.get<number>(`${base}/getDeptIdBySysUser`),
}
