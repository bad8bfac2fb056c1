import type { DeptRecord } from '@/api/admin/dept'
import type { Choice } from './filters'
import { useDeptStore } from '@/store/dept'
import { toTree, type TreeEntry } from '@/utils/tree'

const toChoice = ({ deptId, name, children }: TreeEntry<DeptRecord>): Choice => ({
  name,
  value: deptId,
  submenu: children?.map(toChoice),
})

/**
 * A list's filter menu of all departments below the topmost ones. It shows three levels: one that stands alone, such
 * as the only city, is left out, so that communities can be chosen.
 */
export async function departmentChoices(): Promise<Choice[]> {
  const departments = Object.values(await useDeptStore().getDept())
  const roots = toTree(departments, 0, { code: 'deptId', text: 'name', parent: 'parentId' })
  let choices = roots.flatMap(({ children = [] }) => children.map(toChoice))
  while (choices.length === 1 && choices[0]!.submenu?.length) choices = choices[0]!.submenu
  return choices
}
