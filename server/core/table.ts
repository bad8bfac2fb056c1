import { partOf } from '../../src/utils/partOf'
import { outdated, same, tornApart } from '../../src/utils/together'
import type { Account } from './accounts'
import { plain } from './guard'
import { Kept } from './kept'
import { longId, loose } from './loose'
import { refuse } from './refusal'
import type { Call, Routes } from './routes'
import { fieldsOf, type Move, moveFor, type States } from './states'
import { now } from './time'

export type Fields = Record<string, unknown>
export type Id = string | number

/**
 * From the narrowest to the widest: each circle holds those before it. "admin" is the administration, "city" are the
 * staff who work for the city, "staff" also the lawyers, mediators and notaries.
 */
type Circle = 'nobody' | 'owner' | 'admin' | 'city' | 'staff' | 'users' | 'everyone'
const rights = { admin: 'DXROLE_ADMIN', city: 'DXROLE_CITY', staff: 'DXROLE_WORK' }

/** For what the administration alone decides: `{ see: 'everyone', ...administered }`. */
export const administered = { add: 'admin', change: 'admin', delete: 'admin' } as const

export type Rule<Row> = Circle | ((row: Row, user: Account) => boolean)

/** What a table doesn't open is closed: without a word on adding, changing or deleting, nobody does it by a call. */
export interface TableOptions<Row> {
  /** Sample data, in the order in which lists show it. A missing id is given. */
  rows?: Partial<Row>[]
  /** The field that holds the record's id; "id". */
  key?: string
  /** The field that holds whose record it is, always taken from the session; "createUserId". */
  owner?: string
  /** Who reads a record. */
  see: Rule<Row>
  /** What of a record this user reads, where some may not read all of it. */
  shows?: (row: Row, user: Account | undefined) => Row
  add?: Circle
  change?: Rule<Row>
  delete?: Rule<Row>
  /** In place of these three: what can be done with a record in each of its states, and by whom. */
  states?: States<Row>
  /** Fields that only the server sets. */
  fixed?: string[]
  /** Fields that belong together, such as those of one person, the one that tells whom first: `[['headXm', 'tel']]`. */
  persons?: readonly (readonly (string & keyof Row)[])[]
  /** Fields found by a part of their text; the others by equality. */
  like?: string[]
  /** Query values that are looked for in several fields: `{ keyWord: ['fullName', 'tel'] }`. */
  finds?: Record<string, readonly (string & keyof Row)[]>
  /** Query values that are no plain field: `{ startTime: (row, value) => row.time >= value }`. */
  filters?: Record<string, (row: Row, value: string, user: Account | undefined, query: Fields) => boolean>
  /**
   * Which new records can't be changed afterwards, as a comment. Where the reply was lost and the user has changed
   * something since, the last words count.
   */
  lastWords?: (said: Partial<Row>) => unknown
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

/** Sorted by a field that holds a time. */
export const latestFirst = <Row extends object>(rows: readonly Row[], field: keyof Row) =>
  rows.map(plain).toSorted((one, other) => Number(one[field] < other[field]) - Number(one[field] > other[field]))

interface Index<Row> {
  list: Row[]
  oldest: Row | undefined
  /** So many records, counted from the oldest, are in it. */
  count: number
  found: Map<string, Row[]>
}

/** What every list may be asked with. */
const paging = ['current', 'size', 'sort', 'dir']

/**
 * The fields that a call has changed in a record, as the app tells (`src/utils/request/once.ts`): only these are taken
 * where others have changed the record since it was opened. Nothing where all that is said of it counts.
 */
export function ownFields(row: object, { changed, seen = '' }: Call['marks'] = {}): string[] | undefined {
  const { updateTime } = row as Fields
  return updateTime && !seen.includes(String(updateTime)) ? changed?.split(',') : undefined
}

/** Keeps two people from making one of what belongs together, neither knowing of the other. */
export function keepTogether(...change: Parameters<typeof tornApart>) {
  const torn = tornApart(...change)
  if (torn) throw refuse(torn, 200, outdated)
}

/** Of a point on the map, by the names that records have for it, and of the address or place that was chosen with it. */
const beside = ['lat', 'latitude', 'weiDu', 'eventOccurMapLat', 'mapType', 'eventOccurMapType', 'eventWgId']
const addresses = [
  'address',
  'detailAddress',
  'locationaddress',
  'fsAddress',
  'eventOccurAddress',
  'eventOccurMapAddress',
]
const points = ['lng', 'lon', 'longitude', 'jingDu', 'eventOccurMapLon'].map((first) => [
  first,
  ...beside,
  ...addresses,
])

const collator = new Intl.Collator('zh', { numeric: true })

const isPlain = (value: unknown) => typeof value === 'number' || typeof value === 'string'

/** Phones send a number now as such, now as text: what is stored already stays as it is. */
function inTypesOf<Row extends object>(row: Row, said: Partial<Row>) {
  const typed = ([name, value]: [string, unknown]) => {
    const stored = (row as Fields)[name]
    return [name, isPlain(stored) && isPlain(value) && String(stored) === String(value) ? stored : value]
  }
  return Object.fromEntries(Object.entries(said).map(typed)) as Partial<Row>
}

/** The records of one server resource. Whatever changes in them or in the list is kept when the call has been answered. */
export class Table<Row extends object = Fields> {
  private list: Row[] = []
  /** Also to change: which records there are, and their order. */
  get rows() {
    this.kept.mayDiffer = true
    return this.list
  }
  set rows(rows) {
    this.kept.mayDiffer = true
    this.list = rows
  }
  /** Only to read: what becomes of the list is not looked for afterwards. */
  get all(): readonly Row[] {
    return this.list
  }
  options: TableOptions<Row> = { see: 'nobody' }
  /** What a refused call has changed here stays: a wrong password counts. */
  outlastsRefusal = false
  lastId = 0
  readonly kept = new Kept<Row>(this)

