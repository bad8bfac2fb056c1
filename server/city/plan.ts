import { places } from './places'

/**
 * The ground of the sample city, from which both the map pictures and the geocoder are made. Its streets are the whole columns and
 * rows of a grid of blocks; the ground bends them, so that the town looks grown. Everything is computed, nothing stored.
 */
export interface Point {
  lon: number
  lat: number
}

/** Column (to the east) and row (to the north) counted in blocks from the middle of the town. */
export interface Spot {
  column: number
  row: number
}

export interface Bounds {
  west: number
  south: number
  east: number
  north: number
}

export const middleOf = ({ west, south, east, north }: Bounds): Spot => ({
  column: (west + east) / 2,
  row: (south + north) / 2,
})

export interface Place extends Spot {
  name: string
  kind: 'office' | 'health' | 'school' | 'traffic' | 'leisure' | 'shop' | 'home'
}

export const centre: Point = { lon: 121, lat: 43 }
const block = { lon: 0.008, lat: 0.006 }
/** Blocks from the middle to the edge of the town. */
export const reach = { columns: 7, rows: 6 }

const bendEast = (row: number) => 0.002 * Math.sin(row / 2)
const bendNorth = (lon: number) => 0.0035 * Math.sin((lon - centre.lon) * 50)

export function pointAt({ column, row }: Spot): Point {
  const lon = centre.lon + column * block.lon + bendEast(row)
  return { lon, lat: centre.lat + row * block.lat + bendNorth(lon) }
}

export function spotAt({ lon, lat }: Point): Spot {
  const row = (lat - centre.lat - bendNorth(lon)) / block.lat
  return { column: (lon - centre.lon - bendEast(row)) / block.lon, row }
}

/** About how far apart, in blocks. */
export const apart = (one: Spot, other: Spot) => Math.hypot(one.column - other.column, one.row - other.row)

/** The same number from 0 up to `size` each time for the same place. */
export function pick(size: number, ...seeds: number[]): number {
  let hash = 2166136261
  for (const seed of seeds) hash = Math.imul(hash ^ Math.round(seed * 8), 16777619) ^ (hash >>> 13)
  return (hash >>> 4) % size
}

export interface Street {
  name: string
  /** The column or row that it follows. */
  at: number
  upright: boolean
  main: boolean
}

const upright =
  '西环路 松岭路 明德路 青年路 学府路 文化路 建设路 中心大街 和平路 解放路 工业路 迎宾路 光明路 新华路 东环路'
const level = '南环路 站前路 兴业路 康宁路 滨河南路 滨河北路 人民路 府前路 友谊路 长青路 体育路 科技路 北环路'
const streetsOf = (names: string, isUpright: boolean): Street[] =>
  names.split(' ').map((name, index, all) => {
    const at = index - (all.length - 1) / 2
    return { name, at, upright: isUpright, main: /环路|大街|人民|学府|迎宾|兴业|长青/.test(name) }
  })

export const streets = [...streetsOf(upright, true), ...streetsOf(level, false)]

/** The river flows between two rows, with a green bank on either side. */
export const river = { name: '澜河', from: -1.74, to: -1.26 }
export const railway = { row: -5.5 }

interface Park extends Bounds {
  name: string
  lake?: Spot & { size: number }
}

export const parks: Park[] = [
  { name: '人民公园', west: 1, south: 1, east: 3, north: 3, lake: { column: 2.1, row: 1.9, size: 0.45 } },
  { name: '梅岭森林公园', west: 5, south: 4, east: 7, north: 6 },
  { name: '体育公园', west: -5, south: 3, east: -4, north: 4 },
  { name: '望湖公园', west: -7, south: -4, east: -5, north: -2, lake: { column: -6, row: -3, size: 0.7 } },
]

export const parkAt = ({ column, row }: Spot) =>
  parks.find((park) => column > park.west && column < park.east && row > park.south && row < park.north)

