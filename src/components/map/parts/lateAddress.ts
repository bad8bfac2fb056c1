import { onScopeDispose } from 'vue'
import { addressAt } from '@/platform/geocoder'
import { degreesOf, type MapPoint } from '@/utils/mapPoint'

/**
 * Takes a point that was chosen on the map. One that came without its address is called by its degrees, and taken again
 * once the address is found: whoever reads the record has to find the place all the same.
 */
export function withLateAddress<Point extends MapPoint>(take: (point: Point) => unknown) {
  let latest: Point | undefined
  onScopeDispose(() => (latest = undefined))

  return async (point: Point) => {
    latest = point
    if (point.address || !point.lng) return take(point)
    take({ ...point, address: degreesOf(point) })
    const isLatest = () => latest === point
    const { address, exact } = await addressAt(point, isLatest)
    if (address && isLatest()) take({ ...point, address, addressShow: exact })
  }
}