  constructor(
    readonly name: string,
    private can: (user: Account, right: string) => boolean,
  ) {}

  private get key() {
    return this.options.key ?? 'id'
  }

  get owner() {
    return this.options.owner ?? 'createUserId'
  }

  /** The first record with this id. */
  find = (id: unknown) => this.having(this.key as keyof Row, id).at(-1)

  private indexes = new Map<keyof Row, Index<Row>>()

  /**
   * The records with this value, the oldest first, without going through all. Only for a field that a record keeps as
   * long as it lives.
   */
  having(field: keyof Row, value: unknown): readonly Row[] {
    const rows = this.list
    let index = this.indexes.get(field)
    // New records come first: whatever else has changed in the list begins the index anew.
    if (index?.list !== rows || index.oldest !== rows.at(-1) || index.count > rows.length) {
      index = { list: rows, oldest: rows.at(-1), count: 0, found: new Map() }
      this.indexes.set(field, index)
    }
    for (; index.count < rows.length; index.count++) {
      const row = rows[rows.length - 1 - index.count]!
      const key = String(row[field] ?? '')
      const known = index.found.get(key)
      if (known) known.push(row)
      else index.found.set(key, [row])
    }
    return index.found.get(String(value ?? '')) ?? []
  }

  /** New records come first in lists. */
  add(row: Partial<Row>): Row {
    const added = this.kept.guard(this.withId(row)).row
    this.rows.unshift(added)
    return added
  }

  remove(id: unknown) {
    const gone = this.find(id)
    if (!gone) return
    const left = [...this.list]
    left.splice(left.indexOf(gone), 1)
    // To index a long list anew would hold up everybody.
    for (const [field, index] of this.indexes) {
      const among = this.having(field, gone[field])
      index.found.set(
        String(gone[field] ?? ''),
        among.filter((row) => row !== gone),
      )
      Object.assign(index, { list: left, oldest: left.at(-1), count: left.length })
    }
    this.rows = left
  }

  /** Completes a record that has no id yet. */
  withId(row: Partial<Row>): Row {
    const id = (row as Fields)[this.key] ?? this.lastId + 1
    const number = Number(id) || 0
    this.lastId = Number.isSafeInteger(number) ? Math.max(this.lastId, number) : this.lastId + 1
    return { ...row, [this.key]: id } as unknown as Row
  }

  allows(rule: Rule<Row>, row: Row | undefined, user: Account | undefined): boolean {
    if (rule === 'everyone') return true
    if (!user || rule === 'nobody') return false
    if (typeof rule === 'function') return row !== undefined && rule(row, user)
    if (rule === 'users') return true
    const own = row !== undefined && same((row as Fields)[this.owner], user.userId)
    return own || (rule !== 'owner' && this.can(user, rights[rule]))
  }

