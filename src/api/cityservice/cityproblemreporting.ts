import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** A fault of a road, a lamp or something green, as somebody has reported it. */
export interface CityProblem {
  id: number
  createTime: string
  /** The thing itself, what kind it is, and the department it belongs to. */
  moduleName: string
  moduleTypeCode: string
  moduleTypeName: string
  deptId: number
  deptName: string
  moduleDirector: string
  moduleDirectorTel: string
  moduleManagementUnit: string
  moduleInspectionPeople: string
  moduleServicePeople: string
  reportType: string
  reportPeopleName: string
  reportPeopleTel: string
  reportAddress: string
  /** What is wrong with it. */
  reportPosition: string
  /** Picture paths, joined by ",". */
  reportPicture: string
  problemEventState: string
  /** 0 waiting, 1 solved. */
  solveState: number
  solveRyname: string
  solveDeptName: string
  solveTime: string
  solveSituation: string
  evaluateSatisfaction: string
  evaluateContent: string
  /** None as long as it is not accepted. */
  workflowId: number | null
  workflowState: string
}

/** Reports of one department: all, in handling, finished, and their share in percent. */
export interface CityProblemDeptStat {
  deptId: number
  zs: number | string
  blz: number
  ybj: number
  bjl: number
}

const base = 'cityservice/cityproblemreporting'
const quiet = { isPrompt: false, load: false }

export const cityProblemReportingApi = {
  /** All reports, those of citizens, and those of inspections. */
  getModuleNum: () =>
    request.get<{ ljsb: number; qzsb: number; xjsb: number }>(`${base}/getModuleNum`, undefined, quiet),
  /** By the code of the problem's type; the codes are sent as a text, joined by ",". */
  getByModuleTypeCode: (codes: string) =>
    request.post<Record<string, CityProblemDeptStat[]> | null>(`${base}/getByModuleTypeCode`, codes, {
      header: { 'Content-Type': 'text/plain' },
    }),
  queryPage: (query: Partial<PageQuery>) => request.get<PageResult<CityProblem>>(`${base}/page`, query, quiet),
  getObj: resource<CityProblem>(base).getObj,
}
