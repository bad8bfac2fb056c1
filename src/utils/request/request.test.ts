/*
 * Drives calls through the real `request`, `bare` and `once`, the real user store and the real
 * feedback state, with only the network exchange and the page stack replaced. A test tells
 * `server` what to answer, makes calls, then reads what the user would see from `shown` and who is
 * signed in from the store. Feedback and the counter of open sign-in questions outlive a single
 * test, so the first `beforeEach` has to clear them before it signs in user 2. Only `setTimeout`
 * is faked: toasts and the end of a session wait until a test moves the clock.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/api/auth'
import { serverUrl } from '@/config'
import type { Exchange } from '@/platform/exchange'
import { dismissQuestion, shown } from '@/platform/feedback'
import { type OpenPage, topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { keepSession } from '@/store/keptSession'
import { useUserStore } from '@/store/user'
import { bare, once, request, type RequestOptions } from './index'

type Reply = { status?: number; data?: unknown }
type Call = Exchange & { headers: Record<string, unknown>; params?: Record<string, string> }
/**
 * Hoisted because `vi.mock` factories run before the imports, when an ordinary constant would not
 * exist yet.
 */
const server = vi.hoisted(() => vi.fn<(call: Call) => Reply | Promise<Reply>>())
vi.mock('@/platform/exchange', () => ({
  // Fills in whatever the answer leaves out, so `{}` means status 200 with code 0. The own
  // server's prefix is cut off: tests compare `core/x`, while foreign addresses stay whole.
  exchange: async (call: Call) => ({
    status: 200,
    data: { code: 0 },
    ...(await server({ ...call, url: call.url.replace(`${serverUrl}/`, '') })),
  }),
}))

vi.mock('@/platform/pages', () => ({
  pages: { stack: [] },
  isEntered: vi.fn(),
  topPage: vi.fn(),
  keepTyped: vi.fn(),
  navigateTo: vi.fn(),
  reLaunch: vi.fn(),
}))

const tokens = (id: number, access_token: string) => ({
  access_token,
  refresh_token: 'refresh',
  user_info: { id } as UserInfo,
})
/**
 * Turns a rejection into a value to compare. A call that succeeds gives undefined, which no
 * expected failure matches.
 */
const failure = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    (error: unknown) => error,
  )
/** The same where a session ends, which takes a moment. */
async function refusal(call: Promise<unknown>) {
  // Ending a session waits on the faked `setTimeout`, so awaiting the call alone would hang. The
  // clock moves in steps of 500 ms until the call settles, whether it fails or succeeds.
  let isOpen = true
  const refused = failure(call).finally(() => (isOpen = false))
  while (isOpen) await vi.advanceTimersByTimeAsync(500)
  return refused
}
const dialog = () => {
  const question = shown.questions[0]
  return question?.kind === 'modal' ? question.modal.content : undefined
}

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  vi.spyOn(console, 'error').mockReturnValue()
  // An open question holds `tellRefused` before it lowers `sessionModals`. Dismissing all of them
  // and flushing lets it finish; otherwise the next test would never be asked.
  while (dismissQuestion());
  await flushPromises()
  shown.toast = undefined
  setActivePinia(createPinia())
  useUserStore().writeSession(tokens(2, 'token'))
  server.mockReset().mockReturnValue({})
  // A function returned from `beforeEach` runs after the test.
  return () => vi.useRealTimers()
})

