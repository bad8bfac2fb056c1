import { Guard } from './guard'

/** What became of a table since it was last stored. */
export interface Changes<Row extends object = Record<string, unknown>> {
  gone: Guard<Row>[]
  written: Map<Guard<Row>, number>
}

/** Knows what has changed in a table since it was last stored, and can take it back. */
export class Kept<Row extends object> {
  private stored: Row[] = []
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
  }

  private isSameList() {
    const { rows } = this.table
    if (rows.length !== this.stored.length) return false
    for (let index = 0; index < rows.length; index++) if (rows[index] !== this.stored[index]) return false
    return true
  }

  hasChanged = () => this.changed.size > 0 || !this.isSameList()

  changes(): Changes<Row> | undefined {
    const changed = [...this.changed]
    if (this.isSameList())
      return changed.length ? { gone: [], written: new Map(changed.map((one) => [one, one.place!])) } : undefined

    const guards = this.table.rows.map((row) => this.guard(row))
    // Records that were pushed as they are get their guard now.
    for (const [index, { row }] of guards.entries()) this.table.rows[index] = row
    const before = this.stored.map((row) => this.guard(row))

    // New ones at either end take the next numbers. Whatever else came into another order is numbered anew.
    const known = guards.filter(({ place }) => place !== undefined)
    const first = guards.indexOf(known[0]!)
    const last = first + known.length - 1
    const inOrder =
      known.length > 0 &&
      guards[last] === known.at(-1) &&
      known.every(({ place }, index) => index === 0 || place! > known[index - 1]!.place!)
    if (!inOrder) return { gone: before, written: new Map(guards.map((one, index) => [one, index])) }

    const left = new Set(guards)
    const written = new Map<Guard<Row>, number>()
    for (const [index, guard] of guards.entries()) {
      const nearest = index < first ? first : index > last ? last : index
      if (nearest !== index || this.changed.has(guard)) written.set(guard, guards[nearest]!.place! + index - nearest)
    }
    return { gone: before.filter((one) => !left.has(one)), written }
  }

  settle({ gone, written }: Changes<Row>) {
    // Whoever still holds a removed record and changes it must not bring it back.
    for (const guard of gone) guard.place = undefined
    for (const [guard, place] of written) guard.place = place
    for (const guard of this.changed) guard.settle()
    this.changed.clear()
    this.stored = [...this.table.rows]
  }

  undo() {
    for (const guard of this.changed) guard.undo()
    this.changed.clear()
    if (!this.isSameList()) this.table.rows = [...this.stored]
  }
}
