import type { Account } from './accounts'
import { refuse } from './refusal'
import type { Call, Routes } from './routes'
import { now } from './time'

export type Fields = Record<string, unknown>
export type Id = string | number

/** From the narrowest to the widest: each circle holds those before it. */
export type Circle = 'nobody' | 'owner' | 'staff' | 'users' | 'everyone'
type Rule<Row> = Circle | ((row: Row, user: Account) => boolean)

export interface TableOptions<Row> {
  /** Sample data, in the order in which lists show it. A missing id is given. */
  rows?: Partial<Row>[]
  /** The field that holds the record's id; "id". */
  key?: string
  /** The field that holds whose record it is, always taken from the session; "createUserId". */
  owner?: string
  /** Who reads a record; "staff" (that is its owner and all staff). */
  see?: Rule<Row>
  /** Who adds records; "users". */
  add?: Circle
  /** Who changes and deletes a record; "staff" (that is its owner and all staff). */
  change?: Rule<Row>
  /** Fields that only the server sets. */
  fixed?: string[]
  /** Fields found by a part of their text; the others by equality. */
  like?: string[]
  /** Query values that are no plain field: `{ startTime: (row, value) => row.time >= value }`. */
  filters?: Record<string, (row: Row, value: string, user?: Account) => boolean>
  /** Completes a new record or refuses it. */
  adding?: (row: Row, call: Call) => void
  /** Looks over a changed record before it is kept, or refuses it. */
  changing?: (row: Row, before: Row, call: Call) => void
}

export interface PageResult<Row> {
  records: Row[]
  total: number
  size: number
  current: number
  pages: number
}

export function pageOf<Row>(rows: Row[], query: Record<string, unknown>): PageResult<Row> {
  const size = Math.max(1, Math.trunc(Number(query.size)) || 10)
  const current = Math.max(1, Math.trunc(Number(query.current)) || 1)
  const start = (current - 1) * size
  return {
    records: rows.slice(start, start + size),
    total: rows.length,
    size,
    current,
    pages: Math.ceil(rows.length / size),
  }
}

const same = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')
const holds = (value: unknown, part: string) =>
  (typeof value === 'string' || typeof value === 'number') && String(value).includes(part)

/** The records of one server resource. */
export class Table<Row extends object = Fields> {
  rows: Row[] = []
  options: TableOptions<Row> = {}
  private lastId = 0

  constructor(
    readonly name: string,
    private isStaff: (user?: Account) => boolean,
  ) {}

  private get key() {
    return this.options.key ?? 'id'
  }

  private get owner() {
    return this.options.owner ?? 'createUserId'
  }

  find = (id: unknown) => this.rows.find((row) => same((row as Fields)[this.key], id))

  /** New records come first in lists. */
  add(row: Partial<Row>): Row {
    const added = this.withId(row)
    this.rows.unshift(added)
    return added
  }

  remove(id: unknown) {
    this.rows = this.rows.filter((row) => !same((row as Fields)[this.key], id))
  }

  /** Completes a record that has no id yet. */
  withId(row: Partial<Row>): Row {
    const id = (row as Fields)[this.key] ?? this.lastId + 1
    this.lastId = Math.max(this.lastId, Number(id) || 0)
    return { ...row, [this.key]: id } as unknown as Row
  }

  allows(rule: Rule<Row>, row: Row | undefined, user: Account | undefined): boolean {
    if (rule === 'everyone') return true
    if (!user || rule === 'nobody') return false
    if (typeof rule === 'function') return row !== undefined && rule(row, user)
    if (rule === 'users') return true
    const own = row !== undefined && same((row as Fields)[this.owner], user.userId)
    return own || (rule === 'staff' && this.isStaff(user))
  }

  sees = (row: Row, user: Account | undefined) => this.allows(this.options.see ?? 'staff', row, user)

  /** What this user may see, narrowed by field values, named filters and `keyWord`. */
  select(query: Fields, user: Account | undefined): Row[] {
    const { filters = {}, like = [] } = this.options
    const known = new Set(this.rows.flatMap((row) => Object.keys(row)))
    const tests = Object.entries(query)
      .filter(([, value]) => value !== '' && value != null)
      .map(([name, value]) => {
        const text = String(value)
        const filter = filters[name]
        if (filter) return (row: Row) => filter(row, text, user)
        if (name === 'keyWord') return (row: Row) => Object.values(row).some((field) => holds(field, text))
        if (!known.has(name)) return () => true
        if (like.includes(name)) return (row: Row) => holds((row as Fields)[name], text)
        return (row: Row) => same((row as Fields)[name], text)
      })
    return this.rows.filter((row) => this.sees(row, user) && tests.every((test) => test(row)))
  }

  /** What a body may set: neither the id, nor the owner, nor what only the server sets. */
  private given(body: Partial<Row>): Partial<Row> {
    const kept = new Set([this.key, this.owner, 'createTime', 'updateTime', ...(this.options.fixed ?? [])])
    return Object.fromEntries(Object.entries(body).filter(([name]) => !kept.has(name))) as Partial<Row>
  }

  private seen(id: unknown, user: Account | undefined): Row {
    const row = this.find(id)
    if (!row || !this.sees(row, user)) throw refuse('该记录不存在或已被删除')
    return row
  }

  private changeable(id: unknown, user: Account): Row {
    const row = this.seen(id, user)
    if (!this.allows(this.options.change ?? 'staff', row, user)) throw refuse('您没有权限修改该记录')
    return row
  }

  serve(signedIn: Routes<Account>, open: Routes<Account | undefined>) {
    const { name, options } = this
    const reading = (options.see === 'everyone' ? open : signedIn) as Routes<Account | undefined>
    reading.get(`${name}/page`, ({ query, user }) => pageOf(this.select(query, user), query))
    reading.post(`${name}/page`, ({ query, body, user }) => {
      const asked = { ...query, ...body() }
      return pageOf(this.select(asked, user), asked)
    })
    reading.get(`${name}/list`, ({ query, user }) => this.select(query, user))
    reading.get(`${name}/:id`, ({ params, user }) => this.seen(params.id, user))

    signedIn.post(name, (call) => {
      if (!this.allows(options.add ?? 'users', undefined, call.user)) throw refuse('您没有权限添加记录')
      const stamp = { [this.owner]: call.user.userId, createTime: now() }
      const row = this.withId({ ...this.given(call.body<Row>()), ...stamp } as unknown as Partial<Row>)
      options.adding?.(row, call)
      return this.add(row)
    })
    signedIn.put(name, (call) => {
      const body = call.body<Row>()
      const before = this.changeable((body as Fields)[this.key], call.user)
      const row = { ...before, ...this.given(body), updateTime: now() }
      options.changing?.(row, before, call)
      return Object.assign(before, row)
    })
    signedIn.delete(`${name}/:id`, ({ params, user }) => {
      this.changeable(params.id, user)
      this.remove(params.id)
      return true
    })
  }
}
