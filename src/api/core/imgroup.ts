import { type ApiResponse, request } from '@/utils/request'

type Id = string | number

interface ImGroup {
  id: Id
  groupname: string
  groupicon?: string
}

interface ImDeptGroup {
  deptId: Id
  name: string
}

/** The groups of the user's departments stand beside the data. */
type GroupsReply = ApiResponse<ImGroup[] | null> & { pra?: ImDeptGroup[] | null }

const base = 'core/imgroup'

export const imGroupApi = {
  mygroups: (): Promise<GroupsReply> => request.get(`${base}/mygroups`),
  /** `members` are the user ids of those whom the group has besides its maker. */
  addGroup: (groupName: string, members: Id[]) => request.post(`${base}/addGroup`, { groupName, members }),
}
