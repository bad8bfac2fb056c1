import { defineStore } from 'pinia'
import { type AccountRecord, authApi, type TokenResponse, type UserInfo } from '@/api/auth'
import { memberInfoApi, type MemberRecord } from '@/api/cityservice/memberinfo'
import { pages, topPage } from '@/platform/pages'
import { expiring, signedOut, storage } from '@/platform/storage'
import { inTime } from '@/utils/inTime'
import { readJson } from '@/utils/readJson'
import { type ApiResponse, type RequestFailure, succeeded } from '@/utils/request'
import { tellRefused } from '@/utils/request/request'
import { provideSession } from '@/utils/request/session'
import { clearSession, isKept, keep, keepSession, keptSession } from './keptSession'

/** From a sign-in to the sign-out: a reply to a question of one that has ended must not bring it back. */
let session: { renewal?: Promise<TokenResponse>; hasChanged?: boolean; hasMember?: boolean; asked?: object } = {}

async function inSession<Reply>(call: Promise<Reply>): Promise<Reply> {
  const mine = session
  const owner = storage.get('userId')
  const reply = await call
  if (mine !== session || owner !== storage.get('userId'))
    throw { statusCode: 0, errMsg: '登录状态已改变' } satisfies RequestFailure
  return reply
}

/**
 * A sign-in that was given up must neither come true later, when the user writes something or has signed in anew, nor be
 * refused.
 */
