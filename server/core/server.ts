import type { DictItem, DmItem } from '../../src/api/admin/dict'
import { type Account, Accounts } from './accounts'
import { answering } from './answering'
import { SmsCodes } from './codes'
import { Files } from './files'
import { push } from './push'
import { type Route, type Routes, routesInto, signedInOnly } from './routes'
import { type Fields, Table, type TableOptions } from './table'

export { bare } from './answering'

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

/** By their numbers: an object lists "10" before "01". */
const inOrder = (entries: Record<string, string>) =>
  Object.entries(entries).toSorted(([one], [other]) => Number(one) - Number(other) || 0)

export function buildServer(features: Feature[]) {
  const routes: Route[] = []
  const open = routesInto(routes, 'api')
  const accounts = new Accounts()
  const tables = new Map<string, Table>()
  const served = new Set<string>()

  const server: Server = {
    ...signedInOnly(open),
    open,
    place: routesInto(routes, 'place'),
    preview: routesInto(routes, 'preview'),
    web: routesInto(routes, 'web'),
    tiles: routesInto(routes, 'tiles'),
    dict(name, entries) {
      const items = Array.isArray(entries)
        ? entries
        : inOrder(entries).map(([value, label]) => ({ value, label, description: label }))
      const kind = name.startsWith('static') ? 'statictype' : 'type'
      open.get(`admin/dict/${kind}/${name}`, () => items)
    },
    codeTable(name, entries) {
      const items = Array.isArray(entries)
        ? entries
        : inOrder(entries).map(([dmCode, dmName]) => ({ dmCode, dmName, dmUplv: '0' }))
      open.get(`core/${name}/list`, () => items)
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
        const spare = routesInto(routes, 'api', true)
        table.serve(signedInOnly(spare), spare)
      }
      return table
    },
  }
  for (const feature of features) feature(server)

  return { server, fetch: answering(routes, accounts) }
}