const wet = ({ row }: Spot) => row > -2 && row < -1
export const inTown = ({ column, row }: Spot) =>
  Math.abs(column) <= reach.columns + 0.3 && Math.abs(row) <= reach.rows + 0.3

const known: [name: string, kind: Place['kind'], column: number, row: number][] = [
  ['市人民政府', 'office', 0.5, 1.4],
  ['市民服务中心', 'office', -0.5, 1.6],
  ['澜川市公安局', 'office', -1.6, 0.6],
  ['澜川市司法局', 'office', 3.5, 0.6],
  ['澜川市城市管理局', 'office', 1.5, -2.6],
  ['澜川市网格化服务中心', 'office', -2.6, 1.6],
  ['澜川市工商业联合会', 'office', 3.5, 2.6],
  ['市人民医院', 'health', -2.5, 2.6],
  ['市中医院', 'health', 4.5, -2.6],
  ['市第一中学', 'school', -3.5, 1.6],
  ['市实验小学', 'school', 2.5, 4.5],
  ['职业技术学院', 'school', -2.5, 4.6],
  ['火车站', 'traffic', 0.5, -5.2],
  ['长途汽车站', 'traffic', 2.5, -4.6],
  ['市图书馆', 'leisure', -0.5, 2.6],
  ['体育馆', 'leisure', -4.5, 4.4],
  ['万和广场', 'shop', 0.5, 0.4],
  ['东市场', 'shop', 5.5, 0.6],
  ['鲜果&茶100%果汁店', 'shop', -0.5, 0.4],
]
export const landmarks: Place[] = known.map(([name, kind, column, row]) => ({ name, kind, column, row }))

const estateNames = '松林 青禾 锦绣 和顺 华庭 阳光 春晖 金桂 翠湖 康乐 丰泽 明珠 福安 祥和 枫叶 云杉 新苑 书香'.split(
  ' ',
)
const estateKinds = ['小区', '家园', '花园', '新村', '苑', '公寓']
const shops: [name: string, kind: Place['kind']][] = [
  ['便利店', 'shop'],
  ['药房', 'health'],
  ['幼儿园', 'school'],
  ['菜市场', 'shop'],
  ['卫生服务站', 'health'],
  ['面馆', 'shop'],
  ['快递驿站', 'shop'],
  ['文化活动室', 'leisure'],
]

/** The homes that fill a block, and the shops and services around them. */
export function placesOfBlock(west: number, south: number): Place[] {
  const middle = { column: west + 0.5, row: south + 0.5 }
  if (Math.abs(middle.column) > reach.columns || Math.abs(middle.row) > reach.rows) return []
  if (wet(middle) || parkAt(middle)) return []
  const name = estateNames[pick(estateNames.length, west, south)]!
  const estate = name + estateKinds[pick(estateKinds.length, south, west, 3)]!
  const corners = [0.22, 0.78].flatMap((column) => [0.22, 0.78].map((row) => ({ column, row })))
  const first = pick(shops.length, west, south, 5)
  const around = corners.map(({ column, row }, index): Place => {
    const [shop, kind] = shops[(first + index) % shops.length]!
    return { name: name + shop, kind, column: west + column, row: south + row }
  })
  const taken = landmarks.some((place) => Math.floor(place.column) === west && Math.floor(place.row) === south)
  return taken ? around : [{ name: estate, kind: 'home', ...middle }, ...around]
}

/** Every place within so many blocks around a spot. */
export function placesAround(spot: Spot, blocks: number): Place[] {
  const found = landmarks.filter((place) => apart(place, spot) <= blocks + 1)
  for (let west = Math.floor(spot.column - blocks); west <= spot.column + blocks; west++)
    for (let south = Math.floor(spot.row - blocks); south <= spot.row + blocks; south++)
      found.push(...placesOfBlock(west, south))
  return found
}

export interface Area extends Bounds {
  name: string
  /** What it lies in, from the district down. */
  above: string[]
}

