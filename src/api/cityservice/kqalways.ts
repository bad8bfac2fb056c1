import { type PageQuery, type PageResult, request, type RequestOptions, resource } from '@/utils/request'
import type { Place } from '@/utils/distance'

export interface TrackPoint extends Place {
  createTime: string
}

/** One patrol of a staff member. */
export interface PatrolGroup {
  id: number
  createUserId: number
  createUserName: string
  createTime: string
  typeModel: string
  startTime: string
  /** Absent while it is under way. */
  endTime?: string
  startAddress?: string
  endAddress?: string
}

/** What a patrol recorded: a point of its track, or what became known of it. */
export type PatrolEntry = { groupId: string } & (
  TrackPoint | Partial<Pick<PatrolGroup, 'startAddress' | 'endAddress' | 'endTime'>>
)

/** All patrols of one day. */
export interface PatrolDay {
  searchDate: string
  alwaysCount: number
  sumDistance: string
  sumSecond: number
}

const waiting: RequestOptions = { isPrompt: false, load: true }
const quiet: RequestOptions = { isPrompt: false, load: false }

export const alwaysApi = {
  /** The page tells what it means when there is no network. */
  start: (from: Place & { typeModel: string }) =>
    request.post<PatrolGroup>('cityservice/kqalways/startAndSave', from, { ...waiting, silent: true, once: 'start' }),
  findAllByGroupId: (groupId: string) =>
    request.get<TrackPoint[]>('cityservice/kqalways/getKqAlwaysByAll', { groupId }, waiting),
  /** Sent as the patrol goes: nobody waits for it. */
  saveSsjkAll: (entries: PatrolEntry[]) =>
    request.post('cityservice/kqalways/saveSsjkAll', entries, { ...quiet, silent: true }),
}

const plain = resource<PatrolGroup>('cityservice/kqalwaysgroup', quiet)
export const alwaysGroupApi = {
  fetchList: plain.fetchList,
  updateObj: plain.putObj,
  fetchListByMapper: (query: Partial<PageQuery>) =>
    request.get<PageResult<PatrolDay>>('cityservice/kqalwaysgroup/pageByMapper', query, quiet),
}
