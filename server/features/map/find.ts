/*
 * Turns points into addresses and texts into places, all from the city plan. Points become spots
 * in columns and rows first, since streets, distances and house numbers are reckoned in those.
 * houseNumber and numbered are each other's inverse and share numbersInBlock and endOf, so a
 * change to one has to be made in the other. Whatever is found passes through foundAt, which works
 * out its address from its position.
 */
import {
  apart,
  areas,
  communities,
  communityAt,
  inTown,
  landmarks,
  middleOf,
  nearest,
  parkAt,
  parks,
  placesAround,
  type Point,
  pointAt,
  reach,
  type Spot,
  spotAt,
  type Street,
  streets,
  towns,
} from '../../city/plan'
import { city } from '../../city/places'

export interface Found extends Point {
  name: string
  address: string
}

/**
 * Both sides of a street together: 20 odd and 20 even numbers for each unit of length.
 */
const numbersInBlock = 40
const endOf = ({ upright }: Street) => (upright ? reach.rows : reach.columns)

/** On the nearest street: odd on one side, even on the other. */
function houseNumber(spot: Spot): string {
  // Each entry is the street, the signed distance to it and the position along it; the sign later
  // decides the side.
  const [street, away, along] = streets
    .map((way): [Street, number, number] =>
      way.upright ? [way, spot.column - way.at, spot.row] : [way, spot.row - way.at, spot.column],
    )
    .reduce((near, way) => (Math.abs(way[1]) < Math.abs(near[1]) ? way : near))
  const end = endOf(street)
  // Counted from the low end of the street: 2.5 units from there gives floor(2.5 * 40 / 2) = 50
  // pairs, so number 101 on the negative side and 102 on the other. Positions beyond an end are
  // held at that end.
  const pairs = Math.floor(((Math.min(Math.max(along, -end), end) + end) * numbersInBlock) / 2)
  return `${street.name}${pairs * 2 + (away < 0 ? 1 : 2)}号`
}

/** Without the name of a shop or a home. Empty where the sample country ends. */
export function houseAt(point: Point): string {
  const spot = spotAt(point)
  // join leaves out what is undefined, so a spot without a community or a park needs no case of
  // its own.
  if (inTown(spot)) return [city, ...(communityAt(spot)?.above ?? []), houseNumber(spot), parkAt(spot)?.name].join('')
  const town = nearest(towns, spot, 60)
  return town ? [city, ...town.above, town.name, nearest(town.villages, spot, 3)?.name].join('') : ''
}

/** Names what stands there. */
export function addressAt(point: Point): string {
  const spot = spotAt(point)
  // In a park nothing is added, because houseAt has already put the park's name at the end.
  const place = inTown(spot) && !parkAt(spot) && nearest(placesAround(spot, 1), spot, 0.12)
  return houseAt(point) + (place ? place.name : '')
}

function foundAt(name: string, spot: Spot): Found {
  const point = pointAt(spot)
  return { name, address: addressAt(point), ...point }
}

/** Places around a point, the nearest first. */
export function nearby(point: Point, most: number): Found[] {
  const spot = spotAt(point)
  const places = [...placesAround(spot, 2), ...towns.flatMap((town) => [town, ...town.villages])]
  return places
    .filter((place) => apart(place, spot) < 6)
    .toSorted((one, other) => apart(one, spot) - apart(other, spot))
    .slice(0, most)
    .map((place) => foundAt(place.name, place))
}

/**
 * Built once on loading. The order counts: among names that fit a keyword equally well, the
 * earlier entry wins. The Set drops places that are both a landmark and part of a block.
 */
const everyPlace: (Spot & { name: string })[] = [
  ...[...areas, ...communities, ...parks].map((area) => ({ name: area.name, ...middleOf(area) })),
  ...streets.map(({ name, at, upright }) =>
    upright ? { name, column: at, row: 0.5 } : { name, column: 0.5, row: at },
  ),
  ...towns.flatMap((town) => [town, ...town.villages]),
  ...new Set([...landmarks, ...placesAround({ column: 0, row: 0 }, reach.columns + 1)]),
]

/** "人民路128号" lies on its street. */
function numbered(text: string): Found | undefined {
  const street = streets.find(({ name }) => text.includes(name))
  // Digits must follow the street's name directly. No street or no digits gives NaN, which is
  // turned away below together with number 0.
  const number = Number(street && text.split(street.name)[1]?.match(/^(\d+)号?/)?.[1])
  if (!street || !number) return undefined
  // The half puts the spot inside the stretch of its pair: 101 gives 100.5 / 40 = 2.5125 units
  // from the low end, which houseNumber counts as pair 50 again. Numbers too high for the street
  // end up at its end.
  const along = Math.min((number - 0.5) / numbersInBlock - endOf(street), endOf(street))
  const beside = street.at + (number % 2 ? -0.04 : 0.04)
  const spot = street.upright ? { column: beside, row: along } : { column: along, row: beside }
  return foundAt(`${street.name}${number}号`, spot)
}

/** What a keyword or an address may mean, the best first. */
export function search(text: string, most: number): Found[] {
  const word = text.replace(city, '').replace(/\s/g, '')
  // A text of nothing but the city's name means the city itself; a blank one finds nothing.
  if (!word) return text.trim() ? [foundAt(city, { column: 0, row: 0 })] : []
  const fits = [
    (name: string) => name === word,
    (name: string) => name.startsWith(word),
    (name: string) => name.includes(word),
    (name: string) => word.endsWith(name),
  ]
  // A Set keeps the first position of a place, so one that fits in several ways ranks by its best.
  // The last way finds a place whose name ends a full address.
  const places = new Set(fits.flatMap((fit) => everyPlace.filter(({ name }) => fit(name))))
  const exact = numbered(word)
  // Cut before foundAt, so that addresses are worked out for few places, and again because the
  // exact number may have come on top.
  return [...(exact ? [exact] : []), ...[...places].slice(0, most).map((place) => foundAt(place.name, place))].slice(
    0,
    most,
  )
}
