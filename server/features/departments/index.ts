/*
 * Answers questions about departments: flat lists, what lies below one, the path to one, searches
 * by name or level, and nested trees to choose from. Everything is read from the departments of
 * the city, and no route changes them. Nested trees come from `branches`, while `isPlace` is the
 * usual test of what may appear in them.
 */
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import {
  childrenOf,
  type Department,
  department,
  departments,
  deptOf,
  isWithin,
  pathTo,
  within,
} from '../../city/departments'
import { stations } from '../../city/stations'

interface Branch {
  id: number
  name: string
  children?: Branch[]
}

/**
 * Goes down the tree by calling itself for each child. The filter comes before the descent, so a
 * department that isn't shown hides all below it, even what would pass. A leaf gets no `children`
 * key at all, rather than an empty list.
 */
const branches = (below: number, shows: (one: Department) => boolean): Branch[] =>
  childrenOf(below)
    .filter(shows)
    .map(({ deptId, name }) => {
      const children = branches(deptId, shows)
      return { id: deptId, name, ...(children.length > 0 && { children }) }
    })

const isPlace = ({ deptShowTree }: Department) => deptShowTree === 1

export default (server: Server) => {
  const { open } = server

  open.get('admin/dept/allDeptPathInfo', () => departments)
  open.get('admin/dept/findAllByIsDel', () => departments)
  open.get('admin/dept/findAllByIsDel/:id', ({ params }) => within(params.id))
  open.get('admin/dept/:id', ({ params }) => {
    const found = department(params.id)
    if (!found) throw refuse('部门不存在')
    return found
  })
  // The id in a path is text, while `branches` takes a number.
  open.get('admin/dept/deptIdTree/:id', ({ params }) => branches(Number(params.id), isPlace))
  open.get('admin/dept/getSubordinateList/:id', ({ params }) => within(params.id))
  open.get('admin/dept/getSecondaryInfo/:id', ({ params }) => childrenOf(params.id))
  open.get('admin/dept/getLevelsList/:levels', ({ params }) => {
    // "3,4" becomes [3, 4], to be compared with numeric levels. A part that is no number becomes
    // NaN and matches no level.
    const levels = params.levels.split(',').map(Number)
    return departments.filter((one) => isPlace(one) && levels.includes(one.deptLevel))
  })
  open.post('admin/dept/getLikeName', ({ body }) => {
    const { deptId, name = '' } = body<{ deptId: number; name: string }>()
    return within(deptId).filter((one) => one.name.includes(name))
  })
  /** Departments with a task of their own, whoever works there. */
  const tasks: Record<string, object[]> = {
    ROLEDEPT_JDRH_PAICS: stations,
    ROLEDEPT_SZWT_CSBJ: ['湖滨区', '东岭区', '青禾县', '市政设施科'].map((name) => department(deptOf(name))!),
  }
  // A role code without an entry gets an empty list, not a refusal.
  server.get('admin/dept/deptlist', ({ query }) => tasks[query.roleCodes ?? ''] ?? [])
  // Offices stand only where an office can be chosen.
  open.get('admin/dept/getQxDeptTree', ({ query }) =>
    branches(1, query.categoryCode === 'default' ? () => true : isPlace),
  )
  server.get('admin/dept/getDeptDataMax', ({ user }) => department(user.deptId))
  open.get('citydata/dxbasepeople/getPdeptlist/:id', ({ params }) => pathTo(params.id))

  /** Districts and streets with all that lies below them; the suffix of the group is the deployment's. */
  open.get('admin/sysdeptgroup/getDeptGroupMember/:code', ({ params }) => {
    // Only the start of the code counts; any other group is answered with an empty list.
    if (!params.code.startsWith('jiedao')) return []
    return departments
      .filter((one) => isPlace(one) && [3, 4].includes(one.deptLevel))
      .map(({ deptId, name }) => {
        // Ids and names are joined from the same list, so the first id belongs to the first name
        // and so on.
        const below = departments.filter((one) => isWithin(one.deptId, deptId))
        return {
          name,
          deptId,
          descendantIds: below.map((one) => one.deptId).join(','),
          descendantNames: below.map((one) => one.name).join(','),
        }
      })
  })
}
