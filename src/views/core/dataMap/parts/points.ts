import { shallowRef } from 'vue'
import type { DataAppRecord, PointQuery } from '@/api/core/dataappinfo'
import type { FilterDef } from '@/components/uni-list/filters'
import { settings } from '@/config/settings'
import type { ServicePoint } from '@/hybrid/html/core/servicePoint'
import { locate } from '@/platform/location'
import { useDeptStore, wayTo } from '@/store/dept'
import { useUserStore } from '@/store/user'
import type { Spot } from '@/utils/distance'
import { inTime } from '@/utils/inTime'
import type { MapPoint } from '@/utils/mapPoint'
import { readJson } from '@/utils/readJson'
import type { ApiResponse } from '@/utils/request'

/** What a list of points is asked for: a district, a kind and a part of a title or address. */
export type Asked = Pick<PointQuery, 'deptIdAll' | 'type' | 'address'>

/** What a page with a list exposes for the map above it: all points of a district, if it has them. */
export type PointsOf = (asked: Asked) => Promise<ApiResponse<ServicePoint[] | null>> | undefined

/** A record with its fields, and where it lies: their field `place` holds a point of the map or just an address. */
export function pointOf({ appInfo, ...record }: DataAppRecord, title: string, place: string): ServicePoint {
  const fields = readJson<Record<string, string>>(appInfo) ?? {}
  const point = readJson<MapPoint>(fields[place])
  // One that was taken where no address could be looked up is a place all the same.
  const where =
    Object(point) === point
      ? { ...point, address: point!.address || '无' }
      : { lng: undefined, lat: undefined, address: fields[place] || '无' }
  return { ...record, ...fields, titleName: fields[title], ...where }
}

/** Some records hold the word "undefined" for a point that nobody has chosen. */
export const isPlaced = ({ lng, lat, address }: ServicePoint) => !!(Number(lng) && Number(lat) && address)

/** Where the user is, who may walk on. The phone may take long to say, as indoors or when it first asks for the right. */
export function useOwnPlace() {
  const own = shallowRef<Spot>()
  let looking: Promise<boolean> | undefined
  /** Nobody waits for a slow phone a second time: what comes late counts as soon as it is there. */
  let patience = 2000
  async function look() {
    looking ??= locate()
      .then(({ longitude: lng, latitude: lat }) => {
        own.value = { lng, lat }
        return true
      })
      .finally(() => (looking = undefined))
    if (!(await inTime(looking, patience))) patience = 0
  }
  return { own, look }
}

/** The districts, of which the user's own is chosen at first, or else the third. */
export async function districtFilter(): Promise<{ filter: FilterDef; chosen: number[] }> {
  const { districts } = settings
  const { deptId } = useUserStore().userInfo ?? {}
  const above = deptId
    ? wayTo(
        deptId,
        await useDeptStore()
          .getDept()
          .catch(() => ({})),
      )
    : []
  const own = above.map((dept) => districts.findIndex(({ id }) => id === dept.deptId)).findLast((place) => place >= 0)
  const option = districts.map(({ id, name }) => ({ name, value: id }))
  return {
    filter: { type: 'deptIdAll', name: '区县', searchType: 'hierarchy-column', option },
    chosen: [own ?? (districts.length > 2 ? 2 : 0)],
  }
}
