import type { Context } from 'hono'
import type { Account, Accounts } from './accounts'
import { largestFile, namesOutsideFile, tooLarge } from './files'
import { sessionOf } from './live'
import { refuse } from './refusal'
import type { Call } from './routes'

/** The other servers that this one plays have tokens of their own, and who signs out needs none. */
const needsGoodToken = /^\/api\/(?!auth\/token\/logout)/

/** Where people write to each other a link is a text, and a fault tells where it happened. */
const linksAllowed = /^\/api\/(core\/im|admin\/log)/

export async function callFrom(context: Context, accounts: Accounts): Promise<Call<Account | undefined>> {
  const request = context.req.raw
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1]
  const session = token ? sessionOf('access', token) : undefined
  const account = session && accounts.find(session.userId)
  const user = account?.lockFlag === '9' ? undefined : account
  const body = await bodyOf(request)
  // Taken for a visitor, whoever has a token to renew would miss what is theirs.
  if (token && !user && needsGoodToken.test(context.req.path)) throw refuse('请先登录', 424)
  const { host, origin } = new URL(request.url)
  // The administration decides where codes, releases and articles lead.
  const mayLead = linksAllowed.test(context.req.path) || accounts.can(user, 'DXROLE_ADMIN')
  if (!mayLead && namesOutsideFile(body, host)) throw refuse('附件请重新上传，文字请不要以网址开头')
  const { saveKey, changed, seen, ...query } = context.req.query()
  return {
    params: context.req.param(),
    query,
    marks: { saveKey, changed, seen },
    body: () => body,
    user,
    session,
    origin,
    request,
  }
}

/** Of what is written, files aside. Whoever reads a list gets the texts of all. */
const longestText = 1024 * 1024
const tooLong = '提交的内容太长，请缩短后重试'

function unreadable(): never {
  throw refuse('提交的内容无法识别')
}

async function bodyOf(request: Request): Promise<object> {
  const type = request.headers.get('content-type') ?? ''
  if (request.method === 'GET') return {}
  const isForm = /^multipart\/form-data/i.test(type)
  // Base64 text is a third longer than the file in it.
  const most = isForm || request.url.includes('/uploadByBase64') ? largestFile * 1.4 : longestText
  if (Number(request.headers.get('content-length')) > most || request.headers.has('transfer-encoding')) {
    // A browser reads no answer while it is still sending.
    await request.body?.pipeTo(new WritableStream())
    throw refuse(most === longestText ? tooLong : tooLarge)
  }
  if (isForm || /^application\/x-www-form-urlencoded/i.test(type)) {
    const form = Object.fromEntries(await request.formData().catch(unreadable))
    const texts = Object.values(form).filter((value) => typeof value === 'string')
    if (texts.join('').length > longestText) throw refuse(tooLong)
    return form
  }
  const text = await request.text()
  if (!text) return {}
  const isText = type.startsWith('text/plain')
  try {
    const body: unknown = JSON.parse(text, (key, value: unknown) => (key === '__proto__' ? undefined : value))
    return typeof body === 'object' && body !== null ? body : isText ? { text } : {}
  } catch {
    return isText ? { text } : unreadable()
  }
}