describe('a reply', () => {
  const tell = { isPrompt: true }
  // With `isToken` false a 401 says nothing of the session: `readReply` throws the server's own
  // body, and nobody is signed out.
  const asApp = { header: { isToken: false } }
  const bound = '未绑定登录账号，请使用密码登录后绑定'
  // `fails` is part of the expected rejection; without it the call must resolve to `data`
  // unchanged, even where its code is 1. `toast` and `asks` are the texts shown, and undefined
  // demands that there is none.
  it.each<{
    status: number
    data?: unknown
    url?: string
    options?: RequestOptions
    fails?: object
    toast?: string
    asks?: string
    signedOut?: boolean
  }>([
    { status: 200, data: { code: 1, msg: '不行', data: null } },
    { status: 200, data: [1] },
    { status: 200, data: '<p>协议</p>', url: 'http://web/agreement.html' },
    { status: 200, data: 'text', fails: { statusCode: 200 }, toast: '网络请求出错：数据工厂验证不通过' },
    { status: 204, fails: { statusCode: 204 }, toast: '网络请求出错：http状态码错误:204' },
    { status: 502, fails: { statusCode: 502 }, toast: '网络请求出错：http状态码错误:502' },
    { status: 404, fails: { statusCode: 0 }, options: tell, toast: '没有找到程序接口' },
    { status: 400, fails: { statusCode: 0 }, options: tell, data: { msg: '已被占用' }, toast: '已被占用' },
    { status: 500, fails: { statusCode: 0 }, options: tell, data: { message: '坏了', msg: '?' }, toast: '坏了' },
    { status: 503, fails: { statusCode: 0 }, options: tell, data: { msg: '维护中' }, toast: '维护中' },
    { status: 500, fails: { errMsg: '坏了' }, options: { isPrompt: false }, data: { msg: '坏了' } },
    { status: 500, fails: { errMsg: '服务器繁忙，请稍后再试' }, options: { isPrompt: false } },
    { status: 401, fails: { statusCode: 0 }, asks: '此时此刻需要您登录喔~', signedOut: true },
    { status: 424, fails: { statusCode: 0 }, asks: '登录状态已过期，请点击重新登录', signedOut: true },
    { status: 426, fails: { statusCode: 0 }, data: { msg: '已在别处登录' }, asks: '已在别处登录', signedOut: true },
    { status: 426, fails: { statusCode: 0 }, data: '', asks: '登录状态已过期，请重新登录', signedOut: true },
    { status: 401, fails: { msg: bound }, data: { msg: bound }, url: 'auth/mobile/token/wx', options: asApp },
    { status: 401, fails: { statusCode: 401 }, url: 'http://other/', toast: '网络请求出错：http状态码错误:401' },
  ])(
    '$status $data of $url',
    async ({ status, data, url = 'core/x', options, fails, toast, asks, signedOut = false }) => {
      // The status of the row also answers an attempt to renew the token, so 401 and 424 end the
      // session there. Logging out succeeds.
      server.mockImplementation((call) => (call.url === 'auth/token/logout' ? {} : { status, data: data ?? {} }))
      const call = bare.get(url, undefined, options)
      if (fails) expect(await (asks ? refusal : failure)(call)).toMatchObject(fails)
      else expect(await call).toEqual(data)
      // `showLater` waits for a timer without delay, so that the caller can set `told` first.
      // Nothing may show before the clock moves.
      expect(shown.toast).toBeUndefined()
      vi.advanceTimersByTime(10)
      expect(shown.toast?.text).toBe(toast)
      expect(dialog()).toBe(asks)
      expect(useUserStore().userId).toBe(signedOut ? undefined : 2)
    },
  )
})

// With a token the calls first try to renew it; with an empty one `withFreshToken` skips that and
// `readReply` asks directly. Both ways must end in a single question.
it.each(['token', ''])('asks once for many calls refused together, and again later (token "%s")', async (token) => {
  useUserStore().accessToken = token
  server.mockReturnValue({ status: 401 })
  await Promise.all([1, 2, 3].map(() => refusal(request.get('core/x'))))
  expect(shown.questions).toHaveLength(1)
  dismissQuestion()
  await flushPromises()
  expect(shown.questions).toHaveLength(0)
  // No token is left to renew by now, so the call settles without the clock being moved.
  await failure(request.get('core/x'))
  expect(shown.questions).toHaveLength(1)
})

