import { defineStore } from 'pinia'
import { type AccountRecord, authApi, type TokenResponse, type UserInfo } from '@/api/auth'
import { memberInfoApi, type MemberRecord } from '@/api/cityservice/memberinfo'
import { expiring, storage } from '@/platform/storage'
import { type RequestFailure, succeeded } from '@/utils/request'
import { provideSession } from '@/utils/request/session'
import { dayText } from '@/utils/time'

const monthInSeconds = 2_592_000
const sessionKeys = ['userId', 'AccessToken', 'RefreshToken', 'TokenDate', 'tenantId', 'userInfo', 'member']
/** What else the last user leaves on the phone. */
const personalKeys = ['noticeFor', 'eventType']
const patrolKeys = ['alwaysXl', 'lastGroupId', 'groupId']

const keep = (key: string, value: string | number) => expiring.set(key, value, monthInSeconds)

/** From a sign-in to the sign-out: a reply to a question of one that has ended must not bring it back. */
let session: { renewal?: Promise<TokenResponse> } = {}

async function inSession<Reply>(call: Promise<Reply>): Promise<Reply> {
  const mine = session
  const reply = await call
  if (mine !== session) throw { statusCode: 0, errMsg: '登录状态已改变' } satisfies RequestFailure
  return reply
}

/** The signed-in user. The session lives here while the app runs and in the phone's storage for 30 days. */
export const useUserStore = defineStore('user', {
  state: () => ({
    accessToken: '',
    userInfo: undefined as UserInfo | undefined,
    member: undefined as MemberRecord | undefined,
  }),
  getters: {
    userId: (state) => state.userInfo?.id,
    tenantId: (state) => state.userInfo?.tenantId ?? '',
    permissions: (state): Record<string, true> =>
      Object.fromEntries((state.userInfo?.authorities ?? []).map(({ authority }) => [authority, true])),
    roles: (state) =>
      (state.userInfo?.authorities ?? [])
        .filter(({ authority }) => authority.startsWith('ROLE_'))
        .map(({ authority }) => Number(authority.slice(5))),
  },
  actions: {
    SET_TOKEN(token: string) {
      this.accessToken = token
    },
    SET_USER(text: string) {
      this.userInfo = text ? (JSON.parse(text) as UserInfo) : undefined
    },
    SET_USERINFO(account: AccountRecord | undefined) {
      if (!account || !this.userInfo) return
      Object.assign(this.userInfo, { sysUser: account, sysDept: account.sysDept, sysOrga: account.sysOrga })
    },
    SET_MEMBER(text: string) {
      this.member = text ? (JSON.parse(text) as MemberRecord) : undefined
    },

    /** Puts the stored session in place; a record that cannot be read counts as none. */
    restore() {
      try {
        this.SET_TOKEN(expiring.get('AccessToken'))
        this.SET_USER(expiring.get('userInfo'))
        this.SET_MEMBER(expiring.get('member'))
      } catch (error) {
        console.error('stored session is broken', error)
        this.forget()
      }
    },
    writeSession(reply: TokenResponse) {
      if (!reply.access_token || !reply.user_info) throw reply
      if (this.userId != reply.user_info.id) this.forget()
      const account = this.userInfo?.sysUser
      const user = JSON.stringify(reply.user_info)
      keep('AccessToken', reply.access_token)
      keep('RefreshToken', reply.refresh_token)
      keep('userId', reply.user_info.id)
      keep('TokenDate', dayText(new Date()))
      keep('tenantId', reply.user_info.tenantId)
      keep('userInfo', user)
      this.SET_TOKEN(reply.access_token)
      this.SET_USER(user)
      this.SET_USERINFO(account)
      return reply
    },
    forget() {
      session = {}
      for (const key of [...sessionKeys, ...personalKeys]) expiring.remove(key)
      if (storage.get('alwaysXl')) for (const key of patrolKeys) expiring.remove(key)
      this.SET_TOKEN('')
      this.SET_USER('')
      this.SET_MEMBER('')
    },

    async Login(form: { username: string; password: string; code: string }) {
      return this.writeSession(await authApi.login(form))
    },
    async LoginByMobile(form: { mobile: string; code: string }) {
      return this.writeSession(await authApi.loginByMobile(form))
    },
    async LoginBySocial(form: { state: 'WX' | 'MINI'; code: string }) {
      return this.writeSession(await authApi.loginBySocial(form))
    },
    /** Picks up new authorities without reading the account record again. Whoever asks meanwhile gets the same answer. */
    RefreshTokenByReal() {
      const mine = session
      mine.renewal ??= inSession(authApi.refreshToken(expiring.get('RefreshToken')))
        .then((reply) => this.writeSession(reply))
        .finally(() => delete mine.renewal)
      return mine.renewal
    },
    async RefreshToken() {
      const reply = await this.RefreshTokenByReal()
      inSession(authApi.getUserInfo()).then(
        ({ data }) => this.SET_USERINFO(data),
        () => undefined,
      )
      return reply
    },
    /** The session ends here at once, whatever the server answers. */
    async Logout() {
      const token = this.accessToken
      if (!token && !this.userId) return
      this.forget()
      if (token) await authApi.logout(token)
    },

    /** The resident's member record, asked for once a run. */
    async loadMember() {
      return this.member ?? (await this.RefreshMember())
    },
    async RefreshMember() {
      if (!this.userId) throw new Error('nobody is signed in')
      const reply = await inSession(memberInfoApi.memberByUserId(this.userId))
      if (succeeded(reply)) {
        const text = reply.data ? JSON.stringify(reply.data) : ''
        keep('member', text)
        this.SET_MEMBER(text)
      }
      return this.member
    },
  },
})

provideSession({
  get id() {
    return session
  },
  get token() {
    return useUserStore().accessToken
  },
  renew: () => useUserStore().RefreshTokenByReal(),
  end: () =>
    void useUserStore()
      .Logout()
      .catch(() => undefined),
})
