import { onScopeDispose } from 'vue'
import { addressAt } from '@/platform/geocoder'
import type { MapPoint } from '@/utils/mapPoint'

/** Takes a point that was chosen on the map, and takes it again once the address is found that it came without. */
export function withLateAddress<Point extends MapPoint>(take: (point: Point) => unknown) {
  let latest: Point | undefined
  onScopeDispose(() => (latest = undefined))

  return async (point: Point) => {
    latest = point
    take(point)
    if (point.address || !point.lng) return
    const isLatest = () => latest === point
    const { address, exact } = await addressAt(point, isLatest)
    if (address && isLatest()) take({ ...point, address, addressShow: exact })
  }
}
