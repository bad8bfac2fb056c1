import { computed, reactive, ref, shallowRef } from 'vue'
import { type RoleUser, userApi } from '@/api/admin/user'
import { succeeded } from '@/utils/request'

export const letters = [...'#ABCDEFGHIJKLMNOPQRSTUVWXYZ']
const letterOf = ({ zm }: RoleUser) => (zm && letters.includes(zm) ? zm : '#')

export const idOf = (user: RoleUser) => String(user.userId)

export interface Search {
  /** Asked for this department and those below it; a name is searched in all. */
  deptId: string | number | null
  keyWord: string
}

/** The staff to choose from, as far as they have been asked for, and who is chosen. Grows while the page is open. */
export function useUsers(chosenBefore: string[], scopeCode?: string, given?: RoleUser[]) {
  const users = shallowRef<RoleUser[]>([])
  const chosen = reactive(new Set(chosenBefore))
  /** Whoever was chosen before is among the users: until then nothing must be saved. */
  const complete = ref(false)

  function add(found: RoleUser[]) {
    const all = new Map(users.value.map((user) => [idOf(user), user]))
    for (const user of found)
      if (!all.has(idOf(user))) all.set(idOf(user), { ...user, nickname: user.nickname ?? '', zm: letterOf(user) })
    users.value = [...all.values()]
    // Who was chosen once may have left since.
    if (!complete.value) for (const id of chosen) if (!all.has(id)) chosen.delete(id)
    complete.value = true
  }

  const answered = new Set<string>()
  const waiting = ref(0)
  const failed = ref(false)

  async function load({ deptId, keyWord }: Search) {
    const question = `${deptId} ${keyWord}`
    failed.value = false
    if (given || answered.has(question)) return
    answered.add(question)
    waiting.value++
    const userIds = complete.value ? '' : chosenBefore.join()
    const reply = await userApi
      .getUniAllUserByRoleCode({ roleCode: 'ROLE_WORK', scopeCode, deptId, keyWord, userIds }, { load: false })
      .catch(() => undefined)
    waiting.value--
    if (reply && succeeded(reply)) return add(reply.data ?? [])
    answered.delete(question)
    failed.value = true
  }

  if (given) {
    for (const user of given as (RoleUser & { checked?: boolean })[]) if (user.checked) chosen.add(idOf(user))
    add(given)
  }

  return { users, chosen, complete, asking: computed(() => waiting.value > 0), failed, load }
}
