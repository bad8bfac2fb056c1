/*
 * Draws one square map tile as SVG text. The town's plan is given in columns and rows, and the
 * sheet for a zoom level and tile position converts it into path data. Each kind of feature
 * becomes one or more paths, stacked from the ground up, and the names go on top. What appears
 * depends on the zoom: more detail is added as it grows, and a feature left out is an empty string
 * that the helpers pass through.
 */
import {
  type Bounds,
  inTown,
  parks,
  pick,
  placesOfBlock,
  railway,
  reach,
  river,
  type Spot,
  streets,
  towns,
} from '../../city/plan'
import { writeNames } from './names'
import { across, down, patch, type Sheet, sheetOf, shows, size, squares, round, trace } from './sheet'

/**
 * An empty path gives no element at all, so callers needn't check whether anything falls on the
 * tile.
 */
const fill = (path: string, colour: string) => (path ? `<path d="${path}" fill="${colour}"/>` : '')
const stroke = (path: string, colour: string, width: number, dashes = '') =>
  path &&
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${round(width)}"${dashes && ` stroke-dasharray="${dashes}"`}/>`

const land = '#f1efe6'
const field = '#e9ecd6'
const built = '#faf8f4'
const bank = '#d5eac8'
const park = '#cfe7c1'
const water = '#a8d4f2'

const town: Bounds = { west: -reach.columns, east: reach.columns, south: -reach.rows, north: reach.rows }
/**
 * Outlying towns are plain boxes around their spot, 2.4 columns wide and 1.8 rows high.
 */
const around = ({ column, row }: Spot): Bounds => ({
  west: column - 1.2,
  east: column + 1.2,
  south: row - 0.9,
  north: row + 0.9,
})
/**
 * In columns and rows. Whatever should run on out of the town, such as river, railway and the
 * middle streets, ends this far out.
 */
const far = 400

/**
 * The choice goes by the spot's own column and row, not by the tile, since neighbouring tiles must
 * agree on a field that crosses their edge.
 */
function fields(sheet: Sheet): string {
  return squares(sheet, 2)
    .filter((spot) => !inTown(spot) && pick(3, spot.column, spot.row) === 0)
    .map(({ column, row }) => patch(sheet, { west: column, south: row, east: column + 1.6, north: row + 1.6 }))
    .join('')
}

function lake(sheet: Sheet, { column, row, size: wide }: Spot & { size: number }): string {
  // Goes once round in 24 steps without repeating the first point; the Z closes the ring. The
  // radius swings by 18 percent three times a turn: at index 2 the sine is 1 and the shore lies at
  // 1.18 times the size. Rows are flattened to 0.8.
  const shore = Array.from({ length: 24 }, (_, index) => {
    const turn = (index / 12) * Math.PI
    const away = wide * (1 + 0.18 * Math.sin(turn * 3))
    return { column: column + away * Math.cos(turn), row: row + away * 0.8 * Math.sin(turn) }
  })
  return `${trace(sheet, shore)}Z`
}

function houses(sheet: Sheet): string {
  // An 8 by 8 grid within one block, each plot 0.125 wide: index 10 is at column 0.25, row 0.125.
  const plots = Array.from({ length: 64 }, (_, index) => ({ column: (index % 8) / 8, row: Math.floor(index / 8) / 8 }))
  let path = ''
  for (const block of squares(sheet).filter(({ column, row }) => placesOfBlock(column, row).length))
    for (const plot of plots) {
      const west = block.column + plot.column + 0.03
      const south = block.row + plot.row + 0.03
      // Leaves some plots empty. Like the sizes below, this is chosen from the plot's position, so
      // a house looks the same on each tile that shows it.
      if (pick(6, west, south, 1) === 0) continue
      // With picks below their first argument, a house ends at most 0.03 + 0.05 + 0.02 = 0.10 into
      // its plot and so doesn't touch the next.
      const east = west + 0.05 + pick(3, south, west) / 100
      path += patch(sheet, { west, south, east, north: south + 0.04 + pick(4, west, south) / 100 })
    }
  return path
}

