import type { FloorPlan, LayoutCell } from '@/api/citydata/dxbasegrid'
import { readList } from '@/utils/readJson'

/**
 * The numbers of the houses that a unit has on a floor; both count from 0. Nothing when the plan doesn't know the floor.
 * The columns of the plan count on from unit to unit, beginning with 1.
 */
export function housesOn(
  { houses = [], layout }: Partial<FloorPlan>,
  unit: number,
  floor: number,
): string[] | undefined {
  const cells = readList<LayoutCell>(layout)
  const label = cells.find(({ text }) => text === `${floor + 1}层`)
  if (!label) return undefined
  const first = houses.slice(0, unit).reduce((column, count) => column + Number(count), 1)
  return Array.from({ length: Number(houses[unit] ?? 0) }, (_, index) => first + index).flatMap((column) => {
    const house = cells.find(({ type, x, y }) => type === 'house' && x === column && y === label.y)
    return house ? [house.text] : []
  })
}
