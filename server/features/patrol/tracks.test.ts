// @vitest-environment node
import { expect, it } from 'vitest'
import type { PatrolGroup, TrackPoint } from '../../../src/api/cityservice/kqalways'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { later } from '../../core/time'
import patrol from '.'

/**
 * One server serves the whole file, so patrols begun in a test stay there for whatever follows.
 */
const { fetch, server } = buildServer([patrol])
const call = callsTo<PatrolGroup>(() => fetch, 'cityservice/')
const send = (entries: object[]) => call<{ seconds: number } | null>('police', 'POST kqalways/saveSsjkAll', entries)
const trackOf = async ({ id }: PatrolGroup) =>
  (await call<TrackPoint[]>('police', `GET kqalways/getKqAlwaysByAll?groupId=${id}`)).data
/**
 * Starting goes through the request, but the start is then moved back on the stored row. Times of
 * points are capped at the present, so without that hour the points at 5 to 25 seconds would all
 * fall on the same moment and count as repeats.
 */
async function start() {
  const { data } = await call('police', 'POST kqalways/startAndSave', {})
  // An hour ago.
  const kept = server.table<PatrolGroup>('cityservice/kqalwaysgroup').find(data.id)!
  kept.startTime = later(kept.startTime, -1)
  return kept
}

it('a patrol keeps the points that a full phone could not number, and its time where no place was known', async () => {
  const walked = await start()
  // The longitude carries the seconds, 5 becoming 111.00005, so the track read back shows which
  // points were kept and in what order.
  const point = (seconds: number, no?: number) => ({
    groupId: String(walked.id),
    no,
    longitude: 111 + seconds / 1e5,
    latitude: 34,
    seconds,
  })
  await send([point(5, 71), point(10, 72)])
  await send([point(15), point(20)])
  // A repeat of what has arrived, plus one new point: 72 is recognised by its number, 15 and 20 by
  // their time, and only 25 is added.
  await send([point(10, 72), point(15), point(20), point(25, 73)])
  expect((await trackOf(walked)).map(({ longitude }) => Math.round((Number(longitude) - 111) * 1e5))).toEqual([
    5, 10, 15, 20, 25,
  ])

  // Another phone goes on patrol: the first one's clock is left alone.
  const indoors = await start()
  // The answer is null because starting the second patrol ended the first, though the late point
  // itself is still accepted.
  expect((await send([point(30, 74)])).data).toBeNull()
  await start()
  // The third start has ended this patrol at its own beginning. Ten minutes reported afterwards
  // replace that end and make it visible without a single point.
  await send([{ groupId: String(indoors.id), endSeconds: 600 }])
  const { data } = await call<{ total: number }>('police', 'GET kqalwaysgroup/page')
  // The third patrol has neither points nor duration and is left out of the count.
  expect(data.total).toBe(2)
})
