import { get } from '@/config'
import { request, resource } from '@/utils/request'

/** A kind of event, with those that belong to it. */
export interface WorkEventType {
  id: number | string
  name: string
  /** What such an event is usually described as. */
  typeRemark?: string
  children?: WorkEventType[] | null
}

const base = 'core/workeventtype'

export const workEventTypeApi = {
  ...resource<WorkEventType>(base),
  getList: (query?: object) => request.list<WorkEventType>(`${base}/list`, query, { isPrompt: false }),
  /** Those that this deployment uses. */
  getTree: () =>
    request.list<WorkEventType>(`${base}/tree`, { areaPower: get('platformSystem').platformSub }, { isPrompt: false }),
}
