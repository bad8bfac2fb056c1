import { useUserStore } from '@/store/user'
import type { ServerFormColumn } from './option'

/**
 * What a column's `value` such as "$store.getters.userInfo.nickname" names of the signed-in user; nothing for other
 * values. The text is followed member by member, never run.
 */
export function storeValue({ value }: ServerFormColumn): unknown {
  const path = /^\$store\.(.+)/.exec(String(value ?? ''))?.[1]
  if (!path) return undefined
  const { userInfo, member } = useUserStore()
  const store = { state: { user: { userInfo, member } }, getters: { userInfo, member } }
  return path.split('.').reduce<unknown>((found, name) => Object(found)[name], store) ?? ''
}
