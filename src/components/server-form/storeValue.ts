import { useUserStore } from '@/store/user'
import type { ServerFormColumn } from './option'

/**
 * What a column's `value` such as "$store.getters.userInfo.nickname" names of the signed-in user; nothing for other
 * values. The text is followed member by member, never run.
 */
export function storeValue({ value }: ServerFormColumn): unknown {
  const path = /^\$store\.(.+)/.exec(String(value ?? ''))?.[1]
  if (!path) return undefined
  const { userId, tenantId, userInfo, permissions, roles, member } = useUserStore()
  const user = { userId, tenantId, userInfo, permissions, roles, member }
  const store = { state: { user }, getters: user }
  return path.split('.').reduce<unknown>((found, name) => Object(found)[name], store) ?? ''
}