describe('a call whose token has run out', () => {
  const fresh = tokens(2, 'fresh 2')
  // Counts how often the server was asked for a token, apart from the calls that needed one.
  const renewals = () => server.mock.calls.filter(([{ url }]) => url?.startsWith('auth/oauth/token')).length
  /** Knows the fresh token alone. `renew` answers who asks for one. */
  const serve = (renew: () => Reply | Promise<Reply>) =>
    server.mockImplementation(({ url, headers }) => {
      if (url?.startsWith('auth/oauth/token')) return renew()
      return headers.Authorization === 'Bearer fresh 2' ? {} : { status: 424 }
    })

  it('is made again with a fresh one, which is fetched once for all', async () => {
    serve(async () => ({ data: fresh }))
    // All three start with the old token. A call refused during the renewal joins it; one refused
    // afterwards sees that `session.token` differs from its own and just tries again.
    const calls = [request.get('core/x'), request.post('core/y'), useUserStore().RefreshToken()]
    expect(await Promise.all(calls)).toMatchObject([{ code: 0 }, { code: 0 }, fresh])
    expect(renewals()).toBe(1)
  })

  it.each([
    { status: 503, toast: '网络请求出错：连接不上服务器，请检查网络' },
    { status: 424, asks: '登录状态已过期，请点击重新登录' },
  ])('ends the session only when the server refuses a fresh one ($status)', async ({ status, toast, asks }) => {
    // Ordinary calls get 424, only the renewal gets `status`. After 503 the session id is
    // unchanged, so `renewed` throws a network failure; after 424 the session is gone and the user
    // is asked to sign in.
    serve(() => ({ status }))
    await (asks ? refusal : failure)(request.get('core/x'))
    vi.advanceTimersByTime(10)
    expect([shown.toast?.text, dialog()]).toEqual([toast, asks])
    expect(useUserStore().userId).toBe(asks ? undefined : 2)
  })

  it.each([
    { name: 'takes the one that another window has fetched', before: fresh, kept: 2, made: 0 },
    { name: 'fetches one where that has run out, too', before: tokens(2, 'old'), renewal: fresh, kept: 2, made: 1 },
    { name: 'waits for a window that was quicker', meanwhile: fresh, kept: 2, made: 1 },
    { name: 'leaves the session of who signed in elsewhere', before: tokens(3, 'other'), kept: 3, made: 0, asks: true },
  ])('$name', async ({ before, renewal, meanwhile, kept, made, asks = false }) => {
    // Keeping a session while the renewal is being answered plays another window that finished
    // first: the server's refusal then no longer counts.
    serve(() => {
      if (meanwhile) keepSession(meanwhile)
      return renewal ? { data: renewal } : { status: 424 }
    })
    // Changes what is stored, not what this window's store holds. With 'old' both rounds of
    // `withFreshToken` are needed: 'token' is refused, 'old' is taken over and refused too, then
    // one renewal brings 'fresh 2'.
    if (before) keepSession(before)
    await refusal(request.get('core/x'))
    // `kept` is the user in storage. In the last row this window loses user 2, while user 3 stays
    // stored.
    expect([renewals(), !!dialog(), useUserStore().userId, storage.get('userId')]).toEqual([
      made,
      asks,
      asks ? undefined : 2,
      String(kept),
    ])
  })

  it('ends no session that the server has just renewed', async () => {
    // The renewal succeeds but the fresh token is refused as well. Once the two rounds are used
    // up, `readReply` asks for a sign-in without ending the session.
    server.mockImplementation(({ url }) => (url?.startsWith('auth/oauth') ? { data: fresh } : { status: 401 }))
    await failure(request.get('core/x'))
    expect([useUserStore().userId, !!dialog()]).toEqual([2, true])
  })

  it('is not made again in the name of the next user, whose session it does not end', async () => {
    let refuse!: (reply: Reply) => void
    server.mockReturnValue(new Promise((resolve) => (refuse = resolve)))
    // `send` runs up to the exchange without a pause, so the call belongs to user 2 although user
    // 3 signs in on the next line. The changed session id then prevents both a renewal and a
    // repeat.
    const call = failure(request.post('core/x'))
    useUserStore().writeSession(tokens(3, 'other'))
    refuse({ status: 424 })
    expect(await call).toMatchObject({ statusCode: 0 })
    expect(server).toHaveBeenCalledOnce()
    expect([useUserStore().userId, dialog()]).toEqual([3, undefined])
  })
})

// The session's token replaces an `Authorization` of the caller, unless `isToken` is false. A full
// address of the own server counts like a relative one.
it.each<{ url: string; header?: RequestOptions['header']; sent?: string }>([
  { url: 'core/x', header: { Authorization: 'mine' }, sent: 'Bearer token' },
  { url: `${serverUrl}/core/x`, sent: 'Bearer token' },
  { url: 'core/x', header: { isToken: false, Authorization: 'Basic app' }, sent: 'Basic app' },
])('sends $sent to $url', async ({ url, header, sent }) => {
  await request.get(url, undefined, { header })
  const { headers } = server.mock.lastCall![0]
  expect(headers.Authorization).toBe(sent)
  expect(headers).toMatchObject({ VERSION: 'dornax-cloud', TENANT_ID: '1', terminal: 'people', platformSub: 'qesk' })
  expect(headers).not.toHaveProperty('isToken')
})

it.each(['https://elsewhere/x', '//elsewhere/x'])('tells %s nothing of the app or its user', async (url) => {
  await request.get(url, undefined, { header: { isToken: false, Accept: 'text/plain' } })
  // The round trip through JSON drops headers whose value is undefined.
  expect(JSON.parse(JSON.stringify(server.mock.lastCall![0].headers))).toEqual({ Accept: 'text/plain' })
})

it('shows one mask until the last of the overlapping calls has ended, however it ends', async () => {
  // Collects the resolvers in the order of the calls, so a test can answer them one by one.
  const answers: ((reply: Reply) => void)[] = []
  server.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const calls = [1, 2].map(() => failure(request.get('core/x', undefined, { load: true })))
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  expect(shown.loading?.text).toBe('数据传输中')
  answers[0]!({})
  await calls[0]
  expect(shown.loading).toBeDefined()
  answers[1]!({ status: 502 })
  await calls[1]
  expect(shown.loading).toBeUndefined()
})

