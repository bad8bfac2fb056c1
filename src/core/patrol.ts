import { storage } from '@/platform/storage'
import { readJson } from '@/utils/readJson'

/**
 * What the patrol page, its maps and the tracker tell each other, in the phone's storage. Texts lie there as they are:
 * `groupId` while a patrol is under way, `lastGroupId` whose addresses are told, `alwaysXl` the track, `alwaysTime` how
 * long it has lasted, `distance` its length. The rest:
 */
interface Values {
  /** Where the phone was last. */
  getLocation: { longitude: number; latitude: number; time: number }
  /** Milliseconds; when it was looked for in vain, and when a patrol began and ended. */
  locationLost: number
  alwaysStartTime: number
  alwaysEndTime: number
  /** Seconds, by the last look at the clock. */
  alwaysSeconds: number
  distance: number
}

export const patrol = {
  get: <Key extends keyof Values>(key: Key) => readJson<{ data: Values[Key] }>(storage.get(key))?.data,
  set: <Key extends keyof Values>(key: Key, data: Values[Key]) =>
    storage.set(key, JSON.stringify({ type: typeof data, data })),
}

/**
 * How many seconds the patrol has lasted. The phone's clock may be set back on the way: the patrol goes on from where it
 * was.
 */
export function secondsOnPatrol() {
  const before = patrol.get('alwaysSeconds') ?? 0
  const seconds = Math.floor((Date.now() - (patrol.get('alwaysStartTime') ?? 0)) / 1000)
  if (seconds < before) setPatrolClock(before)
  else patrol.set('alwaysSeconds', seconds)
  return Math.max(seconds, before)
}
export function setPatrolClock(seconds: number) {
  patrol.set('alwaysStartTime', Date.now() - seconds * 1000)
  patrol.set('alwaysSeconds', seconds)
}

export const noPosition = '获取定位失败，请授权并开启位置信息'