  /** Of a move by "staff" or "city": nobody decides on what is their own. */
  private mayMove(rule: Rule<Row>, row: Row | undefined, user: Account) {
    const isJudged = rule === 'staff' || rule === 'city'
    return this.allows(rule, row, user) && !(isJudged && this.allows('owner', row, user))
  }

  shown = (row: Row, user: Account | undefined) => this.options.shows?.(row, user) ?? row

  sees = (row: Row, user: Account | undefined) => this.allows(this.options.see, row, user)

  /**
   * What this user may see, narrowed by field values, named filters and `keyWord`, in the order of `sort` and `dir`. All
   * records are gone through, unless few are known to come into question.
   */
  select(query: Fields, user: Account | undefined, among?: readonly Row[]): Row[] {
    const { filters = {}, like = [], finds = {}, states, see, shows } = this.options
    const reader = user && plain(user)
    // Also what no record has yet; other names in a query are no fields.
    const settable = states?.moves.flatMap(({ sets = [] }) => sets) ?? []
    const known = (name: string) =>
      like.includes(name) || settable.includes(name as never) || this.list.some((row) => name in row)
    const tests = Object.entries(query)
      .filter(([name, value]) => value !== '' && value != null && !paging.includes(name))
      .map(([name, value]) => {
        const text = String(value)
        const filter = filters[name]
        if (filter) return (row: Row) => filter(row, text, reader, query)
        const isPart = partOf(text)
        const fields = like.includes(name) ? [name] : finds[name]
        if (fields) return (row: Row) => fields.some((field) => isPart((row as Fields)[field]))
        if (name === 'keyWord') return (row: Row) => Object.values(row).some(isPart)
        if (!known(name)) return () => true
        return (row: Row) => same((row as Fields)[name], text)
      })
    // Nobody finds a record by what is hidden from them.
    const fits = (row: Row) => tests.every((test) => test(row))
    const found: Row[] = []
    let malformed: unknown
    const own = () => this.having(this.owner as keyof Row, user?.userId).toReversed()
    // Most rules let somebody read every record, or look at each.
    const seesAll = typeof see !== 'function' && this.allows(see, undefined, reader)
    const isSeen = (record: Row) => seesAll || this.sees(record, reader)
    for (const row of among ?? (see === 'owner' ? own() : this.list))
      try {
        const record = plain(row)
        if (shows) {
          if (!isSeen(record)) continue
          const shown = shows(record, reader)
          if (fits(shown)) found.push(shown === record ? row : shown)
        } else if (fits(record) && isSeen(record)) found.push(row)
      } catch (error) {
        // One record that can't be read must not take the list from everybody.
        if (!(error instanceof TypeError)) throw error
        malformed = error
      }
    if (malformed) console.error(`${this.name} has a malformed record:`, malformed)
    const field = String(query.sort ?? '')
    if (!field || !known(field)) return found
    const valueOf = (row: Row) => String((row as Fields)[field] ?? '')
    const way = query.dir === 'asc' ? 1 : -1
    return found.toSorted((one, other) => way * collator.compare(valueOf(one), valueOf(other)))
  }

  /** What a body may set: neither the id, nor the owner, nor what only the server sets. */
  private given(body: Partial<Row>): Partial<Row> {
    const kept = new Set([this.key, this.owner, 'createTime', 'updateTime', ...(this.options.fixed ?? [])])
    return Object.fromEntries(Object.entries(body).filter(([name]) => !kept.has(name))) as Partial<Row>
  }

  /** The record, or a refusal where this user may not know of it. */
  seen(id: unknown, user: Account | undefined): Row {
    const row = this.find(id)
    if (!row || !this.sees(row, user)) throw refuse('该记录不存在或已被删除')
    return row
  }

  /** The record, where this user may do that with it. What can be done in its states is looked at later. */
  private open(id: unknown, user: Account, act: 'change' | 'delete'): Row {
    const row = this.seen(id, user)
    const { states, [act]: rule = 'nobody' } = this.options
    if (!states && !this.allows(rule, row, user)) throw refuse('您没有权限修改该记录')
    return row
  }

