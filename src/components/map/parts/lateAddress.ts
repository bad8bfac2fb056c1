import { onScopeDispose, watch } from 'vue'
import { addressAt } from '@/platform/geocoder'
import { fillsIn, isEntered, usePage } from '@/platform/pages'
import type { Degrees } from '@/utils/coordinates'
import { degreesOf, type MapPoint } from '@/utils/mapPoint'

interface Held {
  lng?: Degrees | null
  lat?: Degrees | null
  address?: string | null
}

const isAt = ({ lng, lat }: Held, other: Held = {}) =>
  !!lng && !!lat && Number(lng) === Number(other.lng) && Number(lat) === Number(other.lat)

/**
 * Takes a point that was chosen on the map. One that came without its address is called by its degrees, and taken again
 * once the address is found: whoever reads the record has to find the place all the same.
 * `held` tells the point as the record has it, without an address where nothing is to be changed.
 */
export function withLateAddress<Point extends MapPoint>(take: (point: Point) => unknown, held: () => Held) {
  const page = usePage()
  let latest: Point | undefined
  onScopeDispose(() => (latest = undefined))

  async function find(point: Point, found = () => {}) {
    latest = point
    const isLatest = () => latest === point
    const { address, exact } = await addressAt(point, isLatest)
    if (!address || !isLatest()) return
    found()
    take({ ...point, address, addressShow: exact })
  }

  /** Takes the place of the degrees that were kept. */
  const goOn = () => void (isEntered(page) && fillsIn(page))
  // The phone may have ended the app before the address was found.
  watch(
    held,
    (point) => {
      const { lng, lat, address } = point
      if (lng && lat && address === degreesOf({ lng, lat }) && !isAt(point, latest))
        void find({ lng, lat, address, addressShow: false } as Point, goOn)
    },
    { immediate: true },
  )

  return (chosen: Point) => {
    const { lng, lat } = held()
    // The map gives its start back as text. Whoever only looked at it has not changed the record.
    const point = isAt({ lng, lat }, chosen) ? { ...chosen, lng: lng!, lat: lat! } : chosen
    latest = point
    if (point.address || !point.lng) return take(point)
    take({ ...point, address: degreesOf(point) })
    return find(point)
  }
}
