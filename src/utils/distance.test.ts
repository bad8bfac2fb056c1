/*
 * Checks the text for a distance from one fixed point: rounding to tenths of a kilometre, and
 * dashes where a coordinate is missing or not numeric.
 */
import { expect, test } from 'vitest'
import { distanceText, type Spot } from './distance'

const here = { lng: 121, lat: 43 }
/** So many kilometres to the north. */
const north = (way: number) => ({ lng: '121', lat: 43 + way / ((6378.137 * Math.PI) / 180) })

// One degree east at latitude 43 is about 111.3 km times 0.731, hence 81.4.
test.each<[Spot | undefined, string]>([
  [north(2), '2km'],
  [north(1.25), '1.3km'],
  [{ lng: 122, lat: 43 }, '81.4km'],
  [{ lng: 'undefined', lat: 43 }, '---'],
  [undefined, '---'],
])('%j is %s away', (place, text) => expect(distanceText(here, place!)).toBe(text))
