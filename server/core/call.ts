import type { Context } from 'hono'
import type { Account } from './accounts'
import { largestFile, namesOutsideFile, tooLarge } from './files'
import { sessionOf } from './live'
import { readForm, unreadable } from './multipart'
import { refuse } from './refusal'
import type { Call } from './routes'
import type { Server } from './server'

/** The other servers that this one plays have tokens of their own, and who signs out needs none. */
const needsGoodToken = /^\/api\/(?!auth\/token\/logout)/

/** Where people write to each other a link is a text, and a fault tells where it happened. */
const linksAllowed = /^\/api\/(core\/im|admin\/log)/

export async function callFrom(context: Context, { accounts, files }: Server): Promise<Call<Account | undefined>> {
  const request = context.req.raw
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1]
  const session = token ? sessionOf('access', token) : undefined
  const account = session && accounts.find(session.userId)
  const user = account?.lockFlag === '9' ? undefined : account
  const body = await bodyOf(request, files)
  // Taken for a visitor, whoever has a token to renew would miss what is theirs.
  if (token && !user && needsGoodToken.test(context.req.path)) throw refuse('请先登录', 424)
  const { host, origin } = new URL(request.url)
  // The administration decides where codes, releases and articles lead.
  const mayLead = linksAllowed.test(context.req.path) || accounts.can(user, 'DXROLE_ADMIN')
  if (!mayLead && namesOutsideFile(body, host)) throw refuse('附件请重新上传，文字请不要以网址开头')
  const { saveKey, former, changed, seen, ...query } = context.req.query()
  return {
    params: context.req.param(),
    query,
    marks: { saveKey, former, changed, seen },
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

/** Fields that would make of an object what no list can compare or show. */
const special = new Set(['__proto__', 'toString', 'valueOf'])

/** A picture as text, which is a third longer; no other text is held whole at that length. */
const longestPicture = 14 * 1024 * 1024

async function bodyOf(request: Request, files: Server['files']): Promise<object> {
  const type = request.headers.get('content-type') ?? ''
  if (request.method === 'GET') return {}
  const isForm = /^multipart\/form-data/i.test(type)
  const isPicture = new URL(request.url).pathname.endsWith('/uploadByBase64')
  const most = isForm ? largestFile + longestText : isPicture ? longestPicture : longestText
  if (Number(request.headers.get('content-length')) > most || request.headers.has('transfer-encoding')) {
    // A browser reads no answer while it is still sending.
    await request.body?.pipeTo(new WritableStream())
    throw refuse(isForm ? tooLarge : tooLong)
  }
  if (isForm) return readForm(request, longestText, files.receive)
  if (/^application\/x-www-form-urlencoded/i.test(type))
    return Object.fromEntries(await request.formData().catch(unreadable))
  const text = await request.text()
  if (!text) return {}
  const isText = type.startsWith('text/plain')
  try {
    const body: unknown = JSON.parse(text, (key, value: unknown) => (special.has(key) ? undefined : value))
    return typeof body === 'object' && body !== null ? body : isText ? { text } : {}
  } catch {
    return isText ? { text } : unreadable()
  }
}
