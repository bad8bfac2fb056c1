import type { YwMain } from '@/api/core/workflowywmain'
import { path, request, type RequestOptions, resource } from '@/utils/request'
import type { SysFile } from '@/utils/uploadFile'

/** What a resident or worker has reported, as the city handles it. */
export interface EventInfo {
  id: number
  /** The workflow instance that carries it; none for an event that was recorded when all was done. */
  mainId?: number | null
  workflowCode: string
  eventCode: string
  /** As that of the instance. */
  mainType: YwMain['ywState']
  /** The kind of event: the code of the type below which its own type lies. */
  typeModel: string
  typeCode: string
  typeName: string
  /** The type's own code, then those above it, joined by ",". */
  typeFullCode: string
  areaId: number | ''
  /** From the street down, joined by "/". */
  areaName: string
  description: string
  solution?: string
  fsTime: string | number
  fsAddress: string
  lon?: number | string
  lat?: number | string
  address?: string
  mapType?: string
  /** JSON text of `SysFile[]`. */
  attachments?: string | null
  userName: string
  userTel: string
  userIdcard: string
  /** JSON text of the three above. */
  userInfo: string
  source: string
  channel: string
  eventUrgent: number | string
  eventSupervise?: string
  isDemo?: string
  eventLegacy?: string
  eventDqnodeNames: string
  eventDqblrNames: string
  /** The phase: see `phases`. */
  taskGroup: string
  evaluate?: number
  evaluateType?: string
  evaluateExplain?: string
  evaluateTime?: string
  createUserId: number
  createUserName: string
  createDeptName: string
  createTime: string
  voiceMessage?: SysFile | null
  /** JSON text of what only some kinds have. */
  qtJson?: string
  /** Of disputes: when it was looked into, where it came from, and whether it has been mediated. */
  shijianTime?: string
  caseSource?: string
  caseConciliation?: string
  eventType1?: string
  /** Of disputes: the grid worker, and the unit that answers for it with whom to ask there. */
  huajieWanggeyuanName?: string
  huajieWanggeyuanTel?: string
  huajieZuzhi?: string
  huajieZerenrenName?: string
  huajieZerenrenTel?: string
  /** Whether it is settled: 0 or 1. */
  huajieChenggong?: number | string
}

export const phases = ['吹哨', '报到', '会商', '落实', '反馈', '评价']

const quiet: RequestOptions = { isPrompt: false, load: false }
const base = 'cityservice/eventinfo'
const statistics = 'cityservice/eventinfostatistics'
const plain = resource<EventInfo>(base)

export const eventInfoApi = {
  fetchList: resource<EventInfo>(base, quiet).fetchList,
  addObj: plain.addObj,
  putObj: plain.putObj,
  getObjByMainId: (id: number | string) => request.get<EventInfo | null>(`${base}/${path`getObjByMainId/${id}`}`),
  /** Who could handle an event of this department; `userType` is JSON text. */
  getDeptByUserInfo: (query: { deptId: number; userType: string }) =>
    request.list<object>(`${base}/getDeptByUserInfoNew`, query),

  /** Reported on each of the last days, and of those still in progress. */
  getDataGroupByWeek: () =>
    request.list<{ time: string; total: number; blz: number }>(`${statistics}/getDataGroupByWeek`),
  /** Kinds of events, and how many of each are finished. */
  getEventTypeNumByTimeType: (timeType: 'today' | 'week' | 'month' | 'year') =>
    request.list<{ name: string; total: number; ybj: number }>(`${statistics}/getEventTypeNumByTimeType`, {
      timeType,
    }),
}
