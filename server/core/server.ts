import { Hono, type Context } from 'hono'
import { cors } from 'hono/cors'
import { type Account, Accounts } from './accounts'
import { SmsCodes } from './codes'
import { Files, largestFile, tooLarge } from './files'
import { live, sessionOf } from './live'
import { Refusal, refuse } from './refusal'
import { bySpecificity, type Call, type Route, type Routes, routesInto } from './routes'
import { type Fields, Table, type TableOptions } from './table'
import { interference } from './testing'

export type Feature = (server: Server) => void

/** What a feature builds on. Calls under `/api`; each needs a session unless it is added with `open`. */
export interface Server extends Routes<Account> {
  /** Calls that need no session; `user` is there when somebody is signed in. */
  open: Routes<Account | undefined>
  /** The other servers that this one plays: place codes, document preview, static pages, map tiles. */
  place: Routes<Account | undefined>
  preview: Routes<Account | undefined>
  web: Routes<Account | undefined>
  tiles: Routes<Account | undefined>
  /** With options: a resource with its calls (page, list, one, add, change, delete). Without: the table of that name. */
  table<Row extends object = Fields>(name: string, options?: TableOptions<Row>): Table<Row>
  accounts: Accounts
  can(user: Account | undefined, permission: string): boolean
  files: Files
  codes: SmsCodes
  /** Sends a message to every phone on which this user is signed in. */
  push(userId: unknown, message: object): void
}

/** Answers a body without the envelope. */
export const bare = (body: unknown, status = 200) => Response.json(body, { status })

export function buildServer(features: Feature[]) {
  const routes: Route[] = []
  const api = routesInto(routes, 'api') as Routes<Account>
  const signedIn = (spare: boolean): Routes<Account> => {
    const target = routesInto(routes, 'api', spare)
    const guarded: typeof target = { ...target }
    for (const method of ['get', 'post', 'put', 'delete'] as const)
      guarded[method] = (path, answer) =>
        target[method](path, (call) => {
          if (!call.user) throw refuse('请先登录', call.request.headers.has('authorization') ? 424 : 401)
          return answer(call)
        })
    return guarded as Routes<Account>
  }
  const accounts = new Accounts()
  const tables = new Map<string, Table>()

  const server: Server = {
    ...signedIn(false),
    open: api as Routes<Account | undefined>,
    place: routesInto(routes, 'place'),
    preview: routesInto(routes, 'preview'),
    web: routesInto(routes, 'web'),
    tiles: routesInto(routes, 'tiles'),
    accounts,
    can: accounts.can,
    files: new Files(),
    codes: new SmsCodes(),
    push(userId, message) {
      const text = JSON.stringify(message)
      for (const [socket, session] of live.sockets) if (String(session.userId) === String(userId)) socket.send(text)
    },
    table<Row extends object>(name: string, options?: TableOptions<Row>) {
      const table = (tables.get(name) ??
        new Table(name, (user) => accounts.can(user, 'DXROLE_WORK'))) as unknown as Table<Row>
      tables.set(name, table as unknown as Table)
      if (options) {
        table.options = options
        for (const row of options.rows ?? []) table.rows.push(structuredClone(table.withId(row)))
        table.serve(signedIn(true), routesInto(routes, 'api', true))
      }
      return table
    },
  }
  for (const feature of features) feature(server)

  const app = new Hono({ strict: false })
  app.use(cors({ origin: '*', maxAge: 600 }))
  for (const { method, path, answer } of routes.sort(bySpecificity))
    app.on(method, [path], async (context) => {
      const interfered = await interference(method, path)
      if (interfered) return interfered
      const data = await answer(await callFrom(context, accounts))
      return data instanceof Response ? data : bare({ code: 0, msg: 'success', data })
    })
  app.notFound(() => refusalReply(refuse('没有找到程序接口', 404)))
  app.onError((error) => {
    if (error instanceof Refusal) return refusalReply(error)
    console.error(error)
    return refusalReply(refuse('服务器繁忙，请稍后再试', 500))
  })
  return { server, fetch: app.fetch }
}

const refusalReply = (refusal: Refusal) => bare({ code: 1, msg: refusal.message, data: null }, refusal.status)

async function callFrom(context: Context, accounts: Accounts): Promise<Call<Account | undefined>> {
  const request = context.req.raw
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1]
  const session = token ? sessionOf('access', token) : undefined
  const body = await bodyOf(request)
  return {
    params: context.req.param(),
    query: context.req.query(),
    body: () => body,
    user: session && accounts.find(session.userId),
    session,
    origin: new URL(request.url).origin,
    request,
  }
}

async function bodyOf(request: Request): Promise<object> {
  const type = request.headers.get('content-type') ?? ''
  if (request.method === 'GET') return {}
  // Base64 text is a third longer than the file in it.
  if (Number(request.headers.get('content-length')) > largestFile * 1.4 || request.headers.has('transfer-encoding'))
    throw refuse(tooLarge)
  if (/^(multipart\/form-data|application\/x-www-form-urlencoded)/i.test(type))
    return Object.fromEntries(await request.formData())
  const text = await request.text()
  if (!text) return {}
  try {
    const body: unknown = JSON.parse(text, (key, value: unknown) => (key === '__proto__' ? undefined : value))
    return typeof body === 'object' && body !== null ? body : {}
  } catch {
    throw refuse('提交的内容无法识别')
  }
}
