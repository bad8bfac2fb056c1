import type { DictItem, DmItem } from '../../src/api/admin/dict'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { type Account, Accounts } from './accounts'
import { callFrom } from './call'
import { SmsCodes } from './codes'
import { Files } from './files'
import { push } from './push'
import { Refusal, refuse } from './refusal'
import { bySpecificity, type Route, type Routes, routesInto } from './routes'
import { type Fields, Table, type TableOptions } from './table'
import { type Disturbance, Disturbances, testing } from './testing'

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
  /** A dictionary: `server.dict('gender', { 1: '男', 2: '女' })`; a tree as a list of items with `id` and `pid`. */
  dict(name: string, entries: Record<string, string> | DictItem[]): void
  /** A code table: `server.codeTable('dmxingbie', { 1: '男' })`; a tree as a list of items with `dmUplv`. */
  codeTable(name: string, entries: Record<string, string> | DmItem[]): void
  accounts: Accounts
  can(user: Account | undefined, permission: string): boolean
  files: Files
  codes: SmsCodes
  /** Sends a message to every phone on which this user is signed in. */
  push(userId: unknown, message: object): void
}

/** Answers a body without the envelope. */
export const bare = (body: unknown, status = 200) => Response.json(body, { status })
const refusalReply = ({ message, status }: Refusal) => bare({ code: 1, msg: message, data: null }, status)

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
  const served = new Set<string>()

  const server: Server = {
    ...signedIn(false),
    open: api as Routes<Account | undefined>,
    place: routesInto(routes, 'place'),
    preview: routesInto(routes, 'preview'),
    web: routesInto(routes, 'web'),
    tiles: routesInto(routes, 'tiles'),
    dict(name, entries) {
      const items = Array.isArray(entries)
        ? entries
        : Object.entries(entries).map(([value, label]) => ({ value, label, description: label }))
      const kind = name.startsWith('static') ? 'statictype' : 'type'
      server.open.get(`admin/dict/${kind}/${name}`, () => items)
    },
    codeTable(name, entries) {
      const items = Array.isArray(entries)
        ? entries
        : Object.entries(entries).map(([dmCode, dmName]) => ({ dmCode, dmName, dmUplv: '0' }))
      server.open.get(`core/${name}/list`, () => items)
    },
    accounts,
    can: accounts.can,
    files: new Files(),
    codes: new SmsCodes(),
    push,
    table<Row extends object>(name: string, options?: TableOptions<Row>) {
      const table = (tables.get(name) ??
        new Table(name, (user) => accounts.can(user, 'DXROLE_WORK'))) as unknown as Table<Row>
      tables.set(name, table as unknown as Table)
      if (options && served.has(name)) console.error(`Two features define the table ${name}; the first one holds.`)
      else if (options) {
        served.add(name)
        table.options = options
        for (const row of options.rows ?? []) table.rows.push(structuredClone(table.withId(row)))
        table.serve(signedIn(true), routesInto(routes, 'api', true))
      }
      return table
    },
  }
  for (const feature of features) feature(server)
  const disturbances = new Disturbances()
  if (testing) server.open.post('test/disturb', ({ body }) => disturbances.add(body<Disturbance>()))

  const app = new Hono({ strict: false })
  app.use(cors({ origin: '*', maxAge: 600 }), compress())
  if (testing)
    app.use('/api/*', async ({ req }, next) => {
      await disturbances.meet(req.raw)
      await next()
    })
  for (const { method, path, answer } of routes.sort(bySpecificity))
    app.on(method, [path], async (context) => {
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
