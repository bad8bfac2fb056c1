/*
 * Feeds made-up walks through `sieve` and checks which fixes come out. Each row gives a way and,
 * in `counting`, the indices of the places that should count. Fixes go in one by one through
 * `take`, then `rest` closes the way at its last second.
 */
import { expect, test } from 'vitest'
import { sieve } from './patrolTrack'

/** So many seconds after the start, so many metres to the north. */
type Place = [seconds: number, metres: number]
/**
 * A degree of latitude is about 111 km, so dividing metres by 111 000 gives degrees; due north the
 * longitude can stay fixed.
 */
const fix = ([seconds, metres]: Place) => ({ seconds, longitude: 121, latitude: 43 + metres / 111_000 })

test.each<{ name: string; way: Place[]; counting: number[] }>([
  { name: 'steps', way: [[0, 0], [5, 7], [10, 100]], counting: [0, 1, 2] }, // prettier-ignore
  { name: 'a halt, and a jump after it', way: [[0, 0], [5, 0], [10, 1], [15, 8], [600, 8], [605, 3000], [610, 3005]], counting: [0, 3, 4] }, // prettier-ignore
  { name: 'a jump', way: [[0, 0], [5, 2000], [10, 2010], [15, 20]], counting: [0, 3] }, // prettier-ignore
  { name: 'the end of a dead spot', way: [[0, 0], [600, 800], [605, 805]], counting: [0, 1, 2] }, // prettier-ignore
  { name: 'a jump at its end', way: [[0, 0], [600, 2000], [605, 30], [610, 35]], counting: [0, 2, 3] }, // prettier-ignore
  { name: 'a dead spot before the end', way: [[0, 0], [600, 800]], counting: [0, 1] }, // prettier-ignore
  { name: 'a jump before the end', way: [[0, 0], [5, 2000]], counting: [0] }, // prettier-ignore
  { name: 'a ride without fixes', way: [[0, 0], [40, 1500], [50, 1510], [60, 1520]], counting: [0, 1, 2, 3] }, // prettier-ignore
  { name: 'a ride with a fix a minute', way: [[0, 0], [60, 900], [120, 1800], [180, 2700], [240, 3600]], counting: [0, 1, 2, 3, 4] }, // prettier-ignore
  { name: 'a clock set right', way: [[0, 0], [3600, 90], [60, 900], [65, 990]], counting: [0, 1, 2, 3] }, // prettier-ignore
])('$name', ({ way, counting }) => {
  const { take, rest } = sieve()
  const [end] = way.at(-1)!
  const counted = counting.map((index) => fix(way[index]!))
  const last = counted.at(-1)!
  // `rest` repeats the last point at the closing time if the way went on longer. In 'a jump before
  // the end' the place at 2000 m is dropped, so the start comes out twice, at 0 s and at 5 s.
  if (last.seconds < end) counted.push({ ...last, seconds: end })
  expect([...way.map(fix).flatMap((one) => take(one)), ...rest(end)]).toEqual(counted)
})
