import { storage } from '@/platform/storage'
import { readJson } from '@/utils/readJson'

/**
 * What the patrol page, its maps and the tracker tell each other, in the phone's storage. Texts lie there as they are:
 * `groupId` while a patrol is under way, `lastGroupId` whose addresses are told, `alwaysXl` the track, `alwaysTime` how
 * long it has lasted, `distance` its length. The rest:
 */
interface Values {
  /** Where the phone was last. */
  getLocation: { longitude: number; latitude: number }
  /** Milliseconds. */
  alwaysStartTime: number
  alwaysEndTime: number
  distance: number
}

export const patrol = {
  get: <Key extends keyof Values>(key: Key) => readJson<{ data: Values[Key] }>(storage.get(key))?.data,
  set: <Key extends keyof Values>(key: Key, data: Values[Key]) =>
    storage.set(key, JSON.stringify({ type: typeof data, data })),
}

/** Under which lies what of a user's patrols the server does not have yet. */
export const unsentKey = (userId: number | undefined) => `patrolUnsent${userId ?? ''}`

export const noPosition = '获取定位失败，请授权并开启位置信息'
