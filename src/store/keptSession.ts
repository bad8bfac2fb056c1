import type { TokenResponse, UserInfo } from '@/api/auth'
import { tellFull } from '@/platform/feedback'
import { expiring, storage } from '@/platform/storage'
import { readJson } from '@/utils/readJson'
import { dayText } from '@/utils/time'

const monthInSeconds = 2_592_000
const sessionKeys = ['userId', 'AccessToken', 'RefreshToken', 'TokenDate', 'tenantId', 'userInfo', 'member']
/** What else the last user leaves on the phone. */
const personalKeys = ['homeShown', 'noticeFor', 'eventType', 'getLocation', 'locationLost', 'alwaysMapData', 'distance']
const patrolKeys = ['alwaysXl', 'lastGroupId', 'groupId']

export const keep = (key: string, value: string | number) => expiring.set(key, value, monthInSeconds)

/** The phone's storage belongs to all windows, and somebody else may have signed in in another one. */
export const isKept = (userId: unknown) => storage.get('userId') === String(userId)

/** Nothing where a part is missing or broken: another window may be signing in just now. */
export function keptSession(): TokenResponse | undefined {
  const [access_token, refresh_token] = [expiring.get('AccessToken'), expiring.get('RefreshToken')]
  const user_info = readJson<UserInfo>(expiring.get('userInfo'))
  return access_token && expiring.get('userId') && user_info ? { access_token, refresh_token, user_info } : undefined
}

export function keepSession({ access_token, refresh_token, user_info }: TokenResponse) {
  if (!isKept(user_info.id)) clearSession()
  if (!keep('AccessToken', access_token)) tellFull()
  keep('RefreshToken', refresh_token)
  keep('userId', user_info.id)
  keep('TokenDate', dayText(new Date()))
  keep('tenantId', user_info.tenantId)
  keep('userInfo', JSON.stringify(user_info))
}

export function clearSession() {
  for (const key of [...sessionKeys, ...personalKeys]) expiring.remove(key)
  if (storage.get('alwaysXl')) for (const key of patrolKeys) expiring.remove(key)
}
