import { type ApiResponse, type PageQuery, type PageResult, path, request, resource } from '@/utils/request'

/** What an enterprise asks the city for. Its confidant is the official who looks after it. */
export interface EnterpriseAppeal {
  id: number
  coName: string
  coOrganizationCode: string
  coContacts: string
  coTel: string
  coPost: string
  coTradeType: string
  coPeoples: number
  /** County, street and community. */
  xsqBmName: string
  jdBmName: string
  sqBmName: string
  coProblems: string
  coProblemOther: string
  createTime: string
  confidentName: string
  confidentTel: string
  /** "已受理" once accepted. */
  submittedState: string
  /** "办理中", "已办结". */
  examineState: string
  workflowId: number | null
  workflowCode: string
  /** 0 waiting, 1 solved, 2 not solved. */
  coSolutionState: number | string
  coSolution: string
  solveRyname: string
  solveDeptName: string
  solveTime: string
  eventStatus: string
  eventContent: string
  appraiseSatisfaction: string
  appraiseContent: string
  /** Picture addresses, joined by ",". */
  pictureGather: string | null
}

export interface AppealTotals {
  /** Of enterprises with and without a confidant; the same of today. */
  yzxr: number
  wzxr: number
  yzxrdrsb: number
  wzxrdrsb: number
  /** Reported and solved in all, and the share of those finished in percent. */
  ljsb: number
  ljjj: number
  zbjl: number
}

/** One department: in handling and finished, or of enterprises with and without a confidant. */
export interface AppealDeptStat {
  dept_name: string
  clz?: number
  ybj?: number
  yzxr?: number
  wzxr?: number
}

/** One kind of problem: how many, their share, and the shares of those finished and suspended, in percent. */
export interface AppealTypeStat {
  mc: string
  sbsl: number
  zbl: number
  bjl: number
  gql: number
}

const base = 'cityservice/dxwechatquestionco'
const quiet = { isPrompt: false, load: false }
const waiting = { isPrompt: false, load: true }
const plain = resource<EnterpriseAppeal>(base)

/** The fields that one list brings under lower-case names. */
const listed = [
  'coName',
  'coProblemOther',
  'coContacts',
  'coTel',
  'confidentName',
  'confidentTel',
  'xsqBmName',
  'jdBmName',
  'sqBmName',
] as const
const renamed = (row: Record<string, unknown>) =>
  ({ id: row.id, ...Object.fromEntries(listed.map((name) => [name, row[name.toLowerCase()]])) }) as EnterpriseAppeal

export const enterpriseAppealApi = {
  fetchList: resource<EnterpriseAppeal>(base, quiet).fetchList,
  getObj: plain.getObj,
  putObj: resource<EnterpriseAppeal>(`${base}/`, quiet).putObj,
  getAppPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<EnterpriseAppeal>>(`${base}/appPage`, query, waiting),
  async getViewQuestionTotalPage(query: Partial<PageQuery>): Promise<ApiResponse<PageResult<EnterpriseAppeal>>> {
    const reply = await request.post<PageResult<Record<string, unknown>>>(
      `${base}/getViewQuestionTotalPage`,
      query,
      quiet,
    )
    return { ...reply, data: reply.data && { ...reply.data, records: reply.data.records.map(renamed) } }
  },
  getDxQuestionCoInvalidPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<EnterpriseAppeal>>(`${base}/getDxQuestionCoInvalidPage/page`, query, waiting),
  getByInvalidId: (id: number | string) => request.get<EnterpriseAppeal>(`${base}/${path`getByInvalidId/${id}`}`),
  /** The number of invalid appeals stands beside the totals. */
  async getViewQuestionTotal() {
    const reply = await request.get<AppealTotals>(`${base}/getViewQuestionTotal`, undefined, waiting)
    const { pra } = reply as { pra?: { sl?: number | string } }
    return { ...reply, data: { ...reply.data, invalid: Math.trunc(Number(pra?.sl ?? 0)) } }
  },
  getViewQuestionEchart: () => request.list<AppealDeptStat>(`${base}/getViewQuestionEchart`, undefined, waiting),
  getViewQuestionType: () => request.list<AppealTypeStat>(`${base}/getViewQuestionType`, undefined, waiting),
  getViewQuestionConfident: () => request.list<AppealDeptStat>(`${base}/getViewQuestionConfident`, undefined, waiting),
}
