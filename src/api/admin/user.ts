import type { AccountRecord } from '@/api/auth'
import { type PageResult, path, request, type RequestOptions } from '@/utils/request'

type Id = string | number

/** What others may know of a user. */
export interface UserBrief {
  userId: Id
  nickname: string
  deptId: Id
  deptName?: string
}
export type PickedUser = Pick<UserBrief, 'userId' | 'nickname' | 'deptId' | 'deptName'>

export interface Colleague extends UserBrief {
  phone: string
  avatar: string
}

export interface RoleUser extends UserBrief {
  /** The letter under which the name stands in an index. */
  zm: string
  /** "1": may be taken out of a choice again. */
  bk?: string
  /** Of police officers alone. */
  phone?: string
}

interface RoleQuery {
  roleCode: string
  scopeCode?: string
  deptId?: Id | null
  keyWord?: string
  /** Users that the answer holds in any case, joined by ",". */
  userIds?: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const userApi = {
  info: (query?: object, options?: RequestOptions) =>
    request.get<AccountRecord>('admin/user/info', query, { isPrompt: true, load: false, ...options }),
  fetchList: (query: { current: number; size: number; deptIds?: string }) =>
    request.get<PageResult<Colleague>>('admin/user/page', query, { isPrompt: false, load: true }),
  getUniAllUserByRoleCode: (query: RoleQuery, options?: RequestOptions) =>
    request.list<RoleUser>('admin/user/getUniAllUserByRoleCode', query, { isPrompt: false, load: true, ...options }),
  getUser: (id: Id) => request.get<Pick<Colleague, 'avatar'>>(path`admin/user/${id}`, undefined, quiet),
  /** `ids` joined by ",". */
  getuserbyids: (ids: string) => request.list<UserBrief>('admin/user/getuserbyids', { ids }, quiet),
  getUserByRoleCodeAndDeptId: (query: { roleCode: string; deptId: Id }) =>
    request.list<UserBrief>('admin/user/getUserByRoleCodeAndDeptId', query, quiet),
  getPhoneInfo: (phone: string) =>
    request.list<UserBrief & { phone: string }>(path`admin/user/getPhoneInfo/${phone}`, undefined, quiet),

  // One's own account.
  editphone: (form: { phone: string; smsCode: string }) => request.put('admin/user/editphone', form, quiet),
  findPass: (form: object) => request.put('admin/user/findpass', form, quiet),
  editlockFlag: (form: { lockFlag: 9 }) => request.put('admin/user/editlockFlag', form, quiet),
  editavatar: (form: { avatar: string }) => request.put('admin/user/editavatar', form, quiet),
}
