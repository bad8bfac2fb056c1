/*
 * Keeps the patrols of staff and the points of their tracks, and sums them up by day. Starting a
 * patrol closes those the user left open; the phone then sends batches of points, addresses and an
 * end, which may be late or repeated. Times are given as seconds since the start and turned into
 * server time, so the phone's own clock is never stored. Patrols and points are two tables joined
 * by groupId, and the points are handed out only through their patrol.
 */
import type { PatrolDay, PatrolEntry, PatrolGroup, TrackPoint } from '../../../src/api/cityservice/kqalways'
import { lengthOf } from '../../../src/utils/distance'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { later, now, secondsBetween } from '../../core/time'
import { groups as sampleGroups, points as samplePoints } from './walks'

type Point = TrackPoint & { id: number; groupId: number; no: number }

/** Where staff went on patrol; nobody but they themselves sees it. */
export function tracks(server: Server) {
  const page = 'views/cityservice/kqgl/signin/always'
  server.menu('日常工作', [['巡逻定位', 'location', 'blue', page, 'signedIn']], { city: true })
  server.homeTiles('工作台', [['巡逻定位', 'Track', 'location', 'Blue', page, 'signedIn']], 'ROLE_CITY')
  server.routerCodes.push({ value: 'true', label: '巡逻定位会议', description: '巡逻定位视频会议' })
  server.role({ roleId: 12, roleCode: 'ROLE_DDZZ', roleName: '调度组长' }, [
    'director',
    'official',
    'staff31',
    'staff34',
  ])

  const dayOf = ({ startTime }: PatrolGroup) => startTime.slice(0, 10)
  // The see rule reads points, which is declared below. That works because the rule runs only on
  // requests, when both tables exist; it must not be called before.
  const patrols = server.table<PatrolGroup>('cityservice/kqalwaysgroup', {
    // One whose start was never answered has neither track nor length: its phone knows nothing of it.
    see: ({ id, createUserId, startTime, endTime = '' }, { userId }) =>
      createUserId === userId && (endTime > startTime || points.having('groupId', id).length > 0),
    change: 'owner',
    filters: { searchDate: (patrol, day) => dayOf(patrol) === day.slice(0, 10) },
    rows: sampleGroups,
  })
  const points = server.table<Point>('cityservice/kqalways', {
    see: 'nobody',
    rows: samplePoints,
  })
  // Sorted by number, not by arrival, since late points may come after newer ones. Equal numbers
  // keep their order because the sort is stable, which is what unnumbered points rely on. The copy
  // leaves the table's rows alone.
  const trackOf = (id: unknown) => points.having('groupId', id).toSorted((one, other) => one.no - other.no)

  // Afterwards the new patrol is the user's only one without an end. One without any point ends at
  // its own start, which gives it no duration and hides it by the see rule above.
  server.post('cityservice/kqalways/startAndSave', ({ body, user }) => {
    if (!server.can(user, 'DXROLE_CITY')) throw refuse('您没有权限开始巡逻')
    const { typeModel = '' } = body<{ typeModel: string }>()
    const { userId: createUserId, nickname: createUserName } = user
    // One that nobody stopped ended with its track.
    for (const patrol of patrols.rows)
      if (patrol.createUserId === createUserId && !patrol.endTime)
        patrol.endTime = trackOf(patrol.id).at(-1)?.createTime ?? patrol.startTime
    return patrols.add({ createUserId, createUserName, createTime: now(), startTime: now(), typeModel })
  })

  /** What a phone could not send at once may come late or twice, and by a clock that runs ahead. */
  server.post('cityservice/kqalways/saveSsjkAll', ({ body, user }) => {
    // Object.values takes a plain array as well as an object with numbered keys.
    const entries = Object.values(body() as Record<string, PatrolEntry>)
    for (const { groupId, no, ...entry } of entries) {
      const patrol = patrols.find(groupId)
      // An entry for an unknown patrol or somebody else's is passed over silently, so the rest of
      // the batch still counts.
      if (patrol?.createUserId !== user.userId) continue
      // Gives the earlier of two times, as sorting text puts it first: 90 seconds after 09:00:00
      // is 09:01:30, or the present if that has not come yet.
      const timeAfter = (seconds: number) => [later(patrol.startTime, seconds / 3600), now()].toSorted()[0]!
      // The kind of entry is told by the fields it has, and an end is tested first. It overwrites
      // an existing endTime, because a patrol may have been closed by a newer start before its
      // real end arrived.
      if ('endSeconds' in entry) patrol.endTime = timeAfter(entry.endSeconds)
      else if (!('seconds' in entry)) {
        // An empty address leaves the one already stored.
        if (entry.startAddress) patrol.startAddress = entry.startAddress
        if (entry.endAddress) patrol.endAddress = entry.endAddress
      } else {
        const { longitude, latitude, seconds } = entry
        const place = { longitude: Number(longitude), latitude: Number(latitude) }
        const createTime = timeAfter(seconds)
        // A numbered point is a repeat if its number is there, an unnumbered one if its time is.
        // Two unnumbered points that fall on the same second are thus kept as one.
        const isKnown = (one: Point) => (no ? one.no === no : one.createTime === createTime)
        if (points.having('groupId', patrol.id).some(isKnown)) continue
        // What a full phone could not number follows what is there.
        points.add({ groupId: patrol.id, no: no ?? trackOf(patrol.id).at(-1)?.no ?? 0, ...place, createTime })
      }
    }
    // Another phone of the same person may have begun another one.
    const patrol = patrols.find(entries.at(-1)?.groupId)
    // Decided by the last entry alone. The phone gets the seconds by the server's clock only for
    // its own patrol that is still running; otherwise null.
    const isUnderWay = patrol?.createUserId === user.userId && !patrol.endTime
    return isUnderWay ? { seconds: secondsBetween(patrol.startTime, now()) } : null
  })

  server.get('cityservice/kqalways/getKqAlwaysByAll', ({ query, user }) => {
    // The patrol is looked up for this user first, as trackOf itself asks nothing about ownership.
    const { id } = patrols.seen(query.groupId, user)
    return trackOf(id).map(({ longitude, latitude, createTime }) => ({ longitude, latitude, createTime }))
  })

  server.get('cityservice/kqalwaysgroup/pageByMapper', ({ query, user }) => {
    const found = patrols.select({ ...query, createUserId: user.userId }, user)
    // A set removes repeated days, and dates as text sort by time, so reversing them puts the
    // newest first. Paging comes after this grouping and therefore counts days, not patrols.
    const days = [...new Set(found.map(dayOf))].toSorted().toReversed()
    return pageOf(
      days.map((searchDate): PatrolDay => {
        const ofDay = found.filter((patrol) => dayOf(patrol) === searchDate)
        // Stands in the same order as ofDay, so the sum of seconds below can find a patrol's track
        // by index.
        const tracks = ofDay.map(({ id }) => trackOf(id))
        // Measured track by track, so the way between the end of one patrol and the start of the
        // next adds nothing.
        const length = tracks.reduce((sum, track) => sum + lengthOf(track), 0)
        // A patrol still open counts up to its last point, or as zero seconds if it has none.
        const sumSecond = ofDay.reduce(
          (sum, { startTime, endTime }, index) =>
            sum + secondsBetween(startTime, endTime ?? tracks[index]!.at(-1)?.createTime ?? startTime),
          0,
        )
        return { searchDate, alwaysCount: ofDay.length, sumDistance: `${length.toFixed(2)}km`, sumSecond }
      }),
      query,
    )
  })
}
