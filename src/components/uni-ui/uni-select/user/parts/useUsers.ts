import { computed, ref, shallowRef } from 'vue'
import { type RoleUser, userApi } from '@/api/admin/user'
import { succeeded } from '@/utils/request'

export const letters = [...'#ABCDEFGHIJKLMNOPQRSTUVWXYZ']
const letterOf = ({ zm }: RoleUser) => (zm && letters.includes(zm) ? zm : '#')

const idOf = (user: RoleUser) => String(user.userId)

export interface Search {
  /** Asked for this department and those below it; a name is searched in all. */
  deptId: string | number | null
  keyWord: string
}

/** The staff to choose from, as far as they have been asked for, and who is chosen. Grows while the page is open. */
export function useUsers(chosenBefore: string[], scopeCode?: string, given?: RoleUser[]) {
  const users = shallowRef<RoleUser[]>([])
  const chosen = shallowRef<ReadonlySet<string>>(new Set(chosenBefore))
  /** Whoever was chosen before is among the users: until then nothing must be saved. */
  const complete = ref(false)

  function add(found: RoleUser[]) {
    const all = new Map(users.value.map((user) => [idOf(user), user]))
    for (const user of found)
      if (!all.has(idOf(user))) all.set(idOf(user), { ...user, nickname: user.nickname ?? '', zm: letterOf(user) })
    users.value = [...all.values()]
    // Who was chosen once may have left since.
    if (!complete.value) chosen.value = new Set([...chosen.value].filter((id) => all.has(id)))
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

  const isChosen = (user: RoleUser) => chosen.value.has(idOf(user))
  const choose = (more: Iterable<RoleUser>) => (chosen.value = new Set([...chosen.value, ...[...more].map(idOf)]))
  function drop(fewer: readonly RoleUser[]) {
    const gone = new Set(fewer.map(idOf))
    chosen.value = new Set([...chosen.value].filter((id) => !gone.has(id)))
  }

  if (given) {
    choose((given as (RoleUser & { checked?: boolean })[]).filter(({ checked }) => checked))
    add(given)
  }

  const asking = computed(() => waiting.value > 0)
  /** Until those chosen before have arrived, only their number is known. */
  const picks = computed(() => users.value.filter(isChosen))
  const count = computed(() => chosen.value.size)
  return { users, load, asking, failed, complete, picks, count, isChosen, choose, drop }
}
