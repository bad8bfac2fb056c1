import { hasConfig } from '@/core/hasConfig'
import { path, request } from '@/utils/request'

export interface DeptGroupMember {
  name: string
  deptId: number
  /** The member itself and the departments below it, joined by ",". */
  descendantIds: string
  /** Their names in the same order. */
  descendantNames: string
}

const suffixes: Record<string, string> = { norvik: 'norvikevent', qesk: 'norvikevent', dev: '' }

export const deptGroupApi = {
  /** Each deployment has a group of its own. */
  getDeptGroupMember(group: string) {
    const { platformSub } = hasConfig.value
    const code = group + (suffixes[platformSub] ?? platformSub)
    return request.list<DeptGroupMember>(path`admin/sysdeptgroup/getDeptGroupMember/${code}`)
  },
}
