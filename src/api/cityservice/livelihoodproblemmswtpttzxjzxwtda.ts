import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** What a task force has found out about a problem that cannot be solved case by case. */
export interface ProblemArchive {
  id: number
  createTime: string
  deptId: number
  /** The task force, and the area of its unit. */
  gzzb: string
  dwssqyName: string
  /** Who leads it. */
  qtfzr: string
  zw: string
  xgzrcs: string
  blzt: string
  clwt: string
  wtms: string
  jjcs: string
  jjmb: string
  dwtcld: string
  qtfzrzp: string
  dzyj: string
  jjcx: string
  /** JSON text of files. */
  fjxx: string
}

const base = 'cityservice/livelihoodproblemmswtpttzxjzxwtda'

/** Problems that lie in how things are organised. */
export const livelihoodProblemTzxjzxwtdaApi = {
  getTzxjzxwtdaPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<ProblemArchive>>(`${base}/cockpit/page`, query),
  getObj: resource<ProblemArchive>(base).getObj,
}
