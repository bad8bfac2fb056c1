/*
 * Follows a session through signing in, restoring, renewing and signing out, together with the
 * member record that belongs to it. The API methods are spies whose answers each test sets. A new
 * Pinia within a test plays a new start of the app: memory is empty, while `localStorage` still
 * holds what was written. Promises that are resolved by hand let a reply arrive at the very moment
 * a race needs.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { type AccountRecord, authApi, type TokenResponse, type UserInfo } from '@/api/auth'
import { memberInfoApi, type MemberRecord } from '@/api/cityservice/memberinfo'
import { expiring, storage } from '@/platform/storage'
import { useUserStore } from './user'

/**
 * The token names its user by default, so that a check on it also tells whose session is there.
 * The cast leaves out the profile fields that no test looks at.
 */
const tokens = (id: number, access_token = `token of ${id}`, ...authorities: string[]): TokenResponse => ({
  access_token,
  refresh_token: 'refresh',
  user_info: { id, tenantId: 1, authorities: authorities.map((authority) => ({ authority })) } as UserInfo,
})
const login = vi.spyOn(authApi, 'login')
const refresh = vi.spyOn(authApi, 'refreshToken')
const logout = vi.spyOn(authApi, 'logout')
const member = vi.spyOn(memberInfoApi, 'memberByUserId')
const signIn = (reply: TokenResponse) => {
  login.mockResolvedValue(reply)
  return useUserStore().Login({ username: '', password: '', code: '' })
}

beforeEach(() => {
  setActivePinia(createPinia())
  // By default the account request fails, so a department is known only where a test supplies one.
  vi.spyOn(authApi, 'getUserInfo').mockRejectedValue({ statusCode: 0 })
  // Reset and not just given a new answer, because one test counts the calls.
  logout.mockReset().mockResolvedValue({ code: 0, data: true })
})

it('keeps the session for the next start, with rights and roles', async () => {
  await signIn(tokens(2, 'first', 'ROLE_3', 'DXROLE_REALNAME', 'ROLE_15'))
  setActivePinia(createPinia())
  const user = useUserStore()
  expect(user.userId).toBeUndefined()
  user.restore()
  // Only the names of the form `ROLE_` and a number give a role, here 3 and 15; `DXROLE_REALNAME`
  // is a permission and nothing more.
  expect(user).toMatchObject({ accessToken: 'first', userId: 2, tenantId: 1, roles: [3, 15] })
  expect(user.permissions).toEqual({ ROLE_3: true, DXROLE_REALNAME: true, ROLE_15: true })

  // Half a session is none, and may be whole again in a moment.
  storage.set('userInfo', '{broken')
  user.restore()
  // The memory is emptied, but the stored token stays, so that the window which is still writing
  // does not lose its part.
  expect([user.userId, user.accessToken, storage.get('AccessToken')]).toEqual([undefined, '', 'first'])
})

it('a window that starts while another one renews the session finds it whole', async () => {
  await signIn(tokens(2))
  const found = new Set<string>()
  const phone = localStorage
  // After every single write or removal a second store restores itself and notes what it finds, as
  // a window would that starts between two steps.
  const seen = (change: 'setItem' | 'removeItem') => (key: string, value: string) => {
    phone[change](key, value)
    const other = useUserStore(createPinia())
    other.restore()
    found.add(`${other.userId} ${other.accessToken}`)
  }
  const getItem = (key: string) => phone.getItem(key)
  vi.stubGlobal('localStorage', { getItem, setItem: seen('setItem'), removeItem: seen('removeItem') })
  useUserStore().writeSession(tokens(2, 'fresh'))
  vi.unstubAllGlobals()
  // The same user's session is overwritten with the token first. Clearing it before writing would
  // add an entry without a user to the set.
  expect([...found]).toEqual(['2 fresh'])
})

