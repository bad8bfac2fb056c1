import { computed, ref } from 'vue'
import { type MemberIdentity, memberBenefitsApi } from '@/api/cityservice/memberbenefits'
import { type ApiResponse, request, succeeded } from '@/utils/request'

export interface Identity extends MemberIdentity {
  /** The server's check says that the user is one. */
  isAuth?: boolean
}

const isApproved = ({ status }: Identity) => Number(status ?? NaN) === 1
const isRejected = ({ status }: Identity) => Number(status ?? NaN) === 9
export const isUnderReview = ({ status }: Identity) => status != null && status !== '' && Number(status) === 0
const isForEverybody = (identity: Identity) => String(identity.is_default) === '1'
export const canApply = ({ field_format }: Identity) => !!field_format && field_format !== '{}'

/** What the page and the user centre make of the list; an identity can be in several. */
export function sortOut(identities: Identity[]) {
  const rejected = identities.filter(isRejected)
  const kept = identities.filter((identity) => !isRejected(identity))
  const rejectedBefore = ({ name }: Identity) => rejected.some((one) => one.name === name)
  return {
    kept,
    rejected,
    lit: kept.filter((one) => isApproved(one) || isForEverybody(one) || one.isAuth),
    grey: identities.filter((one) => !isApproved(one) && !isForEverybody(one) && canApply(one)),
    recommended: kept.filter(
      (one) => !isApproved(one) && !isForEverybody(one) && !rejectedBefore(one) && canApply(one),
    ),
  }
}

interface Check {
  api: string
  method?: string
  param?: object
}
type Values = Record<string, unknown>

/** The check that an identity names, with the user's own data in its places ("userInfo.deptId"). */
export function checkOf(url: string, user: Values): Check {
  const fill = (text: string, shape: (value: string) => string) =>
    text.replace(/userInfo\.(\w+)/g, (place, field: string) =>
      Object.hasOwn(user, field) ? shape(String(user[field] ?? '')) : place,
    )
  try {
    const check = JSON.parse(url, (key, value: unknown) =>
      typeof value === 'string' ? fill(value, key === 'api' ? encodeURIComponent : String) : value,
    ) as Check | null
    if (check?.api) return check
  } catch {
    // A path alone.
  }
  return { api: fill(url, encodeURIComponent), method: 'get' }
}

export function saysYes({ code, data }: ApiResponse) {
  if (!succeeded({ code })) return false
  const list = (data as { records?: unknown } | null)?.records ?? data
  return Array.isArray(list) ? list.length > 0 : String(data) === '1'
}

const methods = ['get', 'post', 'put', 'delete'] as const

async function authInterface(url: string, user: Values) {
  const { api, method = 'get', param } = checkOf(url, user)
  const call = methods.find((name) => name === method)
  if (!call) return false
  return request[call](api, param, { isPrompt: false, load: false }).then(saysYes, () => false)
}

/** The identities of the signed-in user; those that a check decides are lit as its answer comes. */
export function useIdentities(appCode: string) {
  const identities = ref<Identity[]>([])
  const sorted = computed(() => sortOut(identities.value))

  async function load() {
    const reply = await memberBenefitsApi.myList({ appCode })
    const isLit = (id: unknown) => identities.value.some((one) => one.id === id && one.isAuth)
    // What a check has lit stays so until it is answered anew.
    if (succeeded(reply)) identities.value = (reply.data ?? []).map((one) => ({ ...one, isAuth: isLit(one.id) }))
    return reply
  }
  function check(user: object) {
    for (const identity of sorted.value.kept)
      if (identity.url && !isApproved(identity) && !isForEverybody(identity))
        void authInterface(identity.url, user as Values).then((yes) => (identity.isAuth = yes))
  }
  return { sorted, load, check }
}
