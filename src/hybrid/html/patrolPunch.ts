import type { PatrolSpot } from '@/api/cityservice/kqpatrolpunch'
import { noPosition } from '@/core/patrol'
import { offer, post } from './core/bridge'
import { createMap, defaultCentre, dot, isPoint, plainPin } from './core/mapKit'
import type { Point } from '@/utils/coordinates'
import { mapElement, tell } from './core/page'
import { readQuery } from './core/query'

/** The checkpoints of a patrol route. The page that shows the map decides what can be punched; this only draws. */
const { long: lng, lat } = readQuery()
let here = ([{ lng, lat }] as Partial<Point>[]).find(isPoint)
const map = createMap(mapElement(), here ?? defaultCentre(), 13)

let spots: PatrolSpot[] = []
/** Ids: two checkpoints may have one name. */
let near: PatrolSpot['id'][] = []
let punched: PatrolSpot['id'][] = []
let chosen: PatrolSpot | undefined

const pointOf = ({ spotLng, spotLat }: PatrolSpot): Point => ({ lng: spotLng, lat: spotLat })
const colourOf = ({ id }: PatrolSpot) => {
  if (punched.includes(id)) return 'black'
  return near.includes(id) ? 'green' : 'blue'
}

function draw() {
  map.clear()
  const radius = Math.trunc(Number(chosen?.spotRange))
  if (chosen && radius) map.circle(pointOf(chosen), radius)
  if (here) map.mark(here, dot)
  for (const spot of spots) {
    map.mark(pointOf(spot), plainPin, () => post({ action: 'clickPoint', data: { id: spot.id } }))
    map.label(pointOf(spot), spot.spotName, colourOf(spot))
  }
}

offer({
  changeAddress({ data: routes, index }: { data: PatrolSpot[][]; index: number }) {
    if (!routes[index]) return
    // One that can be punched anywhere may lie nowhere.
    spots = routes[index].filter((spot) => isPoint(pointOf(spot)))
    ;[near, punched, chosen] = [[], [], undefined]
    draw()
  },
  clickPoint(spot: PatrolSpot) {
    if (!isPoint(pointOf(spot))) return tell('该打卡点没有设置位置')
    chosen = spot
    draw()
    // Farther off its circle would not be seen.
    map.moveTo(pointOf(spot), Math.max(map.zoom(), 16))
  },
  currentPoint({ long, lat, near: now }: { long: number; lat: number; near: typeof near }) {
    here = { lng: long, lat }
    near = now
    draw()
  },
  returnCurrent: () => (here ? map.panTo(here) : tell(noPosition, 3000)),
  labelChange({ punched: done }: { punched: typeof punched }) {
    if (done.length) punched = done
    draw()
    if (spots.length) map.fit(spots.map(pointOf))
  },
})
post({ action: 'onReady' })
