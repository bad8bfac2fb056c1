import type { DeptRecord } from '@/api/admin/dept'
import type { Choice } from './filters'
import { useDeptStore } from '@/store/dept'
import { toTree, type TreeEntry } from '@/utils/tree'

const toChoice = ({ deptId, name, children }: TreeEntry<DeptRecord>): Choice => ({
  name,
  value: deptId,
  submenu: children?.map(toChoice),
})

/** A filter menu shows three levels: one that stands alone, such as the only city, is left out. */
export function belowLone(choices: Choice[]): Choice[] {
  const [lone, ...others] = choices
  return lone?.submenu?.length && !others.length ? belowLone(lone.submenu) : choices
}

/** With an entry for each place as a whole, and one for all of them: what was narrowed can be widened again. */
export const withWhole = (choices: Choice[], whole: Choice = { name: '全部', value: '' }): Choice[] => [
  ...(choices.length ? [whole] : []),
  ...choices.map((choice) => {
    const { name, value, submenu } = choice
    return submenu?.length ? { ...choice, submenu: withWhole(submenu, { name: `全${name}`, value }) } : choice
  }),
]

/** A list's filter menu of all departments below the topmost ones, so that communities can be chosen. */
export async function departmentChoices(): Promise<Choice[]> {
  const departments = Object.values(await useDeptStore().getDept())
  const roots = toTree(departments, 0, { code: 'deptId', text: 'name', parent: 'parentId' })
  return withWhole(belowLone(roots.flatMap(({ children = [] }) => children.map(toChoice))))
}
