// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { positionOf } from '../../city/plan'
import signins from '../signins'
import activities from '.'

/**
 * Both test blocks below share this one server, so an enrolment made by an early case is still
 * there for later ones.
 */
const { fetch } = buildServer([activities, signins])
const call = callsTo(() => fetch, 'civora/')

// The last column is the reply code, 0 for accepted. The order matters: the second case is refused
// because the first has just enrolled the resident in activity 1. Activity 8 is full from the
// start, with two enrolments for two places.
it.each([
  ['an open enrolment', 1, 0],
  ['a second one', 1, 1],
  ['one that has not begun', 4, 1],
  ['one that is over', 6, 1],
  ['a full one', 8, 1],
  ['one for other roles', 7, 1],
  ['an activity that is not there', 99, 1],
])('%s', async (_, doingsId, code) => {
  expect((await call('resident', 'POST dxdoingstyenroll', { doingsId })).code).toBe(code)
})

const there = positionOf('杨柳社区')!
it.each([
  ['on the spot', 3, 0, 0, ''],
  ['a little beside it', 3, 0.005, 0, ''],
  ['from far away', 3, 0.05, 1, '公里，请到现场签到'],
  ['not enrolled', 2, 0, 1, '没有报名'],
  ['after its end', 6, 0, 1, '已结束'],
])('signing in %s', async (_, doingsId, aside, code, reason) => {
  const point = { longitude: there.lon + aside, latitude: String(there.lat) }
  const reply = await call('resident', 'POST dxdoingstysign', { doingsId, ...point })
  expect(reply).toMatchObject({ code, msg: expect.stringContaining(reason) })
})

it('what ran a week ago has ended since', async () => {
  const request = 'GET dxdoingstymain/page?dingsStatus=1&doingsMc=清洁'
  const running = async () => (await call<{ total: number }>('resident', request)).data.total
  expect(await running()).toBe(1)
  // Activity 3 ends tomorrow, so seven days put its end in the past. Faking Date alone leaves
  // timers running for the awaited calls.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 7 * 86_400_000 })
  expect(await running()).toBe(0)
  vi.useRealTimers()
})
