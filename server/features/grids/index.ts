import { deptOf, department } from '../../city/departments'
import { communityAt, inTown, spotAt } from '../../city/plan'
import type { Server } from '../../core/server'
import { near } from '../events/workflows'

interface Point {
  lng: number | string
  lat: number | string
}

/** The grid that holds a point. Each community is one: its number is the community's, behind the digit of the level. */
export function gridAt({ lng, lat }: Point, gridLevel = 'WGJB_7') {
  const spot = spotAt({ lon: Number(lng), lat: Number(lat) })
  const community = inTown(spot) && communityAt(spot)
  if (!community) return null
  const deptId = deptOf(community.name)
  return { id: Number(`${gridLevel.slice(-1)}${deptId}`), deptId, gridLevel, deptName: department(deptId)?.fullName }
}

/** The grid workers of a grid; one without any is looked after by those nearest to it. */
export const workersOf = (server: Server, gridId: unknown) => near(server, 'ROLE_GRID', String(gridId).slice(1))

export default (server: Server) => {
  const { open, menu, homeTiles } = server
  const page = 'views/citydata/grid/gridmanCard'
  menu('便民查询', [['网格员名片', 'people', 'purple', page, 'signedIn']])
  homeTiles('便民服务', [['网格员名片', 'Grid worker', 'people', 'Purple', page, 'signedIn']])
  open.post('citydata/dxbasegrid/getGridData', ({ body }) => {
    const { lng = '', lat = '', gridLevel } = body<Point & { gridLevel: string }>()
    return gridAt({ lng, lat }, gridLevel)
  })
  server.get('citydata/dxbasegriduser/getGridUserByGridId/:id', ({ params }) =>
    workersOf(server, params.id).map(({ userId, nickname: name, phone: mobile }) => ({ userId, name, mobile })),
  )
}