  /** What a body may change, and the move that it makes in a record with states; `blank` is a new record so far. */
  private asked(body: Partial<Row>, before: Row | undefined, user: Account, blank?: Row): [Partial<Row>, Move<Row>?] {
    const { states } = this.options
    const given = this.given(body)
    if (!states) return [given]
    // Whoever adds a record is its owner: that alone allows nothing.
    const judged = (rule: Rule<Row>) => (blank && typeof rule === 'function' ? { ...blank, ...given } : before)
    const move = moveFor(states, before, given[states.field], (rule) => this.mayMove(rule, judged(rule), user))
    return [fieldsOf(states, move, (before ?? blank)!, given, user), move]
  }

  private tell(row: Row, user: Account, move?: Move<Row>, before = row) {
    const text = typeof move?.tell === 'function' ? move.tell(row, user, before) : move?.tell
    if (text) this.options.states?.notify?.(row, text, user)
    return row
  }

  /** Adds a record for the user of this call, as a POST of it does. */
  create(call: Call, body: Partial<Row>): Row {
    const { adding, add = 'nobody', states, lastWords } = this.options
    if (!states && !this.allows(add, undefined, call.user)) throw refuse('您没有权限添加记录')
    const former = lastWords && this.find((call.stored as Fields | undefined)?.[this.key])
    const sent = former && this.allows('owner', former, call.user) && former
    const id = sent ? (sent as Fields)[this.key] : loose.on ? longId(this.lastId + 1) : undefined
    const own = { [this.key]: id, [this.owner]: call.user.userId, createTime: now() }
    const blank = this.withId(own as unknown as Partial<Row>)
    const [given, move] = this.asked(body, undefined, call.user, blank)
    const row = { ...blank, ...given }
    adding?.(row, call)
    return this.tell(sent ? Object.assign(sent, row) : this.add(row), call.user, move)
  }

  /** Changes the record that the body names, as a PUT does: `wishes.change(call, { id, step: 20 })`. */
  change(call: Call, body: Partial<Row>): Row {
    const before = this.open((body as Fields)[this.key], call.user, 'change')
    const isSent = (name: string) => call.body()[name] === (body as Fields)[name]
    const [given, move] = this.asked(this.ownPart(before, body, call, isSent), before, call.user)
    const row = { ...before, ...given, updateTime: now() }
    if (this.options.states && row[this.options.states.field] === 'gone') this.remove((row as Fields)[this.key])
    this.options.changing?.(row, before, call)
    const old = { ...before }
    return this.tell(Object.assign(before, row), call.user, move, old)
  }

  /**
   * Of what is said of a record that others have changed since it was opened, only what this user has changed. `isSent`
   * leaves out what a feature itself sets.
   */
  private ownPart(row: Row, said: Partial<Row>, { marks }: Call, isSent = (_name: string) => true) {
    const given = inTypesOf(row, said)
    const changed = ownFields(row, marks)
    if (!changed) return given
    const own = new Set([this.key, this.options.states?.field, ...changed])
    const isOwn = (name: string) => own.has(name) || !(name in row) || !isSent(name)
    keepTogether([...(this.options.persons ?? []), ...points], row as Fields, given as Fields, isOwn)
    return Object.fromEntries(Object.entries(given).filter(([name]) => isOwn(name))) as Partial<Row>
  }

  /** Writes what a call says of a record into it, for features that look after the rights themselves. */
  merge(call: Call, row: Row, given: Partial<Row>): Row {
    return Object.assign(row, this.ownPart(row, given, call), { updateTime: now() })
  }

  /** Deletes a record for this user, as a DELETE of it does. */
  delete(id: unknown, user: Account) {
    const row = this.open(id, user, 'delete')
    const { states } = this.options
    const move = states && moveFor(states, row, 'gone', (rule) => this.mayMove(rule, row, user))
    this.remove(id)
    if (states) this.tell({ ...row, [states.field]: 'gone' }, user, move)
    return true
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
    reading.get(`${name}/:id`, ({ params, user }) => this.shown(this.seen(params.id, user), user))

    signedIn.post(name, (call) => this.shown(this.create(call, call.body<Row>()), call.user), {
      goesOn: ({ body }) => options.lastWords?.(body<Row>()),
    })
    signedIn.put(name, (call) => this.shown(this.change(call, call.body<Row>()), call.user))
    signedIn.delete(`${name}/:id`, ({ params, user }) => this.delete(params.id, user))
  }
}
