import { type ApiResponse, path, request, type RequestOptions, succeeded } from '@/utils/request'

export interface DeptRecord {
  deptId: number
  name: string
  parentId: number
  /** Names from the top department down to this one, joined by "->". */
  fullName: string
  /** The path of the departments above. */
  pName: string
  deptLevel: number
  /** 1: shown in the department pickers. */
  deptShowTree: number
  /** Its place among its siblings. */
  sort?: number
  deptAddress?: string
  /** The last three parts of `fullName`. */
  fullsName?: string
}

interface DeptTree {
  id: number
  name: string
  children?: DeptTree[]
}

interface FilterTree {
  value: number
  name: string
  submenu?: FilterTree[]
}

type Id = string | number
const quiet: RequestOptions = { isPrompt: false, load: false }
const loud: RequestOptions = { isPrompt: true, load: true }

const toFilter = ({ id, children, ...entry }: DeptTree): FilterTree => ({
  ...entry,
  value: id,
  ...(children && { submenu: children.map(toFilter) }),
})

function asFilter(reply: ApiResponse<DeptTree[]>): ApiResponse<FilterTree[]> {
  if (!succeeded(reply) || !reply.data) return { ...reply, data: [] }
  const top = reply.data.find(({ id }) => id === 1)
  return { ...reply, data: (top ? (top.children ?? []) : reply.data).map(toFilter) }
}

export const deptApi = {
  allDeptPathInfo: () =>
    request.list<DeptRecord>('admin/dept/allDeptPathInfo', undefined, { isPrompt: true, load: false }),
  findAllByIsDel: (id?: Id) =>
    request.list<DeptRecord>(`admin/dept/findAllByIsDel${id ? path`/${id}` : ''}`, undefined, quiet),
  getDeptList: (id: Id) => request.list<DeptRecord>(path`admin/dept/findAllByIsDel/${id}`),
  getDeptById: (id: Id) => request.get<DeptRecord>(path`admin/dept/${id}`),
  /** What lies below a department, as a list's filter menu. */
  getFilterBelow: async (id: Id) =>
    asFilter(await request.list<DeptTree>(path`admin/dept/deptIdTree/${id}`, undefined, loud)),
  /** The widest department of the signed-in user's data. */
  getDeptDataMax: () => request.get<DeptRecord>('admin/dept/getDeptDataMax', undefined, loud),
  /** `levels`: level numbers joined by ",". */
  getLevelsList: (levels: string) => request.list<DeptRecord>(path`admin/dept/getLevelsList/${levels}`),
  getLikeName: (search: { deptId: Id; name: string; range: 'all' }) =>
    request.search<DeptRecord>('admin/dept/getLikeName', search),
  getSecondaryInfo: (id: Id, query: { range: 'all' }) =>
    request.list<DeptRecord>(path`admin/dept/getSecondaryInfo/${id}`, query),
  getSubordinateList: (id: Id) => request.list<DeptRecord>(path`admin/dept/getSubordinateList/${id}`, undefined, quiet),
  /** Takes a ready query text. */
  getRoleAndLvList: (query: string) => request.list<DeptRecord>(`admin/dept/deptlist?${query}`),
  getQxDeptTree: (categoryCode: string) => request.list<DeptTree>('admin/dept/getQxDeptTree', { categoryCode }, quiet),
  /** The same tree as a list's filter menu, without the top department itself. */
  getQxDeptFilter: async (categoryCode: string) => asFilter(await deptApi.getQxDeptTree(categoryCode)),
}
