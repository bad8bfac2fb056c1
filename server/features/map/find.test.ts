/*
 * Sends points through addressAt and back through search, with the streets and landmarks of the
 * city plan as the measure.
 */
import { expect, it } from 'vitest'
import { landmarks, pointAt, streets } from '../../city/plan'
import { addressAt, nearby, search } from './find'

it('finds every address that it gives again, close to where it was', () => {
  for (const point of [
    { lon: 121.0123, lat: 43.0087 },
    { lon: 120.9601, lat: 42.9801 },
    { lon: 121.0411, lat: 43.0222 },
  ]) {
    const address = addressAt(point)
    const street = streets.find(({ name }) => address.includes(name))!
    // Cut after 号, so that the name of a shop or home behind the number plays no part in the
    // search.
    const [found] = search(address.slice(0, address.indexOf('号') + 1), 1)
    expect(address).toContain('澜川市')
    expect(found?.name).toContain(street.name)
    // In degrees; a number leads back to a place beside its street, not to the exact point.
    expect(Math.hypot(found!.lon - point.lon, found!.lat - point.lat)).toBeLessThan(0.006)
  }
})

it('names the place itself, with the signs in its name', () => {
  const shop = landmarks.find(({ name }) => name.includes('%'))!
  expect(addressAt(pointAt(shop))).toMatch(/号鲜果&茶100%果汁店$/)
  expect(search('鲜果&茶', 5)[0]).toMatchObject({ name: shop.name })
})

it('lists what lies around, the nearest first, and knows nothing abroad', () => {
  const around = nearby({ lon: 121, lat: 43 }, 20)
  expect(around).toHaveLength(20)
  expect(around[0]!.name).toBe('锦绣文化活动室')
  expect(addressAt({ lon: 13.4, lat: 52.5 })).toBe('')
  expect(nearby({ lon: 13.4, lat: 52.5 }, 20)).toEqual([])
})
