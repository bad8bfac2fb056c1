import { kilometres, type Place } from '@/utils/distance'

/** Where a patrol was so many seconds after its start. */
export interface Fix extends Place {
  seconds: number
}

/** Nobody on patrol gets further than this in a second. */
const kilometresInSecond = 0.03
/** Between two fixes that follow each other; after a dead spot it is more. */
const usualSeconds = 15

const isWithin = (seconds: number, one: Fix, other: Fix) =>
  kilometres(one, other) <= kilometresInSecond * Math.max(seconds, 1)
const couldReach = (from: Fix, to: Fix) => isWithin(to.seconds - from.seconds, from, to)
const isNext = (from: Fix, to: Fix) => isWithin(Math.min(to.seconds - from.seconds, usualSeconds), from, to)

/**
 * Finds out fixes that are far off. What lies no step from the last point waits: once the next fixes agree and somebody
 * could have got there, all of them count.
 */
export function sieve(last?: Fix) {
  let waiting: Fix[] = []
  function pass(found: Fix[]) {
    waiting = []
    last = found.at(-1) ?? last
    return found
  }
  return {
    /** The points that count now. */
    take(fix: Fix): Fix[] {
      if (!last || isNext(last, fix)) return pass([fix])
      const before = waiting.at(-1)
      waiting = before && isNext(before, fix) ? [...waiting, fix] : [fix]
      return before && waiting.length > 1 && couldReach(last, fix) ? pass(waiting) : []
    },
    /** At the end there is no next one to agree. */
    rest: () => pass(waiting.length && couldReach(last!, waiting.at(-1)!) ? waiting : []),
  }
}
