import { type ApiResponse, path, request, type RequestOptions, resource } from '@/utils/request'

export interface PatrolRoute {
  id: number
  patrolName: string
  /** Until when a tour that begins now has to be over. */
  deadline: string
}

/** A checkpoint of a route. */
export interface PatrolSpot {
  id: number
  addressId: number
  spotName: string
  spotOrder: number
  /** WGS-84 degrees. */
  spotLng: number | string
  spotLat: number | string
  spotAddress?: string
  /** Metres around it from which it can be punched; without it from anywhere. */
  spotRange?: number | string | null
}

/** One user's way along a route. */
export interface PatrolTour {
  id: number
  addressId: number
  addressName: string
  startTime: string
  /** Set when all checkpoints are punched. */
  endTime?: string
  expirationTime: string
}

export interface PatrolPunch {
  id: number
  punchId: number
  spotId: number
  spotName: string
  createTime: string
}

/** How often somebody punched on a day of the month. */
export interface PunchDayCount {
  dayTime: number
  create_user_id: number
  create_user_name: string
  count: number
}

export interface NewPunch {
  spotId: number
  addressId: number
  spotName: string
  expirationTime: string
  spotCount: number
  long: number | string
  lat: number | string
  addressName: string
  /** Place on the route, from 0. */
  index: number
  /** The user wants to begin a new tour with it. */
  isCreateNew?: boolean
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const loud: RequestOptions = { isPrompt: true, load: true }

export const patrolRouteApi = {
  getAllAvailable: () => request.list<PatrolRoute>('cityservice/kqpatroladdress/getAllAvailable', undefined, quiet),
  getAvailableSpot: () => request.list<PatrolSpot>('cityservice/kqpatrolspot/getAvailableSpot', undefined, quiet),
}

export const patrolTourApi = {
  fetchList: resource<PatrolTour>('cityservice/kqpatrolpunch', loud).fetchList,
  /** The user's latest tour. */
  getOneByUserId: () => request.get<PatrolTour | null>('cityservice/kqpatrolpunch/getOneByUserId', undefined, quiet),
}

const punches = 'cityservice/kqpatrolpunchdetail'
export const patrolPunchApi = {
  fetchList: resource<PatrolPunch>(punches, loud).fetchList,
  /** `time`: a month, "2026-07". */
  getCountByDate: (query: { time: string; addressId: string }) =>
    request.list<PunchDayCount>(`${punches}/getCountByDate`, query, loud),
  /** What the user punched on the latest tour of a route; the tour itself comes as `pra`. */
  getRecently: (routeId: number) =>
    request.list<PatrolPunch>(`${punches}/getRecently/${path`${routeId}`}`, undefined, quiet) as Promise<
      ApiResponse<PatrolPunch[]> & { pra?: PatrolTour | null }
    >,
  /** Code 2: a new tour has to begin first. On the next tour the same is said again and is another punch. */
  pointPunch: (punch: NewPunch) => request.post(`${punches}/pointPunch`, punch, { ...quiet, once: false }),
}
