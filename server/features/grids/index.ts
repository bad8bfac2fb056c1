import { deptOf, department } from '../../city/departments'
import { communityAt, inTown, spotAt } from '../../city/plan'
import type { Server } from '../../core/server'

/** One grid for each community: its number is the community's, put behind the digit of the level. */
export default ({ open, menu, homeTiles }: Server) => {
  const page = 'views/citydata/grid/gridmanCard'
  menu('便民查询', [['网格员名片', 'people', 'purple', page, 'signedIn']])
  homeTiles('便民服务', [['网格员名片', 'Grid worker', 'people', 'Purple', page, 'signedIn']])
  open.post('citydata/dxbasegrid/getGridData', ({ body }) => {
    const { lng, lat, gridLevel } = body<{ lng: number; lat: number; gridLevel: string }>()
    const spot = spotAt({ lon: Number(lng), lat: Number(lat) })
    const community = inTown(spot) && communityAt(spot)
    if (!community) return null
    const deptId = deptOf(community.name)
    return { id: Number(`${gridLevel?.slice(-1)}${deptId}`), deptId, gridLevel, deptName: department(deptId)?.fullName }
  })
}
