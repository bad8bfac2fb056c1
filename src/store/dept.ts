import { defineStore } from 'pinia'
import { deptApi, type DeptRecord } from '@/api/admin/dept'
import { expiring } from '@/platform/storage'
import { askOnce } from '@/utils/askOnce'
import { type ApiResponse, dataOf } from '@/utils/request'
import { useAnswer } from '@/utils/useAnswer'
import { useUserStore } from './user'

export type DeptMap = Record<string, DeptRecord>

const known = (dept: DeptRecord): DeptRecord => ({
  ...dept,
  deptLevel: Number(dept.deptLevel),
  fullsName: (dept.fullName ?? dept.name).split('->').slice(-3).join('->'),
})

/** From the topmost department down to this one. */
export function wayTo(id: number | string, departments: DeptMap) {
  const way: DeptRecord[] = []
  for (let one = departments[id]; one && !way.includes(one); one = departments[one.parentId]) way.unshift(one)
  return way
}

/** Departments by id, asked for once a run and shared. What did not come is thrown, and asked for again the next time. */
export const useDeptStore = defineStore('dept', () => {
  const { once, forget } = askOnce()

  const map = (key: string, ask: () => Promise<ApiResponse<DeptRecord[] | null>>): Promise<DeptMap> =>
    once(key, async () => Object.fromEntries((dataOf(await ask()) ?? []).map((dept) => [dept.deptId, known(dept)])))

  /** All departments, or one with those below it. */
  function getDept(id?: number | string): Promise<DeptMap> {
    if (id) return map(`below ${id}`, () => deptApi.findAllByIsDel(id))
    if (!expiring.get('userId')) return map('all, signed out', () => deptApi.findAllByIsDel())
    return map('all', () => deptApi.allDeptPathInfo())
  }

  return { getDept, $reset: forget }
})

/** The user's department. The account tells its name a little after the start of the app. */
export async function ownDepartment() {
  const { deptId = '', sysDept } = useUserStore().userInfo ?? {}
  const all = sysDept?.name
    ? {}
    : await useDeptStore()
        .getDept()
        .catch((): DeptMap => ({}))
  return { deptId, name: sysDept?.name ?? all[deptId]?.name ?? '' }
}

/** What a page calls the department of an id: nothing until that is known. */
export function useDeptName(field: 'name' | 'fullsName' = 'fullsName') {
  const { answer } = useAnswer(
    () => 'all',
    () => useDeptStore().getDept(),
  )
  return (id: number | string = '') => answer.value && (answer.value[id]?.[field] ?? '-')
}
