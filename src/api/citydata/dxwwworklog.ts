import { resource } from '@/utils/request'

/** What somebody has done for a key person. */
export interface WorkReport {
  id: number
  zrPeopleId: number | string
  zrPeopleName: string
  /** The key person. */
  importId: number | string
  name: string
  idcard: string
  peopleTypeId: number | string
  /** The work that was owed. */
  bbgzId: number | string
  bbgzName: string
  workDetail: string
  /** What that text began with; it outlasts the end of the app with the report. */
  gzRemarks?: string
  /** Degrees, WGS-84. */
  lng: number
  lat: number
  detailAddress: string
  photo: string
  baoIds?: string
  /** It began on the person's page. */
  isLog?: boolean
  suggestion?: string
  score?: number
  /** "待评审" or "已评审". */
  status: string
  createUserId: number
  /** Who reviews it. */
  psPerson: number
}

/** What a level of responsibility owes. */
export interface ResponsibilityLevel {
  id: number
  levelName: string
  workDetail: string
  workDetailId: number
}

const plain = resource<WorkReport>('citydata/dxwwworklog', { isPrompt: false, load: false })
export const workReportApi = {
  getPageList: plain.fetchList,
  addReport: plain.addObj,
  updateReport: plain.putObj,
  getReport: plain.getObj,
  delObj: plain.delObj,
  getDengJiById: resource<ResponsibilityLevel>('citydata/dxwwbaobaodengji').getObj,
}
