/*
 * Serves routes, their checkpoints and the punches that staff make at them. A punch is checked
 * against its spot and route, joins the user's latest tour of that route or starts a new one, and
 * ends the tour once no spot is left. Tours and punches live in two tables joined by punchId, and
 * a tour's progress is worked out from its punches. A further request counts the punches of a
 * month by day and person.
 */
import type { NewPunch, PatrolSpot, PunchDayCount } from '../../../src/api/cityservice/kqpatrolpunch'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { type Punch, punches, type Route, routes, spots, type Tour, tours } from './routes'

/** When it is that time next. */
function deadlineOf({ until }: Route) {
  // Times are compared as text, which works because they run from year to second at fixed width.
  // For a route until 18:00:00, a call at 17:00 gets today's time, and one at 18:00:00 sharp
  // already gets tomorrow's.
  const today = daysFrom(0, until)
  return today > now() ? today : daysFrom(1, until)
}

/** Routes with checkpoints that staff punch where they stand. All checkpoints of a route once make a tour. */
export function checkpoints(server: Server) {
  const page = 'views/cityservice/kqgl/patrolPunch/index'
  server.menu('日常工作', [['巡逻打卡', 'patrol', 'green', page, 'signedIn']], { city: true })
  server.homeTiles('工作台', [['巡逻打卡', 'Patrol', 'patrol', 'Green', page, 'signedIn']], 'ROLE_CITY')

  const routeTable = server.table<Route>('cityservice/kqpatroladdress', { see: 'city', rows: routes })
  const spotTable = server.table<PatrolSpot>('cityservice/kqpatrolspot', { see: 'city', rows: spots })
  const tourTable = server.table<Tour>('cityservice/kqpatrolpunch', {
    see: 'owner',
    like: ['addressName'],
    rows: tours,
  })
  const punchTable = server.table<Punch>('cityservice/kqpatrolpunchdetail', { see: 'owner', rows: punches })

  const check = (user: Account) => {
    if (!server.can(user, 'DXROLE_CITY')) throw refuse('您没有权限巡逻打卡')
  }
  server.get('cityservice/kqpatroladdress/getAllAvailable', ({ user }) => {
    check(user)
    // The deadline depends on the clock, so it is added to a copy for each request and never
    // stored with the route.
    return routeTable.rows.map((route) => ({ ...route, deadline: deadlineOf(route) }))
  })
  server.get('cityservice/kqpatrolspot/getAvailableSpot', ({ user }) => {
    check(user)
    return spotTable.rows
  })

  // Takes the first match, so it is the latest only while rows stand newest first, as the sample
  // tours do. Without a route it looks across all of them. Ids are compared as text because one
  // from the path is a string and one from a row a number.
  const latest = ({ userId }: Account, route?: unknown) =>
    tourTable.rows.find(
      ({ createUserId, addressId }) => createUserId === userId && (!route || String(addressId) === String(route)),
    )
  // Without a tour the comparison is with undefined, which gives an empty list rather than an
  // error.
  const punchesOf = (tour?: Tour) => punchTable.rows.filter(({ punchId }) => punchId === tour?.id)

  server.get('cityservice/kqpatrolpunch/getOneByUserId', ({ user }) => latest(user) ?? null)
  server.get('cityservice/kqpatrolpunchdetail/getRecently/:route', ({ params, user }) => {
    const tour = latest(user, params.route)
    return bare({ code: 0, msg: 'success', data: punchesOf(tour), pra: tour })
  })

  server.post('cityservice/kqpatrolpunchdetail/pointPunch', ({ body, user }) => {
    check(user)
    const { spotId, isCreateNew } = body<NewPunch>()
    const spot = spotTable.find(spotId)
    const route = routeTable.find(spot?.addressId)
    // A spot whose route is gone is refused just like an unknown spot.
    if (!spot || !route) throw refuse('该打卡点已停用')
    let tour = latest(user, route.id)
    // What was left over from another day isn't finished today: one would find half of the route done.
    const isOpen = tour && !tour.endTime && tour.expirationTime > daysFrom(0, '00:00:00')
    // Nothing is recorded here. Code 2 lets the page ask first and send the same punch again with
    // isCreateNew. A tour begun at 23:45 on a route until 23:30 has tomorrow's deadline, so it is
    // still open after midnight.
    if (!isOpen && !isCreateNew) return bare({ code: 2, msg: '请先开启新的打卡路线', data: null })
    const { userId: createUserId, nickname: createUserName } = user
    // isCreateNew starts a new tour even while another is open; the older one then keeps its
    // punches and gets no end.
    if (!tour || isCreateNew)
      tour = tourTable.add({
        createUserId,
        addressId: route.id,
        addressName: route.patrolName,
        startTime: now(),
        expirationTime: deadlineOf(route),
      })
    // Read before the new punch is added, so the check for the end below has to count the present
    // spot separately.
    const done = punchesOf(tour).map((punch) => punch.spotId)
    if (done.includes(spot.id)) throw refuse('该点位已经打过卡')
    const { id: punchId, addressId } = tour
    const { id, spotName } = spot
    punchTable.add({ punchId, addressId, spotId: id, spotName, createUserId, createUserName, createTime: now() })
    const all = spotTable.rows.filter((one) => one.addressId === route.id)
    // On a route of three spots the third different one sets endTime, in whatever order they were
    // punched. The end is written to the row itself, so tour must be the table's own object and
    // not a copy.
    if (all.every((one) => one.id === id || done.includes(one.id))) tour.endTime = now()
  })

  // time has to be a year and month such as 2024-05: the day is cut from a fixed place, and a bare
  // year would add up the same day of different months. An empty time matches nothing. Counts
  // cover the punches of all users, not just those of the asker.
  server.get('cityservice/kqpatrolpunchdetail/getCountByDate', ({ query, user }) => {
    check(user)
    const { time = '', addressId } = query
    const counts = new Map<string, PunchDayCount>()
    for (const punch of punchTable.rows) {
      if (!punch.createTime.startsWith(`${time}-`) || String(punch.addressId) !== addressId) continue
      const { createUserId: create_user_id, createUserName: create_user_name } = punch
      const dayTime = Number(punch.createTime.slice(8, 10))
      // Day and user together make the key, so two punches by one person on the 5th become a
      // single entry with dayTime 5 and count 2.
      const key = `${dayTime} ${create_user_id}`
      const count = (counts.get(key)?.count ?? 0) + 1
      counts.set(key, { dayTime, create_user_id, create_user_name, count })
    }
    return [...counts.values()]
  })
}
