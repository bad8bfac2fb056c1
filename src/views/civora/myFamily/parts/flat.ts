import type { HouseLink } from '@/api/citydata/peoplelabel'

export interface Home {
  /** The estate, or the house that stands alone. */
  heading?: string
  /** Where a flat lies. */
  flat?: { building: string; unit: string; floor: string }
}

/** "2-301" and "2-1201" name unit and floor, as do six digits such as "021203". */
function unitAndFloor(number: string) {
  const dash = number.indexOf('-')
  if (dash >= 0) {
    const room = number.slice(dash + 1)
    return { unit: number.slice(0, dash), floor: room.slice(0, room.length === 3 ? 1 : 2) }
  }
  return /^\d.{5}$/.test(number) ? { unit: number.slice(0, 2), floor: number.slice(2, 4) } : undefined
}

/** What the path of a house and its number say of it. */
export function homeOf({ typeCode, ywMc, ywMcPath }: Pick<HouseLink, 'typeCode' | 'ywMc' | 'ywMcPath'>): Home {
  const path = (ywMcPath ?? '').split('->')
  if (typeCode === 'entity_single' && path.length === 2) return { heading: path[0] }
  if (typeCode !== 'entity_house' || path.length !== 3) return {}
  const place = unitAndFloor(ywMc ?? '')
  return { heading: path[0], flat: place && { building: path[1]!, ...place } }
}
