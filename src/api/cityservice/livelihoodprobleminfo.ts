import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** A problem of the people, from its report to the citizen's rating. */
export interface LivelihoodProblem {
  id: number
  createTime: string
  /** Who reports it: a member of a unit. */
  problemName: string
  problemTel: string
  problemDeptId: number
  problemDeptName: string
  problemWorkDept: string
  problemWorkDuties: string
  problemIdentity: string
  /** Where it arose. */
  eventDeptId: number
  eventDeptName: string
  eventTypeFirstName: string
  eventTypeSecondName: string
  eventTypeThirdName: string
  eventTypeFourthName: string
  problemEventTime: string
  problemEventAddress: string
  problemEventDescribe: string
  problemPersonResponsible: string
  problemCompleteTime: string
  peopleName: string
  peopleTel: string
  divideManageProcess: string
  isHistoryLegacy: string
  isEstablishRules: string
  /** Picture paths, joined by ",". */
  problemEventAnnex: string
  /** "办理中", "已办结". */
  problemEventState: string
  /** None as long as it is not accepted. */
  workflowId: number | null
  /** 0 waiting, 1 solved, 2 not solved. */
  solveState: number
  solveRyname: string
  solveDeptId: number | null
  solveDeptName: string
  solveTime: string
  solveSituation: string
  appraiseSatisfaction: string
  appraiseContent: string
}

/** A row of a statistics view; which view it is says what the values count. `category2` is the department's id. */
export interface StatViewRow {
  category: string
  category2?: string | number
  value?: string | number
  value2?: string | number
  value3?: string | number
  value4?: string | number
  value5?: string | number
  value6?: string | number
  value7?: string | number
}

export interface ProblemTypeStat {
  tid: number | string
  tname: string
  /** 1 for the main categories, up to 3. */
  plevel: number
  tzs: number
  /** Finished, in percent. */
  bjl: number
}

const base = 'cityservice/livelihoodprobleminfo'
const quiet = { isPrompt: false, load: false }

export const livelihoodProblemInfoApi = {
  /** The figures of one statistics view: `getViewData('1_1')`. */
  getViewData: (view: string) =>
    request.search<StatViewRow>('core/datastgatherconf/data', {
      code: `view_livelihood_problem_info_${view}`,
      row: 200,
    }),
  /** Reported in all, by the public, and in the campaign. */
  getLivelNum: () => request.get<{ sbzs: number; qzsb: number; hdsb: number }>(`${base}/getLivelNum`, undefined, quiet),
  getHotEvent: (body: { deptId: number }) =>
    request.search<{ category: string; value: number }>(`${base}/getHotEvent`, body),
  getTypeTj: (body: { typePid: number | string; typeLevel: number }) =>
    request.search<ProblemTypeStat>(`${base}/getTypeTj`, body),
  queryPage: (query: Partial<PageQuery>) => request.get<PageResult<LivelihoodProblem>>(`${base}/query`, query, quiet),
  getObj: resource<LivelihoodProblem>(base).getObj,
}
