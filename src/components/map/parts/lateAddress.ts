import { onScopeDispose } from 'vue'
import { addressAt } from '@/platform/geocoder'
import type { Degrees } from '@/utils/coordinates'
import { degreesOf, type MapPoint } from '@/utils/mapPoint'

/**
 * Takes a point that was chosen on the map. One that came without its address is called by its degrees, and taken again
 * once the address is found: whoever reads the record has to find the place all the same.
 * `before` tells the degrees of the former one, as the record has them.
 */
export function withLateAddress<Point extends MapPoint>(
  take: (point: Point) => unknown,
  before: () => [lng?: Degrees | null, lat?: Degrees | null],
) {
  let latest: Point | undefined
  onScopeDispose(() => (latest = undefined))

  return async (chosen: Point) => {
    const [lng, lat] = before()
    // The map gives its start back as text. Whoever only looked at it has not changed the record.
    const isUnmoved = lng && lat && Number(lng) === Number(chosen.lng) && Number(lat) === Number(chosen.lat)
    const point = isUnmoved ? { ...chosen, lng, lat } : chosen
    latest = point
    if (point.address || !point.lng) return take(point)
    take({ ...point, address: degreesOf(point) })
    const isLatest = () => latest === point
    const { address, exact } = await addressAt(point, isLatest)
    if (address && isLatest()) take({ ...point, address, addressShow: exact })
  }
}
