import { request, type RequestOptions } from '@/utils/request'

export interface Role {
  roleId: number
  roleCode: string
  roleName: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const roleApi = {
  /** `roleCodes` joined by ",". */
  getRoleIdByRoleCodes: (roleCodes: string) =>
    request.post<Role[]>('admin/role/getRoleIdByRoleCodes', { roleCodes }, quiet),
  deptRoleList: () => request.get<Role[]>('admin/role/list', undefined, quiet),
  /** Takes the ready end of the address, "/" or "?" included. */
  getUserIdRole: (end: string) => request.get<Role[]>(`admin/role/getUserIdRole${end}`),
}
