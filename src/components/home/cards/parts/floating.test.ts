/*
 * Tests the floating button's geometry as plain arithmetic, then how its entries are filled from a
 * mocked server answer.
 */
import { expect, test, vi } from 'vitest'
import { request } from '@/utils/request'
import { type Position, rest, type Room, throwOf } from './dock'
import { configuredEntries, fetchedEntries } from './floatingEntries'

const room: Room = {
  screen: { width: 375, height: 667 },
  button: { width: 50, height: 50 },
  xGap: 15,
  topGap: 100,
  bottomGap: 40,
}

// The right edge is 375 - 50 - 15 = 310 and the lowest place 667 - 50 - 40 = 577. The middle,
// 162.5, still counts as left.
test.each<[string, Position, Position]>([
  ['left-right', [162.5, 300], [15, 300]],
  ['left-right', [163, 300], [310, 300]],
  ['left', [300, 20], [15, 100]],
  ['right', [20, 900], [310, 577]],
  ['none', [-80, 300], [15, 300]],
  ['none', [120, 300], [120, 300]],
])('docks "%s" from %j at %j', (type, from, to) => {
  expect(rest(from, type, room)).toEqual(to)
})

// 60 px in 100 ms: 2 * 60 / 100² = 0.012, times 150² / 2 gives 135. At 20 px in 300 ms, ten times
// the acceleration is about 0.004, below 0.01, so nothing is added.
test.each([
  [60, 100, 135],
  [-60, 100, -135],
  [20, 300, 0],
  [60, 0, 0],
])('a way of %i px within %i ms is thrown %i px further', (way, ms, further) => {
  expect(throwOf(way, ms, 150)).toBeCloseTo(further)
})

test("the floating menu's entries take the server's values as plain text, once each", async () => {
  const get = vi.spyOn(request, 'get')
  const settings = {
    list: [{ content: '&b@待办${count}&/b@ ${count} ${name} ${other}' }],
    api: { api: 'core/figures' },
  }
  const configured = configuredEntries(settings)
  const fetched = async (code: number | string, data: unknown, dataType = '') => {
    get.mockResolvedValueOnce({ code, data })
    return fetchedEntries(configured, { ...settings, api: { ...settings.api, dataType } })
  }
  const unfilled = [{ content: '<b>待办${count}</b> ${count} ${name} ${other}' }]
  // Only the first `${count}` is filled, names without a value stay, and `$&` must arrive
  // literally, not as a replacement pattern.
  const filled = [{ content: '<b>待办3</b> ${count} &lt;i&gt;$&amp; ${other}' }]

  expect(configured).toEqual(unfilled)
  expect(await fetched('0', { count: 3, name: '<i>$&' })).toEqual(filled)
  expect(await fetched(0, [{ count: 3, name: '<i>$&' }])).toEqual(filled)
  expect(await fetched(1, { count: 3 })).toEqual(unfilled)
  expect(await fetched(0, [{ content: 'a & b' }], 'Array')).toEqual([{ content: 'a & b' }])
  get.mockRejectedValueOnce({ statusCode: 0 })
  expect(await fetchedEntries(configured, settings)).toEqual(unfilled)
})
