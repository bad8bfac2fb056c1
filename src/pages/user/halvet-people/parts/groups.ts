/*
 * Decides which groups and entries of the user centre show, opens an entry, and fetches the number
 * beside it. For that, `countOf` makes the configured call and hands the reply to `countIn`, which
 * follows the entry's path or tries the usual places.
 */
import type { UserCentreEntry, UserCentreGroup } from '@/api/core/componentmyapp'
import { pageFromData } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { showToast } from '@/platform/feedback'
import { useUserStore } from '@/store/user'
import { type ApiResponse, request, succeeded } from '@/utils/request'

export const isShown = ({ isDefalutHide }: UserCentreGroup) => !isDefalutHide || !!useUserStore().userId

/**
 * Role ids may be texts, so "3" matches the role 3. An entry without roles shows to everybody.
 */
export const entriesFor = ({ menus = [] }: UserCentreGroup, roles: number[]) =>
  menus.filter(({ rolesIds }) => !rolesIds?.length || rolesIds.some((id) => roles.includes(Number(id))))

export function open({ roles, url, mode }: UserCentreEntry) {
  const { permissions } = useUserStore()
  if (roles?.length && !roles.some((role) => permissions[role])) showToast('暂未权限')
  else navTo(pageFromData(url), undefined, mode)
}

type Values = Record<string, unknown>

/** The value at a place such as "res.data.total"; nothing where the path leads nowhere. */
function valueAt(reply: object, path: string) {
  const names = path.split('.')
  if (names[0] === 'res') names.shift()
  // Only own properties are followed, and `Object(value)` turns null into an empty object, so a
  // path that breaks off gives undefined instead of throwing.
  return names.reduce<unknown>(
    (value, name) => (Object.hasOwn(Object(value), name) ? (value as Values)[name] : undefined),
    reply,
  )
}

const isCount = (value: unknown): value is number | string => typeof value === 'number' || typeof value === 'string'

/** What a reply says of an entry's count. */
export function countIn(reply: ApiResponse, evalFun?: string): number | string | undefined {
  if (!succeeded(reply)) return undefined
  const { data } = reply
  const [first] = Array.isArray(data) ? data : []
  // `||` also passes over 0: `{ num: 0 }` ends at the object itself, which `isCount` turns down.
  const found = evalFun
    ? valueAt(reply, evalFun)
    : (data as { num?: unknown } | null)?.num || (first as { value?: unknown } | undefined)?.value || data
  return isCount(found) ? found : undefined
}

const methods = ['get', 'post', 'put', 'delete'] as const

export async function countOf({ badgeUrl, method = 'get', param, evalFun }: UserCentreEntry) {
  // Only the listed names, in lower case, reach `request`; with another one there is no call and
  // no count.
  const call = methods.find((name) => name === method)
  if (!badgeUrl || !call) return undefined
  const reply = await request[call](badgeUrl, param, { isPrompt: false, load: false }).catch(() => undefined)
  return reply && countIn(reply, evalFun)
}
