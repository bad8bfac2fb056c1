/*
 * Checks the conversions between WGS-84, GCJ-02 and BD-09 against fixed points and by a round
 * trip, with distances in metres as the measure. The last test puts a spy in place of `bare.get`,
 * so the two web service functions run without a request and their queries and options can be read
 * from the recorded calls.
 */
import { expect, it, vi } from 'vitest'
import { bare } from './request'
import {
  type LatLon,
  transformBdJwt,
  transformGCJ2WGS,
  transformGCJbaidu,
  transformGdJwt,
  transformWGSGCJ,
  transformWGSbaidu,
  transformbaiduGCJ,
  transformbaiduWGS,
} from './coordTransform'

/**
 * Flat reckoning, good only for points close together: a degree of latitude counts 111,195 m, one
 * of longitude shrinks with the cosine, to about 81,300 m at latitude 43.
 */
const metresBetween = (one: LatLon, other: LatLon) =>
  Math.hypot(one.lat - other.lat, (one.lon - other.lon) * Math.cos((one.lat * Math.PI) / 180)) * 111_195

// Published by the map services and in the reference tables of the formulas.
it.each([
  ['WGS-84 to GCJ-02, Beijing', transformWGSGCJ, [39.990475, 116.481499], [39.991754014757, 116.487585177952]],
  ['WGS-84 to GCJ-02, Shanghai', transformWGSGCJ, [31.1774276, 121.5272106], [31.175303983646, 121.531541859215]],
  ['GCJ-02 to WGS-84', transformGCJ2WGS, [39.915, 116.404], [39.913595718498, 116.397755500831]],
  ['GCJ-02 to BD-09', transformGCJbaidu, [39.915, 116.404], [39.92133699351, 116.41036949371]],
  ['BD-09 to GCJ-02', transformbaiduGCJ, [39.915, 116.404], [39.908656739576, 116.397627291193]],
  ['WGS-84 to BD-09', transformWGSbaidu, [29.575429778924, 114.21892734521], [29.579084787993, 114.23074897025]],
] as const)('%s agrees with the published point to a metre', (_, convert, [lat, lon], expected) => {
  // Latitude goes in as text, longitude as a number: a conversion that added its shift without
  // making a number of the text would join strings and fail here.
  expect(metresBetween(convert(String(lat), lon), { lat: expected[0], lon: expected[1] })).toBeLessThan(1)
})

it('returns from BD-09 to within a few metres', () => {
  const start = { lat: 43, lon: 121 }
  const baidu = transformWGSbaidu(start.lat, start.lon)
  expect(metresBetween(transformbaiduWGS(baidu.lat, baidu.lon), start)).toBeLessThan(5)
})

it('asks the web services without the session, and only for a whole point', () => {
  const get = vi.spyOn(bare, 'get').mockResolvedValue({})
  const point = { lng: 121, lat: 43 }
  expect(transformBdJwt({ lng: 121, lat: '' })).toBeUndefined()
  expect(transformGdJwt('', 43)).toBeUndefined()
  void transformBdJwt(point)
  void transformGdJwt(121, 43)
  // The codes are written onto the caller's own object, not onto a copy.
  expect(point).toEqual({ lng: 121, lat: 43, form: 1, to: 5 })
  expect(get.mock.calls.map(([, query]) => query)).toEqual([
    expect.objectContaining({ coords: '121,43', from: 1, to: 5 }),
    expect.objectContaining({ locations: '121,43', coordsys: 'gps', output: 'json' }),
  ])
  // `every` also holds for an empty list; the two queries compared above rule that out.
  expect(get.mock.calls.every(([, , options]) => options?.header?.isToken === false)).toBe(true)
})
