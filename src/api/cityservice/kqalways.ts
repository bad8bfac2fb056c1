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

/**
 * What a patrol recorded: a point of its track, its end, an address. Times are seconds since its start, because a
 * phone's clock can be wrong. Of what arrives twice the number tells, where a full phone could give one.
 */
export type PatrolEntry = { groupId: string; no?: number } & (
  (Place & { seconds: number }) | { endSeconds: number } | Partial<Pick<PatrolGroup, 'startAddress' | 'endAddress'>>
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
  /** The page tells what it means when there is no network. A later try is a patrol of its own. */
  start: (from: Place & { typeModel: string }) =>
    request.post<PatrolGroup>('cityservice/kqalways/startAndSave', from, { ...waiting, silent: true, once: false }),
  findAllByGroupId: (groupId: string) =>
    request.list<TrackPoint>('cityservice/kqalways/getKqAlwaysByAll', { groupId }, waiting),
  /**
   * Sent as the patrol goes: nobody waits for it. Some servers tell for how many seconds the one under way has lasted:
   * after a lost reply, the first answer would not do.
   */
  saveSsjkAll: (entries: PatrolEntry[]) =>
    request.post<{ seconds?: number } | null>('cityservice/kqalways/saveSsjkAll', entries, {
      ...quiet,
      silent: true,
      once: false,
    }),
}

const plain = resource<PatrolGroup>('cityservice/kqalwaysgroup', quiet)
export const alwaysGroupApi = {
  fetchList: plain.fetchList,
  updateObj: plain.putObj,
  fetchListByMapper: (query: Partial<PageQuery>) =>
    request.get<PageResult<PatrolDay>>('cityservice/kqalwaysgroup/pageByMapper', query, quiet),
}
