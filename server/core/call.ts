import type { Context } from 'hono'
import type { Account, Accounts } from './accounts'
import { largestFile, tooLarge } from './files'
import { sessionOf } from './live'
import { refuse } from './refusal'
import type { Call } from './routes'

/** The other servers that this one plays have tokens of their own, and who signs out needs none. */
const needsGoodToken = /^\/api\/(?!auth\/token\/logout)/

export async function callFrom(context: Context, accounts: Accounts): Promise<Call<Account | undefined>> {
  const request = context.req.raw
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1]
  const session = token ? sessionOf('access', token) : undefined
  const user = session && accounts.find(session.userId)
  const body = await bodyOf(request)
  // Taken for a visitor, whoever has a token to renew would miss what is theirs.
  if (token && !user && needsGoodToken.test(context.req.path)) throw refuse('请先登录', 424)
  const { saveKey, changed, seen, ...query } = context.req.query()
  return {
    params: context.req.param(),
    query,
    marks: { saveKey, changed, seen },
    body: () => body,
    user,
    session,
    origin: new URL(request.url).origin,
    request,
  }
}

async function bodyOf(request: Request): Promise<object> {
  const type = request.headers.get('content-type') ?? ''
  if (request.method === 'GET') return {}
  // Base64 text is a third longer than the file in it.
  if (Number(request.headers.get('content-length')) > largestFile * 1.4 || request.headers.has('transfer-encoding')) {
    // A browser reads no answer while it is still sending.
    await request.body?.pipeTo(new WritableStream())
    throw refuse(tooLarge)
  }
  if (/^(multipart\/form-data|application\/x-www-form-urlencoded)/i.test(type))
    return Object.fromEntries(await request.formData())
  const text = await request.text()
  if (!text) return {}
  const isText = type.startsWith('text/plain')
  try {
    const body: unknown = JSON.parse(text, (key, value: unknown) => (key === '__proto__' ? undefined : value))
    return typeof body === 'object' && body !== null ? body : isText ? { text } : {}
  } catch {
    if (isText) return { text }
    throw refuse('提交的内容无法识别')
  }
}
