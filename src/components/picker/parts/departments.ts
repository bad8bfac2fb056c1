import { computed } from 'vue'
import { deptApi, type DeptRecord } from '@/api/admin/dept'
import { hasConfig } from '@/core/hasConfig'
import { type DeptMap, useDeptStore } from '@/store/dept'
import { toTree, type TreeEntry } from '@/utils/tree'
import { dataOf } from '@/utils/request'
import { useAnswer } from '@/utils/useAnswer'

type DeptEntry = TreeEntry<DeptRecord>

const trees = new WeakMap<DeptMap, Map<string, DeptEntry[]>>()

/** Built once for all fields that offer the same departments. A department left out takes those below it along. */
export function deptTree(map: DeptMap, top: string | number, all: boolean): DeptEntry[] {
  if (!trees.has(map)) trees.set(map, new Map())
  const known = trees.get(map)!
  const key = `${top} ${all}`
  if (!known.has(key)) {
    const offered = Object.values(map).filter((dept) => all || dept.deptShowTree == 1)
    known.set(key, toTree(offered, top, { code: 'deptId', text: 'name', parent: 'parentId' }))
  }
  return known.get(key)!
}

/**
 * The departments below the deployment's root, or from the department `start` down.
 * `all`: with those that are not meant for pickers. None are asked for while `viewing`.
 */
export function useDepartments(
  viewing: () => boolean,
  start: () => string | number | undefined = () => undefined,
  all: () => boolean = () => false,
) {
  const {
    answer: map,
    asking,
    again,
  } = useAnswer(
    () => (viewing() ? undefined : start() || 'all'),
    () => useDeptStore().getDept(start()),
  )
  const tree = computed(() => {
    if (!map.value) return []
    const top = start() ? map.value[start()!]?.parentId : hasConfig.value.deptPid
    return top === undefined ? [] : deptTree(map.value, top, all())
  })
  return { map, tree, asking, again }
}

/** The departments that a category of data is open to. */
export function useDataScope(viewing: () => boolean, category: () => string) {
  const { answer, asking, again } = useAnswer(
    () => (viewing() ? undefined : { category: category() }),
    async (scope) => dataOf(await deptApi.getQxDeptTree(scope.category)),
  )
  return { tree: computed(() => answer.value ?? []), asking, again }
}