const [west, east, south, north] = [-reach.columns, reach.columns, -reach.rows, reach.rows]
const bankLine = (river.from + river.to) / 2
/** Where the streets of the city's districts lie, in the order of their names. */
const grounds: Bounds[] = [
  { west, east: -2, south: bankLine, north },
  { west, east: -1, south, north: bankLine },
  { west: -2, east: 1, south: bankLine, north },
  { west: 1, east, south: bankLine, north },
  { west: -1, east: 3, south, north: bankLine },
  { west: 3, east, south, north: bankLine },
]

const streetsIn = (isTown: boolean) =>
  Object.entries(places)
    .filter(([district]) => district.endsWith('区') !== isTown)
    .flatMap(([district, inside]) => Object.entries(inside).map(([name, parts]) => ({ district, name, parts })))

export const areas: Area[] = streetsIn(false).flatMap(({ district, name }, index) => {
  const ground = grounds[index]
  return ground ? [{ name, above: [district], ...ground }] : []
})

/** Two rows, the upper one as full as the lower or one fuller. */
export const communities: Area[] = streetsIn(false).flatMap(({ district, name, parts }, index) => {
  const ground = grounds[index]
  if (!ground) return []
  const upper = Math.ceil(parts.length / 2)
  const { row } = middleOf(ground)
  return parts.map((part, at) => {
    const [place, all] = at < upper ? [at, upper] : [at - upper, parts.length - upper]
    const wide = (ground.east - ground.west) / all
    return {
      name: part,
      above: [district, name],
      west: ground.west + place * wide,
      east: ground.west + (place + 1) * wide,
      south: at < upper ? row : ground.south,
      north: at < upper ? ground.north : row,
    }
  })
})

export function communityAt(spot: Spot): Area | undefined {
  const column = Math.min(Math.max(spot.column, west), east)
  const row = Math.min(Math.max(spot.row, south), north)
  return communities.find(
    (area) => column >= area.west && column <= area.east && row >= area.south && row <= area.north,
  )
}

export function nearest<Near extends Spot>(places: Near[], spot: Spot, blocks: number): Near | undefined {
  const near = places.filter((place) => apart(place, spot) <= blocks)
  return near.toSorted((one, other) => apart(one, spot) - apart(other, spot))[0]
}

interface Town extends Place {
  above: string[]
  villages: Place[]
}

const roadside = [
  { column: -16, row: 1 },
  { column: 1, row: 15 },
  { column: 17, row: 1 },
  { column: -1, row: -16 },
]

/** The towns of the county lie along the roads out of the city, each among its villages. */
export const towns: Town[] = streetsIn(true)
  .slice(0, roadside.length)
  .map(({ district, name, parts }, index) => {
    const middle = roadside[index]!
    const villages = parts.map((part, at): Place => {
      const turn = at * 1.9 + index
      const [column, row] = [middle.column + 3.4 * Math.cos(turn), middle.row + 3 * Math.sin(turn)]
      return { name: part, kind: 'home', column, row: row > -2.4 && row < -0.6 ? -2.6 : row }
    })
    return { name, above: [district], kind: 'home', ...middle, villages }
  })

/** A district lies in the middle of its streets or towns. */
const districts = Object.keys(places).map((name): [string, Spot] => {
  const inside = [...areas.map((area) => ({ ...area, ...middleOf(area) })), ...towns].filter(
    (area) => area.above[0] === name,
  )
  const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / (values.length || 1)
  return [name, { column: mean(inside.map((area) => area.column)), row: mean(inside.map((area) => area.row)) }]
})

const named = new Map<string, Spot>([
  ...districts,
  ...towns.flatMap((town) => [town, ...town.villages]).map((place) => [place.name, place] as const),
  ...landmarks.map((place) => [place.name, place] as const),
  ...[...areas, ...communities].map((area) => [area.name, middleOf(area)] as const),
])

/** Where a district, street, community, town, village or office of the city lies. */
export function positionOf(name: string): Point | undefined {
  const spot = named.get(name)
  return spot && pointAt(spot)
}
