import type { Degrees, In } from './coordinates'

export interface Place {
  longitude: Degrees
  latitude: Degrees
}

const earthRadius = 6378.137
const radians = (degrees: Degrees) => (Number(degrees) * Math.PI) / 180

/** As the crow flies, to a tenth of a metre. */
export function kilometres(one: Place, other: Place) {
  const [from, to] = [radians(one.latitude), radians(other.latitude)]
  const turn = radians(one.longitude) - radians(other.longitude)
  const half = Math.sin((from - to) / 2) ** 2 + Math.cos(from) * Math.cos(to) * Math.sin(turn / 2) ** 2
  return Math.round(2 * Math.asin(Math.sqrt(half)) * earthRadius * 10_000) / 10_000
}

/** Of a way through all these places. */
export const lengthOf = (way: readonly Place[]) =>
  way.slice(1).reduce((length, place, before) => length + kilometres(way[before]!, place), 0)

/** A point that may not be known yet. */
export interface Spot extends In<'wgs84'> {
  lng?: Degrees
  lat?: Degrees
}

const isKnown = (spot?: Spot): spot is Required<Spot> =>
  [spot?.lng, spot?.lat].every((value) => value !== undefined && value !== '' && Number.isFinite(Number(value)))

/** To a hundred metres; nothing while one of the points is not known. */
export function kilometresAway(one?: Spot, other?: Spot) {
  if (!isKnown(one) || !isKnown(other)) return undefined
  const way = kilometres({ longitude: one.lng, latitude: one.lat }, { longitude: other.lng, latitude: other.lat })
  // By way of metres, or 1.25 would at times become 1.2.
  return Math.round(Math.round(way * 1000) / 100) / 10
}

export function distanceText(one?: Spot, other?: Spot) {
  const way = kilometresAway(one, other)
  return way === undefined ? '---' : `${way}km`
}
