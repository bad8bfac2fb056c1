import { request } from '@/utils/request'

/** What one unit has made of the calls to the mayor's telephone office: `zj…` since January, `dq…` today. */
export interface HotlineHandleRecord {
  name: string
  type: string
  /** Accepted. */
  zjzsljs: number
  dqzsljs: number
  /** Answered at once. */
  zjjsjd: number
  dqjsjd: number
  /** Handled in the back office, and of those finished. */
  zjhtblzs: number
  dqhtblzs: number
  zjbjfkjs: number
  dqbjfkjs: number
  /** Red cards, overdue, unsatisfied. */
  zjhp: number
  dqhp: number
  zjcq: number
  dqcq: number
  zjbmy: number
  dqbmy: number
}

export const livelihoodProblemHandleApi = {
  /** `handle` is JSON text of `{ data: HotlineHandleRecord[] }`. */
  getLastOneInfo: () =>
    request.get<{ handle?: string }>('cityservice/livelihoodproblemhandle/lastOneInfo', undefined, {
      isPrompt: false,
      load: false,
    }),
}