function lanes(sheet: Sheet): string {
  // Blocks without places get no lanes, just as they get no houses. The others have one down the
  // middle, and some a second one across.
  return squares(sheet)
    .filter(({ column, row }) => placesOfBlock(column, row).length)
    .map(({ column, row }) => {
      const level = pick(2, column, row) ? across(sheet, row + 0.5, column, column + 1) : ''
      return down(sheet, column + 0.5, row, row + 1) + level
    })
    .join('')
}

/** Small streets end at the river, main ones cross it, and the two through the middle lead on out of the town. */
function streetPaths(sheet: Sheet, main: boolean): string {
  return streets
    .filter((street) => street.main === main)
    .map(({ upright, at }) => {
      // Main streets at 0 run on to far; the rest stop at the edge of the town.
      const end = main && at === 0 ? far : upright ? reach.rows : reach.columns
      if (!upright) return across(sheet, at, -end, end)
      // The gap from -2 to -1 is the same strip that layers paints as the river bank.
      return main ? down(sheet, at, -end, end) : down(sheet, at, -end, -2) + down(sheet, at, -1, end)
    })
    .join('')
}

function rails(sheet: Sheet): string {
  const path = across(sheet, railway.row, -far, far)
  const width = sheet.z > 13 ? 3.4 : 2
  // White dashes over a slightly wider grey line leave a grey rim: at zoom 14 it is 2.2 on 3.4.
  return stroke(path, '#9b9b9b', width) + stroke(path, '#fff', width - 1.2, '8 8')
}

/**
 * The order of the list is the order of painting, so water covers the bank, and main streets cover
 * the railway and the parks.
 */
function layers(sheet: Sheet): string[] {
  const { z } = sheet
  // Grows by 1.54 per zoom level from 5 at zoom 13: about 11.9 at zoom 15. At zoom 10 it would be
  // 1.37, so the minimum of 1.5 applies.
  const width = Math.max(1.5, 5 * 1.54 ** (z - 13))
  const streetsAt = z >= 12 ? streetPaths(sheet, false) : ''
  const mainStreets = z >= 8 ? streetPaths(sheet, true) : ''
  const lanesAt = z >= 15 ? lanes(sheet) : ''
  // Parks whose patch is empty on this tile are dropped once here, for both the lawns and the
  // lakes.
  const shownParks = parks.filter((area) => patch(sheet, area))
  // Streets and lanes are drawn twice, first wider in a darker colour and then narrower on top,
  // which leaves an outline. At zoom 13 a main street is 5 on 6.6.
  return [
    `<rect width="${size}" height="${size}" fill="${land}"/>`,
    z >= 11 ? fill(fields(sheet), field) : '',
    fill([town, ...towns.map(around)].map((area) => patch(sheet, area)).join(''), built),
    z >= 11 ? fill(patch(sheet, { west: -far, east: far, south: -2, north: -1 }), bank) : '',
    fill(patch(sheet, { west: -far, east: far, south: river.from, north: river.to }), water),
    z >= 17 ? fill(houses(sheet), '#ebe7de') : '',
    stroke(lanesAt, '#e2ded4', width * 0.5 + 1.5),
    stroke(lanesAt, '#fff', width * 0.5),
    stroke(streetsAt, '#ddd8cc', width * 0.7 + 1.6),
    stroke(streetsAt, '#fff', width * 0.7),
    ...shownParks.map((area) =>
      fill(
        patch(sheet, {
          west: area.west + 0.05,
          south: area.south + 0.05,
          east: area.east - 0.05,
          north: area.north - 0.05,
        }),
        park,
      ),
    ),
    ...shownParks.map((area) => (area.lake && shows(sheet, area.lake) ? fill(lake(sheet, area.lake), water) : '')),
    z >= 11 ? rails(sheet) : '',
    stroke(mainStreets, '#ecc27a', width + 1.6),
    stroke(mainStreets, '#ffe3a6', width),
  ]
}

/**
 * The names are written after all layers, because later elements cover earlier ones in SVG.
 */
export function drawTile(z: number, x: number, y: number): string {
  const sheet = sheetOf(z, x, y)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 ${size} ${size}" stroke-linejoin="round">${layers(sheet).join('')}${writeNames(sheet)}</svg>`
}
