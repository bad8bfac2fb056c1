import type { DeptGroupMember } from '@/api/admin/sysdeptgroup'
import { idFrom } from '@/utils/request'

export interface VillageItem {
  id: number
  label: string
  /** The names from the top down, joined by "/". */
  fullLabel: string
  /** The ids from the top down, joined by ",". */
  pickerIds: string
  children?: VillageItem[]
  /** Of an item at the top: the ids of all departments below it. */
  descendantIds?: string
}

interface Dept {
  id: number
  name: string
}

/** The members of a group as a tree: a member that lies below another one brings its departments along. */
export function villageTree(members: readonly DeptGroupMember[]): VillageItem[] {
  const below = new Map<number, Dept[]>()
  for (const { deptId, descendantIds = '', descendantNames = '' } of members) {
    const names = descendantNames.split(',')
    const depts = descendantIds.split(',').map((id, index) => ({ id: idFrom(id), name: names[index] ?? '' }))
    below.set(
      idFrom(deptId),
      depts.filter(({ id }) => id && id !== idFrom(deptId)),
    )
  }

  function build({ id, name }: Dept, above: VillageItem[]): VillageItem {
    const way = [...above, { id, label: name } as VillageItem]
    const item = {
      id,
      label: name,
      fullLabel: way.map((one) => one.label).join('/'),
      pickerIds: way.map((one) => one.id).join(),
    }
    const depts = (below.get(id) ?? []).filter((dept) => !way.some((one) => one.id === dept.id))
    if (!depts.length) return item
    const further = new Set(depts.flatMap((dept) => below.get(dept.id) ?? []).map((dept) => dept.id))
    const next = depts.filter((dept) => !further.has(dept.id))
    return { ...item, children: next.map((dept) => build(dept, way)) }
  }

  const covered = new Set([...below.values()].flat().map((dept) => dept.id))
  return members
    .filter(({ deptId }) => !covered.has(idFrom(deptId)))
    .map(({ deptId, name }) => ({
      ...build({ id: idFrom(deptId), name }, []),
      descendantIds: below
        .get(idFrom(deptId))!
        .map((dept) => dept.id)
        .join(),
    }))
}
