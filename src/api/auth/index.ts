/*
 * Signs users in by password, SMS code or WeChat and reads the account behind the session. The
 * logins and the refresh go through `bare` with the client's Basic header and answer with a
 * `TokenResponse`; logout, the account record and the codes for a phone go through `request`.
 * Nothing is stored here: the caller keeps the tokens and passes in the one to refresh or end.
 */
import { get } from '@/config'
import { settings } from '@/config/settings'
import { bare, path, request, type RequestOptions } from '@/utils/request'

export interface UserInfo {
  id: number
  username: string
  nickname: string
  phone: string
  /** Path on the server. */
  avatar: string
  sex: string
  deptId: number
  /** The department one level up. */
  orgaId: number
  idcard: string
  jobtitle: string
  tenantId: number
  authorities: { authority: string }[]
  /** Known once the account record has been read. */
  sysUser?: AccountRecord
  sysDept?: DeptBrief & { deptLevel: number }
  sysOrga?: DeptBrief
}

interface DeptBrief {
  deptId: number
  name: string
}

/**
 * `UserInfo` holds this whole record under its own `sysUser`, so the user's fields lie at
 * `sysUser.sysUser` there, and the department of the record at `sysUser.sysDept`.
 */
export interface AccountRecord {
  sysUser: {
    userId: number
    username: string
    nickname: string
    phone: string
    /** Server path. */
    avatar?: string
    jobtitle?: string
    wxOpenid: string | null
    [field: string]: unknown
  }
  sysDept: DeptBrief & { deptLevel: number }
  sysOrga: DeptBrief
  roles: number[]
}

export interface TokenResponse {
  access_token: string
  refresh_token: string
  user_info: UserInfo
}

/**
 * The Basic header names the client, since no user token exists before a login. `refreshToken`
 * builds its own options and has to spread `header` to keep these entries.
 */
const asApp: RequestOptions = {
  header: {
    isToken: false,
    Authorization: `Basic ${settings.clientCredentials}`,
    'content-type': 'application/x-www-form-urlencoded',
  },
}

/**
 * Both kinds pack their whole proof into `mobile`, with the method before the "@": code 1234 for
 * phone 555 goes out as "SMS@555:1234", a WeChat code abc as "WX@abc".
 */
const mobileGrant = (kind: 'sms' | 'wx', mobile: string) =>
  bare.post<TokenResponse>(`auth/mobile/token/${kind}`, { mobile, grant_type: 'mobile' }, asApp)

export const authApi = {
  /** `code` is the answer of the slider captcha, empty without one. */
  async login({ username, password, code }: { username: string; password: string; code: string }) {
    const { encryption } = await import('@/utils/encryption')
    // Asks for `password` alone to be encrypted, so the form below takes `sent.password` but the
    // username as typed.
    const sent = encryption({ data: { username, password }, key: settings.passwordKey, param: ['password'] })
    return bare.post<TokenResponse>(
      'auth/oauth/token?randomStr=blockPuzzle&code=&grant_type=password',
      { username, password: sent.password, code },
      asApp,
    )
  },
  loginByMobile: ({ mobile, code }: { mobile: string; code: string }) => mobileGrant('sms', `SMS@${mobile}:${code}`),
  loginBySocial: ({ state, code }: { state: 'WX' | 'MINI'; code: string }) => mobileGrant('wx', `${state}@${code}`),
  /** Whoever needs the token tells of a failure. */
  refreshToken: (token: string) =>
    bare.post<TokenResponse>(
      `auth/oauth/token?refresh_token=${path`${token}`}&grant_type=refresh_token&scope=server`,
      undefined,
      { header: { ...asApp.header, TENANT_ID: '1' }, isPrompt: false, silent: true },
    ),

  /** Ends the session of the given token, which the app may hold no longer. */
  logout: (token: string) =>
    request.delete('auth/token/logout', undefined, { header: { isToken: false, Authorization: `Bearer ${token}` } }),
  getUserInfo: () => request.get<AccountRecord>('admin/user/info', undefined, { silent: true }),

  getLoginCode: (phone: string) => request.get(path`admin/mobile/${phone}`),
  getRegisterCode: (phone: string) => request.get(path`admin/mobile/register/${phone}`),
  getRetrieveCode: (phone: string) => request.get(path`admin/mobile/retrieve/${phone}?sign=${get('name')}`),
  getUnBindWXCode: (phone: string) => request.get(path`admin/mobile/unBindWX/${phone}`),
  getbindPhoneCode: (phone: string) => request.get(path`admin/mobile/bindPhone/${phone}`),
  /** `data` 1: the number belongs to an account already. */
  checkPhoneIsReserve: (phone: string) => request.get<number>(path`admin/user/checkPhoneIsReserve/${phone}`),
}
