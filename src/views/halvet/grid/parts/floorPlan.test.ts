/*
 * Checks the lookup of houses by unit and floor on one small plan, including its gaps and an
 * unreadable layout.
 */
import { expect, test } from 'vitest'
import { housesOn } from './floorPlan'

/**
 * `x` is `unknown` so that a text can be passed as a coordinate.
 */
const house = (text: string, x: unknown, y: number) => ({ text, type: 'house', x, y })
const label = (text: string, y: number) => ({ text, type: 'label', x: 9, y })
const layout = JSON.stringify([
  house('3-1', 3, 4),
  house('4-1', 4, 4),
  house('4-1 again', 4, 4),
  house('5-1', '5', 4),
  house('1-1', 1, 4),
  house('3-2', 3, 3),
  label('1层', 4),
  label('2层', 3),
])

// Unit 1 follows two columns, so it has 3 to 5: `'5'` fails to match, and of the two houses at
// column 4 the first wins.
test.each([
  ['columns count on across the units; a coordinate that is a text does not match', 1, 0, ['3-1', '4-1']],
  ['a unit without all its houses on a floor', 0, 0, ['1-1']],
  ['another floor', 1, 1, ['3-2']],
  ['a unit that the plan does not have', 2, 0, []],
  ['a floor that it does not have', 0, 2, undefined],
])('%s', (_, unit, floor, found) => expect(housesOn({ houses: [2, 3], layout }, unit, floor)).toEqual(found))

test('a plan that cannot be read has no houses', () =>
  expect(housesOn({ houses: [2], layout: 'none' }, 0, 0)).toBeUndefined())
