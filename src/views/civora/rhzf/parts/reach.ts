import type { SpecialFamilies } from '@/api/citydata/dxbasefamily'
import { shareOf, sumOf } from '@/components/board/board'

/** How many families there are and how many of them have been visited; `share` is in percent, as it is shown. */
interface Reach {
  all: number
  visited: number
  share: string
  colour: string
}

const few = '#ff0000'
const some = '#FFA500'
const most = '#19be6b'

/** Of all groups, or of those with one kind: a family of several kinds belongs to each of them. */
export function reachOf(groups: readonly SpecialFamilies[], kind?: string): Reach {
  const counted = groups.filter(({ special }) => !kind || String(special).includes(kind))
  const [all, visited] = [sumOf(counted, 'allCount'), sumOf(counted, 'zoufangCount')]
  if (!visited) return { all, visited, share: '0', colour: most }
  const share = shareOf(visited, all)
  return { all, visited, share, colour: Number(share) <= 30 ? few : Number(share) <= 60 ? some : most }
}
