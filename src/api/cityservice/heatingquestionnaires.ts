/*
 * Keeps records of indoor temperatures and fetches counts by level, by department and by heating
 * company. Two resources share one address and differ in options: the list is fetched with prompt
 * and loading switched off, single records with the defaults. The companies come from an address
 * of their own.
 */
import { path, request, resource } from '@/utils/request'

/** How warm a heated home was when somebody measured it. */
export interface HeatingQuestionnaire {
  id: number
  surveyTime: string | number
  deptId: number | string
  communityName: string
  heatingCompanyId: number | string
  heatingCompanyName: string
  username: string
  phone: string
  address: string
  indoorTemperature: number | string
  /** Where in the house the flat lies. */
  houseType: string
}

export interface HeatingCompany {
  id: number
  companyName: string
}

/** Homes by level: 1 is too cold, 3 the warmest. */
interface HeatingLevelCount {
  /**
   * Can arrive as 1 or "1", so convert it before a strict comparison or a sum.
   */
  temperatureLevel: number | string
  num: number | string
}

export interface HeatingDeptRankRow {
  deptId: number | string
  name: string
  parentId: number | string
  /**
   * A level may be absent; a sum must count it as 0, or the result is NaN.
   */
  tempLevel1?: number
  tempLevel2?: number
  tempLevel3?: number
  /** Too cold, in percent. */
  pre?: number | string
}

export interface HeatingCompanyRankRow {
  heatingCompanyId: number
  name: string
  t1: number
  t2: number
  t3: number
}

const base = 'cityservice/heatingquestionnaires'
const plain = resource<HeatingQuestionnaire>(base)

export const heatingQuestionnairesApi = {
  allStatistics: () => request.list<HeatingLevelCount>(`${base}/allStatistics`),
  deptRanking: () => request.list<HeatingDeptRankRow>(`${base}/deptRanking`),
  // Unlike the two calls above, the rows lie one level deeper, in a `data` inside the reply's own
  // data, and may be absent.
  companyRanking: () => request.get<{ data?: HeatingCompanyRankRow[] }>(`${base}/companyRanking`),
  fetchList: resource<HeatingQuestionnaire>(base, { isPrompt: false, load: false }).fetchList,
  getById: plain.getObj,
  addObj: plain.addObj,
  putObj: plain.putObj,
  deleteById: plain.delObj,
  getList: (type: string) => request.list<HeatingCompany>(`cityservice/heatingcompany/list?type=${path`${type}`}`),
}
