import { type PageQuery, type PageResult, path, request, type RequestOptions } from '@/utils/request'
import { readJson } from '@/utils/readJson'
import { timeText } from '@/utils/time'

type Id = number | string

/** What happened in the area of a grid worker, who is told by residents, by others or by what he sees himself. */
export interface WorkEvent {
  id: number
  eventCode: string
  createTime: string
  /** 1 a resident's report, 2 registered at a desk, 3 from another office, 8 handled on the spot. */
  eventSource: number
  /** 0 not accepted yet, 1 in progress, 2 suspended, 8 finished, 9 refused, 10 revoked. */
  eventState: number
  eventEscalationChannel?: number
  /** Whoever reported it, by the account and as typed. */
  eventUserId: number
  eventUserName: string
  eventUserIdcard: string
  eventUserTel: string
  deptId: number
  typeId: Id
  /** The type's names from the top down, joined by ",". */
  fullName: string
  eventOccurTime: string | number
  /** 1 by telephone, 2 on a visit, 3 at the desk, 9 in another way. */
  eventAcceptanceSource?: Id
  eventOccurAddress: string
  eventOccurMapAddress: string
  eventOccurMapType: number
  /** Degrees, WGS-84. */
  eventOccurMapLon: Id
  eventOccurMapLat: Id
  /** The grid that holds the point. */
  eventWgId: Id
  /** The grid worker whom a resident asks. */
  eventReceiveUserId?: Id
  /** The user may accept or refuse it, also for a colleague. */
  mayAnswer?: boolean
  eventReceiveUserName?: string
  eventOccurDescribe: string
  /** JSON text of `{ resultText }`. */
  eventHandleInfo: string
  /** What it holds, in forms and views. */
  resultText?: string
  /** JSON text of `SysFile[]`. */
  eventOccurAttachfile: string
  /** JSON text of an object. */
  eventOccurFormData: string
  eventQxName?: string
  eventJdName?: string
  eventSqName?: string
  /** The workflow instance that carries it. */
  ywId?: number | null
  /** How far it has come, from 1; see `phases`. */
  eventNode?: number
  eventDemo?: Flag
  eventUrgent?: Flag
  eventLegacy?: Flag
  eventIntervene?: Flag
  eventFocus?: Flag
  /** Why it was refused: an entry of the dictionary `not_acceptance`, and words. */
  eventNotEscalation?: Id
  eventNotEscalationRemark?: string
  /** One to five stars. */
  evaluateNum?: number
  evaluateExplain?: string
  /** Empty until it is rated. */
  evaluateTime?: string | null
}
type Flag = number | string | boolean | null

export const phases = ['上报', '接办', '会商', '处置', '反馈', '评价']

/** An event from the server as forms and views take it. */
export const unpack = <Event extends Partial<WorkEvent>>(event: Event): Event => ({
  ...event,
  resultText: readJson<{ resultText?: string }>(event.eventHandleInfo)?.resultText ?? '',
})

export const pack = ({ resultText = '', ...event }: Partial<WorkEvent>): Partial<WorkEvent> => ({
  ...event,
  eventOccurTime: timeText(event.eventOccurTime),
  eventHandleInfo: JSON.stringify({ resultText }),
  eventOccurAttachfile: event.eventOccurAttachfile || '[]',
  eventOccurFormData: event.eventOccurFormData || '{}',
})

const base = 'core/workeventinfo'
const quiet: RequestOptions = { isPrompt: false, load: false }
const slow: RequestOptions = { ...quiet, timeout: 90_000 }

export type Refusal = Pick<WorkEvent, 'id' | 'eventNotEscalation' | 'eventNotEscalationRemark'>
export type Rating = Pick<WorkEvent, 'id' | 'evaluateNum' | 'evaluateExplain'>

export const workEventInfoApi = {
  /** A resident's report to a grid worker. */
  escalation: (event: Partial<WorkEvent>) => request.post(`${base}/escalation`, pack(event), slow),
  /** What was handled on the spot. */
  realtime: (event: Partial<WorkEvent>) => request.post(`${base}/realtime`, pack(event), slow),
  getNotescalation: (refusal: Partial<Refusal>) => request.post(`${base}/notescalation`, refusal, slow),
  /** Accepts a report. */
  getAcceptance: (id: Id) =>
    request.get(path`core/workeventinfo/acceptance/${id}`, undefined, { ...quiet, once: true }),
  evaluate: (rating: Partial<Rating>) => request.post(`${base}/evaluate`, rating, quiet),
  fetchList: (query: PageQuery) => request.get<PageResult<WorkEvent>>(`${base}/getWorkEventInfoPage`, query, quiet),
  myescalation: (query: PageQuery) => request.get<PageResult<WorkEvent>>(`${base}/myescalation`, query, quiet),
  getObj: (id: Id) => request.get<WorkEvent | null>(path`core/workeventinfo/${id}`, undefined, quiet),
  /** The event that a workflow instance carries, once there is one. */
  getByYwId: (id: Id) => request.get<WorkEvent | null>(path`core/workeventinfo/ywid/${id}`, undefined, quiet),
}
