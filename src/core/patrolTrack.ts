import { kilometres, type Place } from '@/utils/distance'

/** Where a patrol was so many seconds after its start. */
export interface Fix extends Place {
  seconds: number
}

/** Nobody on patrol gets further than this in a second. */
const kilometresInSecond = 0.03
/** Who stands still is found a little beside the last place each time: at least so far, or as far as the phone tells. */
const kilometresOfStep = 0.003
/** The track tells so often that somebody is still there. */
const secondsOfHalt = 60
/** Between two fixes that follow each other; after a dead spot it is more. */
const usualSeconds = 15

function couldReach(from: Fix, to: Fix, most = Infinity) {
  // Once a clock that ran ahead is set right, nobody knows how long it took.
  const seconds = to.seconds < from.seconds ? Infinity : to.seconds - from.seconds
  return kilometres(from, to) <= kilometresInSecond * Math.min(Math.max(seconds, 1), most)
}
const isNext = (from: Fix, to: Fix) => couldReach(from, to, usualSeconds)

/**
 * Leaves out fixes that are no move, and those that are far off. What lies no step from the last point waits: once the
 * next fixes agree and somebody could have got there, all of them count.
 */
export function sieve(last?: Fix) {
  let waiting: Fix[] = []
  let told = last?.seconds ?? 0
  let isSeen = false
  function pass(found: Fix[]) {
    waiting = []
    last = found.at(-1) ?? last
    if (found.length) told = last!.seconds
    return found
  }
  return {
    /** The points that count now. `accuracy`: within so many metres. */
    take(fix: Fix, accuracy = 0): Fix[] {
      isSeen = true
      if (last && kilometres(last, fix) < Math.max(kilometresOfStep, accuracy / 1000)) {
        last = { ...last, seconds: fix.seconds }
        return pass(fix.seconds - told < secondsOfHalt ? [] : [last])
      }
      if (!last || isNext(last, fix)) return pass([fix])
      const before = waiting.at(-1)
      waiting = before && couldReach(before, fix) ? [...waiting, fix] : [fix]
      // A ride of which the phone tells but once a minute has no two fixes near each other: three agree as well.
      const agree = waiting.length > 2 || (before && waiting.length > 1 && isNext(before, fix))
      return agree && couldReach(last, fix) ? pass(waiting) : []
    },
    /** At the end there is no next one to agree, and whoever stood still was there until then. */
    rest(seconds: number): Fix[] {
      const found = pass(waiting.length && couldReach(last!, waiting.at(-1)!) ? waiting : [])
      return isSeen && last!.seconds < seconds ? [...found, { ...last!, seconds }] : found
    },
  }
}
