import { request } from '@/utils/request'

/** Asks for more time for a step. */
export interface DelayRequest {
  ywId: number | string
  streamId: number | string
  day: number
  /** The days in hours. */
  delayDuration: number
  delayReason: string
  /** "待审核" waits for an approval, "已审核" holds at once, "不审核" is decided by a workflow. */
  auditStatus: string
}

export interface Delay extends DelayRequest {
  id: number
}

const base = 'core/workflowywdelay'

export const workflowYwDelayApi = {
  getInfo: (query: Pick<DelayRequest, 'ywId' | 'streamId'>) =>
    request.list<Delay>(`${base}/getInfo`, query, { silent: true }),
  /** Where a workflow decides, the answer names the instance to show next. */
  addObj: (body: DelayRequest) => request.post<{ id: number } | null>(base, body),
}
