import type { HeatingCompanyRankRow, HeatingDeptRankRow } from '@/api/cityservice/heatingquestionnaires'
import { sumOf } from '@/components/board/board'
import { toTree, type TreeEntry } from '@/utils/tree'

type Place = TreeEntry<HeatingDeptRankRow>
const levels = ['tempLevel1', 'tempLevel2', 'tempLevel3'] as const
const percent = (part: number, all: number) => (all ? ((part / all) * 100).toFixed(2) : '0.00')

/** What lies below a place counts for it; the coldest place of each level comes first. */
function summed(places: Place[]): Place[] {
  return places
    .map((place) => {
      if (!place.children) return place
      const children = summed(place.children)
      // A home entered for the place itself is in none of those below it.
      const [cold, fair, warm] = levels.map((level) => Math.max(sumOf(children, level), Number(place[level] ?? 0))) as [
        number,
        number,
        number,
      ]
      const pre = cold ? percent(cold, cold + fair + warm) : place.pre
      return { ...place, children, tempLevel1: cold, tempLevel2: fair, tempLevel3: warm, pre }
    })
    .toSorted((one, other) => Number(other.pre ?? 0) - Number(one.pre ?? 0))
}

export const rankPlaces = (rows: HeatingDeptRankRow[]) =>
  summed(toTree(rows, 1, { code: 'deptId', text: 'name', parent: 'parentId' }))

/** Companies by their share of homes that are too cold. */
export const rankCompanies = (rows: HeatingCompanyRankRow[] = []) =>
  rows
    .map(({ t1 = 0, t2 = 0, t3 = 0, ...row }) => {
      const [cold, fair, warm] = [t1, t2, t3].map(Number) as [number, number, number]
      return { ...row, cold, fair, warm, fail: percent(cold, cold + fair + warm) }
    })
    .toSorted((one, other) => Number(other.fail) - Number(one.fail))
