import { type Bounds, pointAt, type Spot, spotAt } from '../../city/plan'

export const size = 256

/** One square picture in degrees: 2^z of them around the world, counted from the north pole down. */
export interface Sheet {
  z: number
  /** What the picture can show, with room for names that reach into it. */
  view: Bounds
  place(spot: Spot): [x: number, y: number]
}

export function sheetOf(z: number, x: number, y: number): Sheet {
  const degrees = 360 / 2 ** z
  const west = x * degrees - 180
  const north = 90 - y * degrees
  const across = [-0.4, 0.5, 1.4].map((part) => part * degrees)
  const spots = across.flatMap((east) => across.map((south) => spotAt({ lon: west + east, lat: north - south })))
  const columns = spots.map((spot) => spot.column)
  const rows = spots.map((spot) => spot.row)
  return {
    z,
    view: {
      west: Math.min(...columns) - 0.5,
      east: Math.max(...columns) + 0.5,
      south: Math.min(...rows) - 0.5,
      north: Math.max(...rows) + 0.5,
    },
    place(spot) {
      const { lon, lat } = pointAt(spot)
      return [((lon - west) / degrees) * size, ((north - lat) / degrees) * size]
    },
  }
}

export const shows = ({ view }: Sheet, { column, row }: Spot) =>
  column > view.west && column < view.east && row > view.south && row < view.north

/** The corners of the squares of so many blocks that the picture shows. */
export function squares({ view }: Sheet, blocks = 1): Spot[] {
  const found: Spot[] = []
  for (let column = Math.floor(view.west / blocks) * blocks; column < view.east; column += blocks)
    for (let row = Math.floor(view.south / blocks) * blocks; row < view.north; row += blocks)
      found.push({ column, row })
  return found
}

export const round = (value: number) => Math.round(value * 10) / 10

export const trace = (sheet: Sheet, spots: Spot[]) =>
  spots.map((spot, index) => `${index ? 'L' : 'M'}${sheet.place(spot).map(round).join(' ')}`).join('')

/** The way from one end to the other as far as it shows; every picture steps at the same spots, so lines meet. */
function steps({ z }: Sheet, from: number, to: number, first: number, last: number): number[] {
  const step = z >= 15 ? 0.25 : z >= 12 ? 0.5 : 2
  const start = Math.max(from, Math.floor(first / step) * step)
  const end = Math.min(to, Math.ceil(last / step) * step)
  if (start >= end) return []
  const found = [start]
  for (let at = (Math.floor(start / step) + 1) * step; at < end; at += step) found.push(at)
  return [...found, end]
}

/** A line along one column. */
export function down(sheet: Sheet, column: number, south: number, north: number): string {
  const { view } = sheet
  if (column < view.west || column > view.east) return ''
  return trace(
    sheet,
    steps(sheet, south, north, view.south, view.north).map((row) => ({ column, row })),
  )
}

/** A line along one row. */
export function across(sheet: Sheet, row: number, west: number, east: number): string {
  const { view } = sheet
  if (row < view.south || row > view.north) return ''
  return trace(
    sheet,
    steps(sheet, west, east, view.west, view.east).map((column) => ({ column, row })),
  )
}

/** Everything between two columns and two rows. */
export function patch(sheet: Sheet, { west, south, east, north }: Bounds): string {
  const { view } = sheet
  const columns = steps(sheet, west, east, view.west, view.east)
  const rows = steps(sheet, south, north, view.south, view.north)
  if (!columns.length || !rows.length) return ''
  const outline = [
    ...columns.map((column) => ({ column, row: rows[0]! })),
    ...rows.map((row) => ({ column: columns.at(-1)!, row })),
    ...columns.toReversed().map((column) => ({ column, row: rows.at(-1)! })),
    ...rows.toReversed().map((row) => ({ column: columns[0]!, row })),
  ]
  return `${trace(sheet, outline)}Z`
}
