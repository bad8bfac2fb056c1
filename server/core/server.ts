import type { DictItem, DmItem } from '../../src/api/admin/dict'
import { people, roles } from '../city/people'
import { type Account, Accounts, type Role } from './accounts'
import { answering } from './answering'
import { SmsCodes } from './codes'
import { Contents } from './contents'
import type { Disk } from './disk'
import { Files } from './files'
import { renewOwnNumbers } from './holders'
import { live } from './live'
import { type MenuEntry, type MenuOptions, Menus, type Tile, type Where } from './menus'
import { onceIn } from './once'
import { push } from './push'
import { type Route, type Routes, routesInto, signedInOnly } from './routes'
import { Store } from './store'
import { type Fields, Table, type TableOptions } from './table'

export { bare, redirect } from './answering'

export type Feature = (server: Server) => void

/**
 * What a feature builds on. Calls under `/api`; each needs a session unless it is added with `open`.
 *
 * What a feature knows lies in tables, as plain JSON values, and nothing in variables of its own. It changes records and
 * lists as it likes (`row.state = 1`, `table.rows.push(…)`) and saves nothing: when a call is answered, all that it has
 * changed is stored; when it is refused, nothing. Records laid while the server starts are samples: once a table was
 * stored, its own records take their place. A copy of a record is `{ ...row }`: `structuredClone` can't read one.
 */
export interface Server extends Routes<Account> {
  /** Calls that need no session; `user` is there when somebody is signed in. */
  open: Routes<Account | undefined>
  /** Calls for those at work only. */
  staff: Routes<Account>
  /** Of them, only for those who work for the city: what it records of its people is not for lawyers, say. */
  city: Routes<Account>
  /** The other servers that this one plays: place codes, document preview, static pages, map tiles. */
  place: Routes<Account | undefined>
  preview: Routes<Account | undefined>
  web: Routes<Account | undefined>
  tiles: Routes<Account | undefined>
  /** With options: a resource with its calls (page, list, one, add, change, delete). Without: the table of that name. */
  table<Row extends object = Fields>(name: string, options?: TableOptions<Row>): Table<Row>
  /** A dictionary: `server.dict('gender', { 1: '男', 2: '女' })`; a tree as a list of items with `id` and `pid`. */
  dict(name: string, entries: Record<string, string> | DictItem[]): void
  /** The dictionary `router_code`, to which features add pages and switches that the app finds by their labels. */
  routerCodes: DictItem[]
  /** A code table: `server.codeTable('dmxingbie', { 1: '男' })`; a tree as a list of items with `dmUplv`. */
  codeTable(name: string, entries: Record<string, string> | DmItem[]): void
  /** Entries of the app's menu: `server.menu('办事服务', [['律师查询', 'lawyer', 'purple', 'views/…/lawyer/index']])`. */
  menu(group: string, entries: MenuEntry[], options?: MenuOptions): void
  /** Tiles on a card of the home page, for everybody or for the roles given: `'ROLE_WORK,ROLE_ADMIN'`. */
  homeTiles(card: string, tiles: Tile[], roles?: string, where?: Where): void
  menus: Menus
  /** A role of its own: `server.role({ roleId: 6, roleCode: 'ROLE_LAWYER', roleName: '律师' }, ['lawyer'])`. */
  role(role: Role, people?: string[]): void
  /** Rights of a role, its own or a common one: `server.grant('ROLE_WORK', ['core_task_add'])`. */
  grant(roleCode: string, permissions: string[]): void
  accounts: Accounts
  can(user: Account | undefined, permission: string): boolean
  files: Files
  codes: SmsCodes
  /** Sends a message to every phone on which this user is signed in. */
  push(userId: unknown, message: object): void
  /**
   * For what happens by itself. What it waits for lies in a table: a timer would be forgotten with a restart. Each of what
   * is due is handled as a call of its own, so that one that fails stops none of the others.
   */
  every<One>(seconds: number, due: () => readonly One[], handle: (one: One) => void): void
}

/** By their numbers: an object lists "10" before "01". */
const inOrder = (entries: Record<string, string>) =>
  Object.entries(entries).toSorted(([one], [other]) => Number(one) - Number(other) || 0)

export function buildServer(features: Feature[], disk?: Disk) {
  const routes: Route[] = []
  const open = routesInto(routes, 'api')
  const store = new Store(disk)
  const menus = new Menus()
  const tables = new Map<string, Table>()
  const defined = new Set<string>()

  /** Tells of what is defined a second time. */
  function isFirst(what: string) {
    if (defined.has(what)) console.error(`Two features define the ${what}; the first one holds.`)
    return !defined.has(what) && defined.add(what)
  }

  function tableOf<Row extends object>(name: string) {
    if (!tables.has(name)) {
      const table = new Table(name, (user, right) => accounts.can(user, right))
      tables.set(name, table)
      store.add(table)
    }
    return tables.get(name) as unknown as Table<Row>
  }
  const accounts = new Accounts(tableOf('accounts'))
  accounts.addSamples(people)
  renewOwnNumbers(accounts, () => [...tables].flatMap(([name, table]) => (name === 'accounts' ? [] : table)))
  for (const [role, permissions] of roles) {
    accounts.role(role)
    accounts.grant(role.roleCode, permissions)
  }
  store.add(live.sessions as unknown as Table)
  const once = onceIn(tableOf('answered'), () => store.hasChanged())

  const server: Server = {
    ...signedInOnly(open),
    open,
    staff: signedInOnly(open, (user) => accounts.can(user, 'DXROLE_WORK')),
    city: signedInOnly(open, (user) => accounts.can(user, 'DXROLE_CITY')),
    place: routesInto(routes, 'place'),
    preview: routesInto(routes, 'preview'),
    web: routesInto(routes, 'web'),
    tiles: routesInto(routes, 'tiles'),
    dict(name, entries) {
      if (!isFirst(`dictionary ${name}`)) return
      const items = Array.isArray(entries)
        ? entries
        : inOrder(entries).map(([value, label]) => ({ value, label, description: label }))
      const kind = name.startsWith('static') ? 'statictype' : 'type'
      open.get(`admin/dict/${kind}/${name}`, () => items)
    },
    routerCodes: [],
    codeTable(name, entries) {
      if (!isFirst(`code table ${name}`)) return
      const items = Array.isArray(entries)
        ? entries
        : inOrder(entries).map(([dmCode, dmName]) => ({ dmCode, dmName, dmUplv: '0' }))
      open.get(`core/${name}/list`, () => items)
    },
    menu: menus.add,
    homeTiles: menus.addTiles,
    menus,
    role: accounts.role,
    grant: accounts.grant,
    accounts,
    can: accounts.can,
    files: new Files(tableOf('files'), disk?.contents ?? new Contents(), (work) => store.run(work)),
    codes: new SmsCodes(tableOf('smsCodes')),
    push: (userId, message) => store.after(() => push(userId, message)),
    every: (seconds, due, handle) => store.every(seconds, due, handle),
    table<Row extends object>(name: string, options?: TableOptions<Row>) {
      const table = tableOf<Row>(name)
      if (options && isFirst(`table ${name}`)) {
        table.options = options
        for (const row of options.rows ?? []) table.rows.push(structuredClone(table.withId(row)))
        const spare = routesInto(routes, 'api', true)
        table.serve(signedInOnly(spare), spare)
      }
      return table
    },
  }
  server.dict('router_code', server.routerCodes)
  for (const feature of features) feature(server)
  store.open()
  accounts.addSamples(people)

  return { server, routes, tables, fetch: answering(routes, server, store, once), close: () => store.close() }
}