it('a renewed session keeps the department, unless the user has moved; the next user begins without', async () => {
  await signIn(tokens(2))
  useUserStore().SET_USERINFO({ sysDept: { name: '杨柳社区' } } as AccountRecord)
  refresh.mockResolvedValue(tokens(2, 'fresh'))
  await useUserStore().RefreshTokenByReal()
  // The renewed reply carries no `sysDept`; the name must come from what the store already had.
  expect(useUserStore()).toMatchObject({ accessToken: 'fresh', userInfo: { sysDept: { name: '杨柳社区' } } })
  const data = { sysDept: { name: '荷塘社区' } } as AccountRecord
  vi.mocked(authApi.getUserInfo).mockResolvedValue({ code: 0, data })
  const { user_info, ...moved } = tokens(2)
  // Another `deptId` than before makes the old name invalid, so the account has to be asked again.
  refresh.mockResolvedValue({ ...moved, user_info: { ...user_info, deptId: 72 } })
  await useUserStore().RefreshTokenByReal()
  // The name may arrive after the renewal itself has resolved, hence the waiting.
  await vi.waitFor(() => expect(useUserStore().userInfo?.sysDept?.name).toBe('荷塘社区'))
  await signIn(tokens(3))
  expect(useUserStore().userInfo?.sysDept).toBeUndefined()
})

it('what has changed while the session was being renewed is not undone by that answer', async () => {
  await signIn(tokens(2))
  const { user_info } = tokens(2)
  const withPhone = (phone: string) => ({ ...tokens(2), user_info: { ...user_info, phone } })
  let arrive!: (reply: TokenResponse) => void
  refresh.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve))).mockResolvedValue(withPhone('139'))
  const user = useUserStore()
  // The first call gets the held reply with 138. The one with `true` must not join it but send a
  // request of its own, or 139 would never come. The older reply arriving must not win either.
  const both = [user.RefreshTokenByReal(), user.RefreshTokenByReal(true)]
  arrive(withPhone('138'))
  await Promise.all(both)
  expect(user.userInfo?.phone).toBe('139')
})

it('asks for the department until it comes, also where the app starts without a line', async () => {
  // Faked before signing in, so that the timers the store sets for asking again are under the
  // test's control.
  vi.useFakeTimers()
  await signIn(tokens(2))
  refresh.mockRejectedValue({ errMsg: 'offline' })
  await expect(useUserStore().RefreshToken()).rejects.toMatchObject({ errMsg: 'offline' })
  const data = { sysDept: { name: '杨柳社区' } } as AccountRecord
  vi.mocked(authApi.getUserInfo).mockResolvedValue({ code: 0, data })
  // The test makes no further call: within these 5 s the store has to ask again by itself.
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  expect(useUserStore().userInfo?.sysDept?.name).toBe('杨柳社区')
})

it('writes nothing for a reply that is no session', async () => {
  await signIn(tokens(2))
  // The rejection is the reply itself, recognised by its refresh token. User 2 stays signed in, in
  // memory and on the phone.
  await expect(signIn({ ...tokens(3), access_token: '' })).rejects.toMatchObject({ refresh_token: 'refresh' })
  expect([useUserStore().userId, storage.get('userId')]).toEqual([2, '2'])
})

// `groupId` goes only where `alwaysXl` is set, and `alwaysXl` goes with it. `care` and
// `mobileConfigJson` are in no list of keys to clear, so they stay in both cases.
it.each([
  { track: '1', left: ['care', 'mobileConfigJson'] },
  { track: '', left: ['care', 'groupId', 'mobileConfigJson'] },
])('signing out leaves nothing of the user (patrol track: "$track")', async ({ track, left }) => {
  await signIn(tokens(2))
  member.mockResolvedValue({ code: '0', data: { idcard: '153' } as MemberRecord })
  await useUserStore().loadMember()
  for (const key of ['care', 'mobileConfigJson', 'groupId']) storage.set(key, 'x')
  // Stored with a lifetime, so there is an `eventType__expires` as well, which must not be left
  // behind.
  expiring.set('eventType', 'x', 60)
  if (track) storage.set('alwaysXl', track)

  logout.mockRejectedValue({ statusCode: 0 })
  // The caller hears of the failed request, yet everything local is cleared all the same.
  await expect(useUserStore().Logout()).rejects.toBeDefined()
  expect(logout).toHaveBeenCalledWith('token of 2')
  expect(Object.keys(localStorage).toSorted()).toEqual(left)
  expect(useUserStore()).toMatchObject({ accessToken: '', userId: undefined, member: undefined, roles: [] })
  // With no token left, signing out again sends nothing.
  await useUserStore().Logout()
  expect(logout).toHaveBeenCalledOnce()
})

