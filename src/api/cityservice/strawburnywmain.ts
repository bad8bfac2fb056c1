import { request, resource } from '@/utils/request'

/** A plan to burn crop stubble and fields, from its filling to the archive. Areas are in mu. */
export interface StrawburnPlan {
  id: number
  deptId: number | string
  deptName: string
  sbUserId: number | string
  sbUserName: string
  sbTime: string
  sbYear: string
  ywNumber: string
  /** Stubble, upland and lowland, and both together: as planned… */
  planCcNum: number | string
  planGdwdNum: number | string
  planZlNum: number
  remarks: string
  /** The village's ledger of areas; its data as JSON text. */
  ledgerId: number
  ledgerJson: string
  /** When the city's office allows it. */
  burnTime: string | null
  /** …and as burned. */
  actualCcNum: number | string
  actualGdwdNum: number | string
  actualZlNum: number
  completeExplain: string
  /** Picture paths, joined by ",". */
  completeAttachment: string
  auditExplain: string
  auditAttachment: string
  /** 0 waits for the township, 40 for the village to burn, 50 to be confirmed. */
  stepCode?: number | string
  stepName: string
  /** The plan that was refused and reported anew as this one; after several refusals the first. */
  formerId?: number | string
  /** "待批复", "已批复", "已归档". */
  blState: string
}

/** What a village has to burn, has planned and has burned. */
export interface VillageLedger {
  total: number
  typeJH: number
  typeSJ: number
  ledgerId: number
  ledgerJson: unknown
}

export interface StrawburnTotals {
  yscSum: number
  /** Plans that wait, are approved, are archived, and the share of those approved in percent. */
  dpfCount: number
  ypfCount: number
  ygdCount: number
  pfl: number
  /** Areas planned for and burned today. */
  todayPl: number
  todayAct: number
}

/** One district: its ledger and what of it is burned. */
export interface StrawburnArea {
  deptName: string
  zmj: number
  yscmj: number
  ccmj: number
  gdwdmj: number
}

const base = 'cityservice/strawburnywmain'
const ledger = 'cityservice/strawburnvillageledger'
const quiet = { isPrompt: false, load: false }
const { getObj, delObj } = resource<StrawburnPlan>(base)
const { fetchList, addObj } = resource<StrawburnPlan>(base, quiet)
const { putObj } = resource<StrawburnPlan>(`${base}/`, quiet)

/** Takes the plan to its next step. */
const step = (name: string) => (plan: StrawburnPlan) => request.post(`${base}/${name}`, plan, quiet)

export const strawburnApi = {
  fetchList,
  getObj,
  addObj,
  putObj,
  delObj,
  /** The text "true": plans may be made for tomorrow. */
  checkProhibitPeriod: () =>
    request.post<string>('cityservice/strawburnprohibitperiod/checkProhibitPeriod', undefined, {
      isPrompt: true,
      load: true,
    }),
  getXzjCareful: step('getXzjCareful'),
  getSjbcCareful: step('getSjbcCareful'),
  getGdbjCareful: step('getGdbjCareful'),
  getLedgerData: (sqId?: number | string) =>
    request.post<VillageLedger | null>(`${ledger}/getLedgerData`, { sqId }, quiet),
  getStrawburnvillageledger: resource<object>(ledger).getObj,
  getLedgerTotal: () =>
    request.post<{ total: number; cc: number; gdwd: number }>(`${ledger}/getLedgerTotal`, {}, quiet),
  getReplyTotal: () => request.post<StrawburnTotals>(`${base}/getReplyTotal`, {}, quiet),
  getViewStrawburnJgczqk: () =>
    request.list<{ deptId: number; deptName: string; dpf: number; ypf: number; yscmj: number }>(
      `${base}/getViewStrawburnJgczqk`,
    ),
  getViewStrawburnJgdrsb: () => request.list<{ deptName: string; sl: number }>(`${base}/getViewStrawburnJgdrsb`),
  getViewStrawburnJgsctj: () => request.list<StrawburnArea>(`${base}/getViewStrawburnJgsctj`),
}
