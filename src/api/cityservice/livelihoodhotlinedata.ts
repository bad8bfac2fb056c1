import { path, request } from '@/utils/request'

/** The two sides that are ranked apart: districts and development zones, offices and enterprises of the city. */
export type HotlineSide = '区县' | '市直'

/** How one department deals with the calls of the city's hotline; rates are in percent. */
export interface HotlineRankRow {
  id: number
  deptName: string
  /** Satisfied, dissatisfied, and the rate. */
  mysl: number
  bmysl: number
  myl: number
  /** Orders in all. */
  ljgds: number
  /** Finished and accepted in time. */
  asbjl: number
  asjdl: number
  /** Red cards for lateness, orders that came again. */
  cqhps: number
  cfgds: number
}

export interface HotlineSatisfactionRow {
  id: number
  deptName: string
  satisfiedNum: number
  dissatisfiedNum: number
  satisfactionRate: number
  totalWorkorders: number
}

const base = 'cityservice/livelihoodhotlinedata'

export const livelihoodHotlineDataApi = {
  getByDeptTypeList: (side: HotlineSide, dataType = '') =>
    request.list<HotlineRankRow>(`${base}/${path`getByDeptTypeList/${side}`}`, dataType ? { dataType } : undefined),
  queryList: (deptType: HotlineSide) =>
    request.list<HotlineSatisfactionRow>(`${base}/list`, { deptType }, { isPrompt: false, load: false }),
}
