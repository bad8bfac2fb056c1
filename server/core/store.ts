import { setImmediate } from 'node:timers/promises'
import type { Disk } from './disk'
import type { Changes } from './kept'
import type { Table } from './table'
import { inTurn } from './turns'

/**
 * Holds the tables of a server together: what one call changes is kept as a whole or, when it is refused, not at all.
 * Without a disk everything ends with the process.
 */
export class Store {
  private tables: Table[] = []
  private isOpen = false
  private next = inTurn()
  private afterwards?: (() => void)[]
  private timers: NodeJS.Timeout[] = []

  constructor(private disk?: Disk) {}

  add(table: Table) {
    this.tables.push(table)
    if (this.isOpen) this.load(table)
  }

  private load(table: Table) {
    const stored = this.disk?.read(table.name)
    if (!stored) return
    table.kept.load(stored.records)
    table.lastId = stored.lastId
  }

  /** What was stored takes the place of the sample data; tables that are new keep theirs. */
  open() {
    for (const table of this.tables) this.load(table)
    this.isOpen = true
    this.commit()
  }

  /** Whether the present call has changed something so far. */
  hasChanged = () => this.tables.some(({ kept }) => kept.hasChanged())

  private commit() {
    const changes = this.tables.flatMap((table): [Table, Changes][] => {
      table.kept.stamp()
      const found = table.kept.changes()
      return found ? [[table, found]] : []
    })
    this.disk?.write(changes)
    for (const [table, found] of changes) table.kept.settle(found)
  }

  private undo(tables = this.tables) {
    this.disk?.undo()
    for (const table of tables) table.kept.undo()
  }

  private refuse() {
    this.undo(this.tables.filter((table) => !table.outlastsRefusal))
    try {
      this.commit()
    } catch (error) {
      // On a full disk nothing may wait to be stored: it would hold up every later call, those that only read too.
      console.error(error)
      this.undo()
    }
  }

  /** Does one thing after the other, so that nothing half done is ever seen or stored. */
  run<Result>(work: () => Result | Promise<Result>): Promise<Result> {
    return this.next(async () => {
      // Calls that wait would follow each other without a pause, and no new connection be taken in.
      await setImmediate()
      try {
        // What timers and others did in between stands for itself.
        this.commit()
        this.afterwards = []
        const result = await work()
        this.commit()
        for (const next of this.afterwards) next()
        return result
      } catch (error) {
        this.refuse()
        throw error
      } finally {
        this.afterwards = undefined
      }
    })
  }

  /** For what can't be taken back: it happens once the call has been kept. */
  after(work: () => void) {
    if (this.afterwards) this.afterwards.push(work)
    else work()
  }

  /** Each of what is due is handled by itself: one that fails stops none of the others. */
  every<One>(seconds: number, due: () => readonly One[], handle: (one: One) => void) {
    let isBusy = false
    const attempt = <Result>(work: () => Result) => this.run(work).catch((error) => console.error(error))
    const round = async () => {
      if (isBusy) return
      isBusy = true
      for (const one of (await attempt(due)) ?? []) await attempt(() => handle(one))
      isBusy = false
    }
    this.timers.push(setInterval(round, seconds * 1000).unref())
  }

  close() {
    for (const timer of this.timers) clearInterval(timer)
    this.disk?.close()
  }
}
