import { path, request, type RequestOptions } from '@/utils/request'

export interface MemberRecord {
  id: number
  userId: number
  username: string
  nickname: string
  idcard: string
  phone: string
  birthday: string
  sex: string
  deptId: number
  orgaId: number
  /** Jurisdiction as text. */
  ssxq: string
  /** Photo of the identity card: JSON text of a list with one stored file. */
  sfzfj: string
  smrzState: '待认证' | '认证成功' | '认证失败'
  /** Why it was refused. */
  rejectExplain: string
  wxOpenid?: string
  /** Occupation, of the dictionary `user_job`. */
  job?: string
  /** Work unit. */
  unity?: string
  [field: string]: unknown
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const memberApi = {
  memberByUserId: (userId: number) =>
    request.get<MemberRecord | null>(path`cityservice/memberinfo/memberByUserId/${userId}`, undefined, quiet),
  infoByUserId: (userId: number) =>
    request.get<MemberRecord | null>(path`cityservice/memberinfo/infoByUserId/${userId}`, undefined, quiet),
  getEntityByIdCard: (idcard: string) =>
    request.get<Record<string, unknown> | null>(
      path`dangjian/dwglcommittee/getEntityByIdCard/${idcard}`,
      undefined,
      quiet,
    ),
}
