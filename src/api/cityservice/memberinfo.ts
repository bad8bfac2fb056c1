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

export interface Registration extends Partial<MemberRecord> {
  smsCode: string
  /** Null where the deployment gives every new account the same password. */
  password: string | null
  cpassword: string | null
  /** Whether the page asked for a code. */
  codeLoginSwitch: boolean
}

export interface PasswordChange {
  password: string
  newpassword1: string
  newpassword2: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const memberInfoApi = {
  newregister: (form: Registration) => request.post('cityservice/memberinfo/newregister', form),
  memberByUserId: (userId: number) =>
    request.get<MemberRecord | null>(path`cityservice/memberinfo/memberByUserId/${userId}`, undefined, quiet),
  /** Refused where the user has no member record. */
  getMemberInfo: (userId: number) =>
    request.get<MemberRecord>(path`cityservice/memberinfo/infoByUserId/${userId}`, undefined, quiet),
  /** Asks for the verification of who the user is. */
  rzMemberInfo: (member: Partial<MemberRecord>) => request.post('cityservice/memberinfo/shenheMemberInfo', member),
  /** Changes where the user lives, and nothing else. */
  updateXiaquById: (member: MemberRecord) => request.put('cityservice/memberinfo/updateXiaquById', member),
  /** Who has these phone numbers, joined by ",". */
  infobyphones: (phones: string) =>
    request.list<Pick<MemberRecord, 'userId' | 'nickname' | 'phone'>>(
      path`cityservice/memberinfo/infobyphones/${phones}`,
      undefined,
      { load: true },
    ),
  editInfo: (form: PasswordChange) => request.put('admin/user/editpass', form),
  getInfoByIdCardAndFullNameAndDeptId: (query: { idCard?: string; fullName?: string; deptId?: number }) =>
    request.list<object>('citydata/dxbasepeople/getInfoByIdCardAndFullNameAndDeptId', query, { load: true }),
  getEntityByIdCard: (idcard: string) =>
    request.get<Record<string, unknown> | null>(
      path`dangjian/dwglcommittee/getEntityByIdCard/${idcard}`,
      undefined,
      quiet,
    ),
}
