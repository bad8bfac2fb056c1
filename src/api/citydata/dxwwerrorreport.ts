import { resource } from '@/utils/request'

/** Something about a key person that others should look into. */
export interface AbnormalReport {
  id: number
  peopleId: number | string
  peopleName: string
  statusText: string
  /** "待处理" or "已处理". */
  status: string
  /** "待评审" or "已评审". */
  psState: string
  /** It began on the person's page. */
  isLog?: boolean
  clContent?: string
  psContent?: string
  score?: number
  createUserId: number
  createUserName: string
  createTime: string
  /** Who handles and reviews it. */
  psPerson: number
  dealName?: string
  psName?: string
  fullName: string
  idcard: string
  peopleType: string
  respUnit: string
}

const plain = resource<AbnormalReport>('citydata/dxwwerrorreport', { isPrompt: false, load: false })
export const abnormalReportApi = {
  getPageList: plain.fetchList,
  addReport: plain.addObj,
  updateReport: plain.putObj,
  getObj: plain.getObj,
  delObj: plain.delObj,
}
