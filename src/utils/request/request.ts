import { get, serverUrl, tenantId } from '@/config'
import { exchange, type Reply } from '@/platform/exchange'
import { hideLoading, showLoading, showModal, showNext, shown } from '@/platform/feedback'
import { isEntered, navigateTo, pages, reLaunch, topPage } from '@/platform/pages'
import { replyFrom } from './alike'
import { keyed } from './once'
import { isTokenRefused, session, withFreshToken } from './session'
import type { ApiResponse, RequestFailure, RequestOptions } from './types'

const baseUrl = `${serverUrl}/`

interface Call extends RequestOptions {
  method: 'get' | 'post' | 'put' | 'delete'
  url: string
  data?: unknown
}

type Answer = Reply<Partial<ApiResponse & { message: string }> | undefined>

const waiting = '数据传输中'
/** Calls under its mask, by the page that waits: nobody waits for what was asked on a page they have left. */
const awaited = new Map<Call, unknown>()
let sessionModals = 0

const addressOf = (url: string) => (/^([a-z][a-z\d+.-]*:)?\/\//i.test(url) ? url : baseUrl + url)
const isOwnServer = (url: string) => addressOf(url).startsWith(baseUrl)

function headersOf({ url, header }: Call) {
  const { isToken, ...headers } = header ?? {}
  // Other services refuse a browser's call that carries headers unknown to them.
  if (!isOwnServer(url)) return headers
  const { token } = session
  const { platform, terminal, platformSub } = get('platformSystem')
  return {
    ...headers,
    ...(token && isToken !== false && { Authorization: `Bearer ${token}` }),
    VERSION: get('route') || 'dornax-cloud',
    ...(tenantId && { TENANT_ID: String(tenantId) }),
    platform,
    terminal,
    platformSub,
  }
}

/** Many calls refused at once ask once, and nobody is asked who is about to sign in. */
export async function tellRefused(status: number, body?: Partial<ApiResponse> | null) {
  const login = get('loginUrl')
  if (sessionModals > 0 || (status !== 426 && topPage()?.path === login.slice(1))) return
  sessionModals++
  const title = '温馨提示'
  if (status === 426) {
    await showModal({ title, content: body?.msg || '登录状态已过期，请重新登录', showCancel: false })
    // Whoever was writing goes on with it after signing in again.
    await (pages.stack.some(isEntered) ? navigateTo : reLaunch)(login)
  } else {
    const content = status === 401 ? '此时此刻需要您登录喔~' : '登录状态已过期，请点击重新登录'
    const { confirm } = await showModal({ title, content, confirmText: '去登录', cancelText: '再逛会' })
    if (confirm) await navigateTo(login)
  }
  sessionModals--
}

/** Shown after the caller has had its turn, unless that has told of it. */
function showLater(failure: RequestFailure, text: string, duration = 2500) {
  setTimeout(() => failure.told || showNext({ text, duration }))
  return failure
}

/** `madeIn`: the session in which the call was made. */
function readReply(call: Call, reply: Answer, madeIn: unknown): unknown {
  const { status, data } = reply
  const result = { statusCode: status, data }
  if (status === 200) {
    if (call.url.endsWith('.html')) return data
    if (typeof data === 'object' && data !== null)
      return isOwnServer(call.url) ? replyFrom(data, call.lists, call.data) : data
    throw { statusCode: 200, errMsg: '数据工厂验证不通过' } satisfies RequestFailure
  }
  if ([401, 424, 426].includes(status) && isOwnServer(call.url)) {
    // Without the session's token, as when somebody signs in, it says nothing of the session; the caller tells why.
    if (call.header?.isToken === false) {
      const failure: RequestFailure = { statusCode: 0, errMsg: data?.msg, result }
      if (status !== 426 || !data?.msg) throw { ...data, result }
      throw call.isPrompt ? showLater(failure, data.msg) : failure
    }
    // Nor does what comes late from a session that was left meanwhile say anything of the present one.
    if (madeIn === session.id) {
      if (status === 426) session.end()
      void tellRefused(status, data)
    }
    throw { statusCode: 0, errMsg: '你还没有登录或登录信息已过期', result } satisfies RequestFailure
  }
  if (status === 404) {
    const failure: RequestFailure = { statusCode: 0, errMsg: data?.msg || '没有找到程序接口', result }
    throw call.isPrompt ? showLater(failure, failure.errMsg!) : failure
  }
  // Servers refuse with whatever status they like: what they say tells more than its number.
  if (status === 500 || status === 503 || (data?.msg && isOwnServer(call.url))) {
    const errMsg: string = (data?.message ?? data?.msg) || '服务器繁忙，请稍后再试'
    const failure: RequestFailure = { statusCode: 0, errMsg, result }
    throw call.isPrompt ? showLater(failure, errMsg) : failure
  }
  throw { statusCode: status, errMsg: `http状态码错误:${status}` } satisfies RequestFailure
}

/** An address without its query and without ids, names and numbers. */
const withoutData = (url: string) => url.split('?')[0]!.replaceAll(/[^/]*[\d%][^/]*/g, '…')

/** Tells of every failure that has not been shown yet. Nothing personal is logged. */
function report(call: Call, failure: RequestFailure & { msg?: string }) {
  if (failure.statusCode === 0) return
  console.error('call failed:', call.method, withoutData(call.url), failure.statusCode ?? '', failure.errMsg ?? '')
  if (!failure.errMsg || call.silent) return
  showLater(failure, `网络请求出错：${failure.errMsg}`, 3500)
}

async function send(call: Call): Promise<unknown> {
  const { id } = session
  const page = topPage()
  const inQuery = call.method === 'get' || call.method === 'delete'
  const save = isOwnServer(call.url) ? keyed(call) : undefined
  const make = () =>
    exchange<Answer['data']>({
      method: call.method,
      url: addressOf(call.url),
      params: inQuery ? Object.assign({}, call.data, save?.marks) : save?.marks,
      data: inQuery ? undefined : call.data,
      headers: headersOf(call),
      timeout: call.timeout ?? 60_000,
    })
  const isRefused = ({ status }: Answer) =>
    isTokenRefused(status) && isOwnServer(call.url) && call.header?.isToken !== false
  if (call.load) {
    awaited.set(call, page)
    // A form that is being sent waits under a mask of its own.
    if (!shown.loading?.mask) showLoading(waiting)
  }
  try {
    const answer = readReply(call, await withFreshToken(make, isRefused), id)
    save?.answered()
    return answer
  } catch (error) {
    const failure = error as RequestFailure
    report(call, failure)
    // Whoever has gone to another page misses nothing of what this one wanted to show. What was sent its sender tells.
    if (topPage() !== page) failure.told = true
    throw failure
  } finally {
    const isOurs = awaited.delete(call) && shown.loading?.text === waiting
    if (isOurs && ![...awaited.values()].includes(topPage())) hideLoading()
  }
}

const method =
  (name: Call['method']) =>
  <Reply>(url: string, data?: unknown, options?: RequestOptions) =>
    send({ isPrompt: true, load: false, ...options, method: name, url, data }) as Promise<Reply>

/** For replies that are no envelope: tokens, pages, other services. */
export const bare = { get: method('get'), post: method('post'), put: method('put'), delete: method('delete') }

/** A list is asked for with `list` or `search`, which always answer one. */
type Sent<Data> = Data extends readonly unknown[] ? Data | null : Data
type Enveloped = <Data = unknown>(
  url: string,
  data?: unknown,
  options?: RequestOptions,
) => Promise<ApiResponse<Sent<Data>>>

const listed =
  (name: 'get' | 'post') =>
  async <Row>(url: string, data?: unknown, options?: RequestOptions): Promise<ApiResponse<Row[]>> => {
    const reply = await bare[name]<ApiResponse<Row[] | null>>(url, data, options)
    return { ...reply, data: Array.isArray(reply.data) ? reply.data : [] }
  }

/** Every call to the server. The caller tests `succeeded(reply)` and shows `msg`; failures have been shown. */
export const request = {
  ...(bare as Record<Call['method'], Enveloped>),
  /** A GET of a list: one without entries may come as null. */
  list: listed('get'),
  /** The same of a POST. */
  search: listed('post'),
}
