import { type PageQuery, type PageResult, request } from '@/utils/request'

/** A round of nucleic-acid screening: who is still to be verified in it, and who has been. */
export interface NucleicBatch {
  id: number | string
  batch: string
  createTime: string
  /** Of those who missed the test. */
  qjdhs?: number
  qjyhs?: number
  /** Of those who are new in the area. */
  zldhs?: number
  zlyhs?: number
}

interface ScreeningCounts {
  /** Missed the test, new in the area, and verified. */
  awaitDetectedCount?: number
  awaitAddCount?: number
  isDetectedCount?: number
}

const base = 'epidemiccontrol/dxnucleicacidmain'
const quiet = { isPrompt: false, load: false }

export const nucleicMainApi = {
  getEachCount: () => request.get<ScreeningCounts | null>(`${base}/getEachCount`, undefined, quiet),
  appPage: (query: PageQuery) => request.get<PageResult<NucleicBatch>>(`${base}/appPage`, query, quiet),
}
