import { deptOf, department } from '../../city/departments'
import { communityAt, inTown, spotAt } from '../../city/plan'
import type { Server } from '../../core/server'

/** One grid for each community: its number is the community's, put behind the digit of the level. */
export default ({ open }: Server) => {
  open.post('citydata/dxbasegrid/getGridData', ({ body }) => {
    const { lng, lat, gridLevel } = body<{ lng: number; lat: number; gridLevel: string }>()
    const spot = spotAt({ lon: Number(lng), lat: Number(lat) })
    const community = inTown(spot) && communityAt(spot)
    if (!community) return null
    const deptId = deptOf(community.name)
    return { id: Number(`${gridLevel?.slice(-1)}${deptId}`), deptId, gridLevel, deptName: department(deptId)?.fullName }
  })
}
