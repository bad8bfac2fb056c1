import { Guard } from './guard'

/** What became of a table since it was last stored. */
export interface Changes<Row extends object = Record<string, unknown>> {
  gone: Guard<Row>[]
  written: Map<Guard<Row>, number>
}

/** Knows what has changed in a table since it was last stored, and can take it back. */
export class Kept<Row extends object> {
  private stored: Row[] = []
  /** Whether anybody has had the list in their hands since it was stored. Most calls look at few of all. */
  mayDiffer = true
  /** How often something of it was stored or taken back. */
  version = 0
  private changed = new Set<Guard<Row>>()

  constructor(private table: { rows: Row[] }) {}

  guard(row: Row): Guard<Row> {
    const known = Guard.of(row)?.guard as Guard<Row> | undefined
    return known?.changed === this.changed ? known : new Guard(row, this.changed)
  }

  load(records: Iterable<[place: number, record: object]>) {
    const { rows } = this.table
    rows.length = 0
    for (const [place, record] of records) rows.push(new Guard(record as Row, this.changed, place).row)
    this.stored = [...rows]
    this.version++
  }

  /** The part of the list, and of what is stored of it, in which they differ. */
  private difference() {
    const { rows } = this.table
    const { stored } = this
    const shorter = Math.min(rows.length, stored.length)
    let from = 0
    while (from < shorter && rows[from] === stored[from]) from++
    let after = 0
    while (after < shorter - from && rows[rows.length - 1 - after] === stored[stored.length - 1 - after]) after++
    const until = rows.length - after
    return { from, until, gone: stored.slice(from, stored.length - after) }
  }

  private isSameList() {
    if (!this.mayDiffer) return true
    const { rows } = this.table
    if (rows.length !== this.stored.length) return false
    for (let index = 0; index < rows.length; index++) if (rows[index] !== this.stored[index]) return false
    return true
  }

  /** What the present call has changed, unless it has changed the list itself. */
  touched = () => (this.isSameList() ? [...this.changed].map(({ row }) => row) : undefined)

  hasChanged = () => this.changed.size > 0 || !this.isSameList()

  /** Also what a feature changes by itself has its time: no form that was opened before takes it back. */
  stamp() {
    for (const guard of this.changed) guard.stamp()
  }

  changes(): Changes<Row> | undefined {
    if (this.isSameList()) {
      this.mayDiffer = false
      return this.changed.size
        ? { gone: [], written: new Map([...this.changed].map((one) => [one, one.place!])) }
        : undefined
    }

    const { from, until, gone: left } = this.difference()
    const { rows } = this.table
    const added = rows.slice(from, until).map((row) => this.guard(row))
    // Records that were pushed as they are get their guard now.
    if (added.some(({ row }, index) => row !== rows[from + index]))
      this.table.rows = [...rows.slice(0, from), ...added.map(({ row }) => row), ...rows.slice(until)]
    const gone = left.map((row) => this.guard(row))

    // New ones at either end take the next numbers. Whatever else came into another order is numbered anew.
    const atEnd = until === rows.length
    if (added.length && (!(from === 0 || atEnd) || added.some(({ place }) => place !== undefined)))
      return {
        gone: this.stored.map((row) => this.guard(row)),
        written: new Map(this.table.rows.map((row, index) => [this.guard(row), index])),
      }
    const before = from > 0 ? this.guard(rows[from - 1]!).place! + 1 : 0
    const first = atEnd ? before : this.guard(rows[until]!).place! - added.length
    const removed = new Set(gone)
    const written = new Map([...this.changed].flatMap((one) => (removed.has(one) ? [] : [[one, one.place!]])))
    for (const [index, guard] of added.entries()) written.set(guard, first + index)
    return { gone, written }
  }

  settle({ gone, written }: Changes<Row>) {
    // Whoever still holds a removed record and changes it must not bring it back.
    for (const guard of gone) guard.place = undefined
    for (const [guard, place] of written) guard.place = place
    for (const guard of this.changed) guard.settle()
    this.changed.clear()
    this.stored = [...this.table.rows]
    this.mayDiffer = false
    this.version++
  }

  undo() {
    if (this.changed.size) this.version++
    for (const guard of this.changed) guard.undo()
    this.changed.clear()
    if (!this.isSameList()) this.table.rows = [...this.stored]
  }
}
