import type { DeptRecord } from '@/api/admin/dept'
import type { Choice } from './filters'
import { useDeptStore } from '@/store/dept'
import { toTree, type TreeEntry } from '@/utils/tree'

const toChoice = ({ deptId, name, children }: TreeEntry<DeptRecord>): Choice => ({
  name,
  value: deptId,
  submenu: children?.map(toChoice),
})

/** A list's filter menu of all departments below the topmost ones. */
export async function departmentChoices(): Promise<Choice[]> {
  const departments = Object.values(await useDeptStore().getDept())
  const roots = toTree(departments, 0, { code: 'deptId', text: 'name', parent: 'parentId' })
  return roots.flatMap(({ children = [] }) => children.map(toChoice))
}