async function unlessLeft(call: Promise<TokenResponse>) {
  const page = topPage()
  await call.catch(() => undefined)
  if (page && !pages.stack.includes(page)) throw { statusCode: 0, errMsg: '已取消登录' } satisfies RequestFailure
  return call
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
      this.userInfo = readJson<UserInfo>(text)
    },
    SET_USERINFO(account: AccountRecord | undefined) {
      if (!account || !this.userInfo) return
      Object.assign(this.userInfo, { sysUser: account, sysDept: account.sysDept, sysOrga: account.sysOrga })
    },
    SET_MEMBER(text: string) {
      this.member = readJson<MemberRecord>(text)
    },

    /** Puts the stored session in place. */
    restore() {
      const found = keptSession()
      if (found?.user_info.id !== this.userId) session = {}
      // The app starts anew in place after hours in which nobody could tell it of a move.
      session.hasMember = false
      this.SET_TOKEN(found?.access_token ?? '')
      this.SET_USER(found ? JSON.stringify(found.user_info) : '')
      this.SET_MEMBER(found ? expiring.get('member') : '')
    },
    renewed({ access_token, user_info }: TokenResponse) {
      const { sysUser: account, deptId } = this.userInfo ?? {}
      this.SET_TOKEN(access_token)
      this.SET_USER(JSON.stringify(user_info))
      // Only the account record names the department of somebody who has moved.
      if (account && deptId !== user_info.deptId) void this.readAccount()
      else this.SET_USERINFO(account)
    },
    /** What another window has renewed serves this one, too. */
    takeNewer() {
      const found = keptSession()
      if (!found || found.user_info.id !== this.userId || found.access_token === this.accessToken) return undefined
      this.renewed(found)
      return found
    },
    writeSession(reply: TokenResponse) {
      if (!reply.access_token || !reply.user_info) throw reply
      if (this.userId != reply.user_info.id) this.forget()
      keepSession(reply)
      this.renewed(reply)
      return reply
    },
    forget() {
      session = {}
      if (isKept(this.userId)) clearSession()
      this.SET_TOKEN('')
      this.SET_USER('')
      this.SET_MEMBER('')
    },

    async Login(form: { username: string; password: string; code: string }) {
      return this.writeSession(await unlessLeft(authApi.login(form)))
    },
    async LoginByMobile(form: { mobile: string; code: string }) {
      return this.writeSession(await unlessLeft(authApi.loginByMobile(form)))
    },
    async LoginBySocial(form: { state: 'WX' | 'MINI'; code: string }) {
      return this.writeSession(await unlessLeft(authApi.loginBySocial(form)))
    },
    /**
     * Picks up new authorities without reading the account record again. Whoever asks meanwhile gets the same answer, which
     * waits for what is so now where something `hasChanged`.
     */
    RefreshTokenByReal(hasChanged = false): Promise<TokenResponse> {
      const mine = session
      mine.hasChanged ||= hasChanged
      mine.renewal ??= this.renew().finally(() => delete mine.renewal)
      return mine.renewal
    },
    async renew(): Promise<TokenResponse> {
      const mine = session
      try {
        if (this.userId && !isKept(this.userId)) throw { result: { statusCode: 424 } }
        mine.hasChanged = false
        const reply = await inSession(authApi.refreshToken(expiring.get('RefreshToken')))
        if (!mine.hasChanged) return this.writeSession(reply)
        // What it says of the user may be older than the change; the tokens count.
        this.writeSession({ ...reply, user_info: this.userInfo! })
        return this.renew()
      } catch (failure) {
        const { statusCode = 0, data } = (failure as RequestFailure).result ?? {}
        if (![401, 424, 426].includes(statusCode)) throw failure
        // Where such a token holds only once, another window may have used it and is about to store the next one.
        await new Promise((resolve) => setTimeout(resolve, 1000))
        const newer = mine === session && this.takeNewer()
        if (newer) return newer
        if (mine === session) {
          this.forget()
          void tellRefused(statusCode, data as ApiResponse)
        }
        throw failure
      }
    },
    async RefreshToken() {
      try {
        return await this.RefreshTokenByReal()
      } finally {
        if (this.userId) void this.readAccount()
      }
    },
    /** Pages wait for the user's departments: where the app starts in a dead spot, they are asked for until they come. */
    async readAccount(pause = 5000) {
      const mine = session
      const reply = await inSession(authApi.getUserInfo()).catch(() => undefined)
      if (reply?.data) this.SET_USERINFO(reply.data)
      else setTimeout(() => mine === session && this.readAccount(pause * 2), pause)
    },
    /** The session ends here at once, whatever the server answers. */
    async Logout() {
      this.takeNewer()
      const token = this.accessToken
      if (!token && !this.userId) return
      // What they had open is nobody's to go back to, until they sign in again.
      signedOut.user = String(this.userId)
      this.forget()
      if (token) await authApi.logout(token)
    },

    /**
     * The resident's member record, asked for once a run: they may have moved since the last one, whose record serves
     * where no answer comes soon. Where there is none, one answer that is refused or lost settles nothing.
     */
    async loadMember() {
      if (session.hasMember) return this.member
      const fresh = this.RefreshMember()
      await (this.member ? inTime(fresh, 3000) : fresh.catch(() => undefined))
      if (!this.member && !session.hasMember) await this.RefreshMember()
      return this.member
    },
    async RefreshMember() {
      if (!this.userId) throw new Error('nobody is signed in')
      // Until an answer has come the record is asked for again by whoever goes by it.
      session.hasMember = false
      const mine = (session.asked = {})
      const reply = await inSession(memberInfoApi.memberByUserId(this.userId))
      if (succeeded(reply) && mine === session.asked) {
        this.writeMember(reply.data)
        session.hasMember = true
      }
      return this.member
    },
    writeMember(member: MemberRecord | null) {
      const text = member ? JSON.stringify(member) : ''
      if (isKept(this.userId)) keep('member', text)
      this.SET_MEMBER(text)
    },
    takeOver(member: Partial<MemberRecord>, userInfo: Partial<UserInfo>) {
      if (this.member) this.writeMember({ ...this.member, ...member })
      if (this.userInfo) Object.assign(this.userInfo, userInfo)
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
  renew: async () => useUserStore().takeNewer() ?? useUserStore().RefreshTokenByReal(),
  end: () => useUserStore().forget(),
})
