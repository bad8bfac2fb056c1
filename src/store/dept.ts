import { defineStore } from 'pinia'
import { deptApi, type DeptRecord } from '@/api/admin/dept'
import { expiring } from '@/platform/storage'
import { type ApiResponse, succeeded } from '@/utils/request'
import { shareCalls } from '@/utils/shareCalls'

export type DeptMap = Record<string, DeptRecord>

const withShortPath = (dept: DeptRecord): DeptRecord => ({
  ...dept,
  fullsName: dept.fullName.split('->').slice(-3).join('->'),
})

/** Departments by id, asked for once a run and shared. No answer is an empty map, asked again the next time. */
export const useDeptStore = defineStore('dept', () => {
  const maps = new Map<string, DeptMap>()
  const share = shareCalls()

  const cached = (key: string, ask: () => Promise<ApiResponse<DeptRecord[]>>) =>
    share(key, async (): Promise<DeptMap> => {
      const known = maps.get(key)
      if (known) return known
      const reply = await ask().catch(() => undefined)
      if (!reply || !succeeded(reply)) return {}
      const map = Object.fromEntries(reply.data.map((dept) => [dept.deptId, withShortPath(dept)]))
      maps.set(key, map)
      return map
    })

  /** All departments, or one with those below it. */
  function getDept(id?: number | string): Promise<DeptMap> {
    if (id) return cached(`below ${id}`, () => deptApi.findAllByIsDel(id))
    if (!expiring.get('userId')) return cached('all, signed out', () => deptApi.findAllByIsDel())
    return cached('all', () => deptApi.allDeptPathInfo())
  }

  return { getDept }
})
