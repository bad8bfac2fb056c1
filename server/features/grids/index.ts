/*
 * Finds the grid for a point on the map and the people responsible for each grid, and offers both
 * through menus and routes. A grid has no number of its own: it is the department id behind one
 * level digit, so gridAt, gridOf and workersOf must agree on that form. The table gets one grid
 * for each community shown in the department tree. Heads and workers are looked up in the accounts
 * at each request, so a changed account shows without touching the grid rows.
 */
import type { GridRecord } from '../../../src/api/citydata/dxbasegrid'
import type { GridPermission } from '../../../src/api/citydata/dxbasegridpermission'
import { department, departments, deptOf, isWithin } from '../../city/departments'
import { communityAt, inTown, nearest, spotAt, towns } from '../../city/plan'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { near } from '../events/workflows'
import addresses from './addresses'

type Grid = GridRecord & { deptId: number }

/**
 * Coordinates may arrive as text from a request body; gridAt turns them into numbers.
 */
interface Point {
  lng: number | string
  lat: number | string
}

const villages = towns.flatMap((town) => town.villages)

/**
 * The grid that holds a point. Each community is one, and each village with the land around it: its number is that of
 * the place, behind the digit of the level.
 */
export function gridAt({ lng, lat }: Point, gridLevel = 'WGJB_7') {
  // In town the community at the spot counts. Outside it the nearest village is taken, with 4 as
  // the limit handed to nearest, and without a place the result is null.
  const spot = spotAt({ lon: Number(lng), lat: Number(lat) })
  const place = inTown(spot) ? communityAt(spot) : nearest(villages, spot, 4)
  if (!place) return null
  const deptId = deptOf(place.name)
  // With the default level and department 1234 this gives 7 followed by 1234, so 71234, the same
  // number that gridOf stores. Another level changes only the first digit.
  return { id: Number(`${gridLevel.slice(-1)}${deptId}`), deptId, gridLevel, deptName: department(deptId)?.fullName }
}

/** The grid workers of a grid; one without any is looked after by those nearest to it. */
export const workersOf = (server: Server, gridId: unknown, may?: (user: Account) => boolean) =>
  near(server, 'ROLE_GRID', String(gridId).slice(1), may)

const leads = ({ jobtitle }: Account) => /主任|书记/.test(jobtitle)

/** Whoever leads the community, else the street. */
function headOf({ accounts }: Server, deptId: number) {
  // The department is compared once more, so somebody listed for this id but belonging to another
  // department does not count as its leader.
  const leading = (id: unknown) => accounts.having('ROLE_WORK', id).find((one) => one.deptId === id && leads(one))
  const own = leading(deptId)
  // Post 1 is a leader of the community itself, post 2 one of the parent department. With post 2
  // the head may still be undefined, which callers must allow for.
  return own ? { head: own, post: 1 } : { head: leading(department(deptId)?.parentId), post: 2 }
}

/** Everybody who works in a grid, with the number of the post. */
function staffOf(server: Server, { id, deptId }: Grid) {
  const { head, post } = headOf(server, deptId)
  const at = (userType: number, people: Account[]) =>
    people.map(({ userId, nickname, phone }) => ({ userId, name: nickname, mobile: phone, userType }))
  // The order matters: getBygridIds takes the first entry of a user, so a head who is also a grid
  // worker appears as head. A missing head adds no entry.
  return [
    ...at(post, head ? [head] : []),
    ...at(0, workersOf(server, id)),
    ...at(4, near(server, 'ROLE_JDRH_SQMJ', deptId)),
  ]
}

/**
 * The department must exist, since its name and parent are read without a check. The number has to
 * match what gridAt builds for level 7, or a grid found on the map could not be looked up in the
 * table.
 */
function gridOf(deptId: number): Grid {
  const { name, parentId } = department(deptId)!
  return {
    id: Number(`7${deptId}`),
    pid: Number(`6${parentId}`),
    gridName: `${name}网格`,
    gridLevel: 'WGJB_7',
    gridType: 0,
    deptId,
    deptName: name,
  }
}

export default (server: Server) => {
  addresses(server)
  const card = 'views/citydata/grid/gridmanCard'
  const list = 'views/halvet/grid/gridList'
  server.menu('日常工作', [['网格信息', 'grid', 'blue', list, 'signedIn']], { city: true })
  server.menu('日常工作', [['网格员名片', 'people', 'purple', card, 'signedIn']], {
    city: true,
    // Leaders are recognised by their job title, the others by their role.
    when: (user) => leads(user) || ['ROLE_GRID', 'ROLE_JDRH_SQMJ'].some((role) => user.roles.includes(role)),
  })
  server.homeTiles('工作台', [['网格信息', 'Grid', 'grid', 'Blue', list, 'signedIn']], 'ROLE_CITY')
  server.dict('gridLevel', { WGJB_3: '区县级', WGJB_4: '街道级', WGJB_5: '社区级', WGJB_7: '网格级' })

  server.open.post('citydata/dxbasegrid/getGridData', ({ body }) => {
    const { lng = '', lat = '', gridLevel } = body<Point & { gridLevel: string }>()
    // Without a place the empty object leaves id undefined, and the answer is null.
    const { id, deptName } = gridAt({ lng, lat }, gridLevel) ?? {}
    return id ? { id, deptName } : null
  })

  const communities = departments.filter(({ deptLevel, deptShowTree }) => deptLevel === 5 && deptShowTree)
  const grids = server.table<Grid>('citydata/dxbasegrid', {
    see: 'city',
    // Name and phone of the head are added on the way out and are not part of the stored grid.
    shows(grid) {
      const { head } = headOf(server, grid.deptId)
      return { ...grid, zname: head?.nickname, mobile: head?.phone }
    },
    like: ['gridName'],
    filters: { deptId: (grid, id) => isWithin(grid.deptId, id) },
    rows: communities.map(({ deptId }) => gridOf(deptId)),
  })
  server.city.get('citydata/dxbasegrid/entity/page', ({ query, user }) => pageOf(grids.select(query, user), query))

  // Works from the number alone, so the grid needs no row in the table.
  server.get('citydata/dxbasegriduser/getGridUserByGridId/:id', ({ params }) =>
    workersOf(server, params.id).map(({ userId, nickname: name, phone: mobile }) => ({ userId, name, mobile })),
  )
  server.city.post('citydata/dxbasegriduser/getByUserByGridId', ({ body }) => {
    const grid = grids.find(body().gridId)
    // The post number goes out as text under the name type here, while getBygridIds keeps it as
    // the number userType. An unknown grid gives an empty list.
    return grid ? staffOf(server, grid).map(({ userType, ...person }) => ({ ...person, type: String(userType) })) : []
  })
  /** The grids in which the user works. */
  server.get('citydata/dxbasegridpermission/getBygridIds', ({ user }): GridPermission[] =>
    grids.rows.flatMap((grid) => {
      const { deptId, gridName, gridLevel } = grid
      const own = staffOf(server, grid).find(({ userId }) => userId === user.userId)
      return own ? [{ ...own, deptId, gridName, gridLevel }] : []
    }),
  )
}