it('spares whoever has left a page the wait for its answers, and the news that they failed', async () => {
  const answers: ((reply: Reply) => void)[] = []
  server.mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  const calls = ['first', 'second'].map((path) => {
    // Each call remembers the page object it was made on, and the mask is compared by that object.
    // After the loop 'second' is on top.
    vi.mocked(topPage).mockReturnValue({ path } as OpenPage)
    return failure(request.get('core/x', undefined, { load: true }))
  })
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  // The first call is still open, but its page has been left, so the mask goes.
  answers[1]!({})
  await calls[1]
  expect(shown.loading).toBeUndefined()
  // `send` marks the failure as told because another page is on top, before the timer of the toast
  // fires.
  answers[0]!({ status: 502 })
  await calls[0]
  vi.advanceTimersByTime(10)
  expect(shown.toast).toBeUndefined()
})

it('logs a failure without what it was about', async () => {
  server.mockReturnValue({ status: 502 })
  await failure(request.get('citydata/dxbasepeople/getByIdCard/153002199001010016?name=林'))
  // `withoutData` cuts the query and blanks each path segment that has a digit or a percent sign.
  expect(vi.mocked(console.error).mock.lastCall?.join(' ')).not.toMatch(/15300|林/)
})

describe('a call that changes something', () => {
  // Stands for a call that got no answer: nobody knows whether the server has stored it.
  const lost = () => Promise.reject({ statusCode: 0 })
  // `splice` empties the record, so each use returns only the keys sent since the last one.
  const keys = () => server.mock.calls.splice(0).map(([{ params }]) => params?.saveKey)
  // `void` matters: the mock returned here is a function, and would otherwise be run as a
  // clean-up.
  beforeEach(() => void vi.mocked(topPage).mockReturnValue({ path: 'form', keys: {} } as OpenPage))

  it.each([
    { answer: lost, isSame: true },
    { answer: () => ({ status: 502 }), isSame: true },
    { answer: () => ({ data: { code: 1 } }), isSame: false },
    { answer: () => ({}), isSame: false },
  ])('keeps its key until it is answered: $answer', async ({ answer, isSame }) => {
    server.mockImplementationOnce(answer)
    // Only the first 'x' gets the answer of the row. The second 'x' reuses its key if that was
    // lost or a 502, whereas a refusal with code 1 is an answer and uses the key up.
    for (const text of ['x', 'y', 'x']) await failure(request.post('core/x', { text }))
    const [first, other, again] = keys()
    expect([first === again, first === other, !!first]).toEqual([isSame, false, true])
  })

  it('is repeated with the whole form, and only there', async () => {
    const form = () =>
      once(async () => {
        await request.post('core/x')
        await request.post('core/x')
        return request.delete('core/y')
      })
    // Both posts are answered and only the delete is lost, yet the repeat must send all three keys
    // again, in the same order.
    server.mockReturnValueOnce({}).mockReturnValueOnce({}).mockImplementationOnce(lost)
    await failure(form())
    const first = keys()
    await form()
    // The two posts are identical but have keys of their own, hence three different ones.
    expect([new Set(first).size, keys()]).toEqual([3, first])
    await form()
    expect(keys()).not.toContain(first[0])
  })

  it('names the tries without an answer, one of which may have stored what is changed now', async () => {
    const form = (text: string) => once(() => request.post('core/x', { text }), { single: true })
    server.mockImplementationOnce(lost)
    await failure(form('x'))
    for (const text of ['y', 'x']) await form(text)
    const [first, second, again] = server.mock.calls.splice(0).map(([{ params }]) => params)
    // 'y' names the key of the lost 'x'. Once 'y' is answered nothing is open, so the last 'x'
    // names none.
    expect([first!.former, second!.former, again!.former]).toEqual([undefined, first!.saveKey, undefined])
  })

  it('tells what of a record has changed since it was opened, also what was changed back after a lost reply', async () => {
    const before = { person: { id: 5, tel: '1', home: 'x', updateTime: '2027-01-02' } }
    server.mockImplementationOnce(lost)
    // The lost first try may have stored '2'. The second sends '1' as at the start, but `tel` must
    // still be listed, or the server could keep the '2'.
    for (const tel of ['2', '1']) {
      const basicInfo = JSON.stringify({ ...before.person, tel, home: null, photo: '' })
      await failure(once(() => request.post('core/x', { basicInfo }), { before }))
      const { changed, seen } = server.mock.lastCall![0].params!
      expect([changed, seen]).toEqual(['basicInfo,tel,home', '"2027-01-02"'])
    }
    const template = { id: '', name: 'x' }
    // A record sent just as it was opened gets no `changed` at all.
    await once(() => request.post('core/x', template), { before: template })
    expect(server.mock.lastCall![0].params).not.toHaveProperty('changed')
  })

  it.each([{ isToken: false }, undefined])('has no key where it only asks or signs in (%j)', async (header) => {
    // With a header it is a post without the session's token, without one a plain GET.
    await request[header ? 'post' : 'get']('core/x', undefined, { header })
    expect(keys()).toEqual([undefined])
  })
})