it('a late reply does not bring back a session that has ended', async () => {
  await signIn(tokens(2))
  let arrive!: (reply: TokenResponse) => void
  refresh.mockReturnValue(new Promise((resolve) => (arrive = resolve)))
  let tell!: (reply: { code: number; data: MemberRecord }) => void
  member.mockReturnValue(new Promise((resolve) => (tell = resolve)))
  // Both requests are under way before the user signs out, and their replies come only afterwards.
  const late = Promise.allSettled([useUserStore().RefreshToken(), useUserStore().RefreshMember()])
  await useUserStore().Logout()
  arrive(tokens(2, 'renewed'))
  tell({ code: 0, data: { idcard: '153' } as MemberRecord })
  // Whoever waited gets an error and not the late data, and nothing is written back.
  expect((await late).map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  expect(localStorage).toHaveLength(0)
  expect(useUserStore().userId).toBeUndefined()
})

it('who signs in after another user finds no member record of theirs', async () => {
  await signIn(tokens(2))
  member.mockResolvedValue({ code: 0, data: { idcard: '153' } as MemberRecord })
  await useUserStore().loadMember()
  await signIn(tokens(3))
  // The stored id is 2 and the new one 3, so the whole old session is cleared, `member` included,
  // before the new one is written.
  expect([useUserStore().member, storage.get('member')]).toEqual([undefined, ''])
})

it.each([
  ['refused', () => member.mockResolvedValueOnce({ code: 1, data: null })],
  ['lost', () => member.mockRejectedValueOnce({ errMsg: 'offline' })],
])('a first answer that is %s leaves nobody without their record', async (_, disturb) => {
  await signIn(tokens(2))
  member.mockResolvedValue({ code: 0, data: { idcard: '153' } as MemberRecord })
  // The disturbed answer is used up by the first request. A single `loadMember` must therefore ask
  // a second time to reach the standing one.
  disturb()
  expect(await useUserStore().loadMember()).toEqual({ idcard: '153' })
})

it('who has moved since the last run is asked for anew; without an answer the last record serves', async () => {
  await signIn(tokens(2))
  const living = (deptId: number) => ({ code: 0, data: { deptId } as MemberRecord })
  member.mockResolvedValue(living(71))
  await useUserStore().loadMember()
  setActivePinia(createPinia())
  useUserStore().restore()
  // The first request after the restart never settles; those that follow are told 72.
  member.mockReturnValueOnce(new Promise(() => {})).mockResolvedValue(living(72))
  const home = async () => (await useUserStore().loadMember())?.deptId
  vi.useFakeTimers()
  const first = home()
  // Within 3 s `loadMember` has to give up waiting and fall back on the stored 71. The next call
  // asks again and learns 72.
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect([await first, await home()]).toEqual([71, 72])
})

it('a move that the phone has not heard of is asked for before somebody goes by the old home', async () => {
  const lives = (deptId: number) => member.mockResolvedValue({ code: 0, data: { deptId } as MemberRecord })
  const home = async () => (await useUserStore().loadMember())?.deptId
  await signIn(tokens(2))
  lives(71)
  expect(await home()).toBe(71)
  lives(72)
  // Within one run the remembered record serves, although the server already says 72.
  expect(await home()).toBe(71)
  // The app starts anew in place.
  useUserStore().restore()
  expect(await home()).toBe(72)
  lives(73)
  member.mockRejectedValueOnce({ errMsg: 'offline' })
  await useUserStore()
    .RefreshMember()
    .catch(() => undefined)
  // The disturbed refresh must end the trust in the remembered 72, so that this call asks and gets
  // 73.
  expect(await home()).toBe(73)
})
