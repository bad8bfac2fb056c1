import { request, resource } from '@/utils/request'

/** A health report. */
export interface MonitorRecord {
  controlId: number | string
  controlName: string
  controlIdcard: string
  /** Degrees. */
  monitorResult: number | string
  /** Names joined by ",". */
  physicalSymptoms?: string | null
  createTime?: string | null
}

const base = 'control/dxcomonitor'
const quiet = { isPrompt: false, load: false }

export const coMonitorApi = {
  /** The latest comes last. */
  getList: (controlId: number | string) => request.search<MonitorRecord>(`${base}/getList`, { controlId }, quiet),
  addObj: resource<MonitorRecord>(base, quiet).addObj,
}
