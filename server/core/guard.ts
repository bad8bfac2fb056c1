import { now } from './time'

type Values = Record<string, unknown>

const own = Symbol('guard')
const guarded = new WeakMap<object, object>()
const isObject = (value: unknown): value is Values => typeof value === 'object' && value !== null

/** A part for this record. Records share nothing: what comes out of another one is copied. */
function partFor(guard: Guard, value: unknown): unknown {
  if (!isObject(value)) return value
  const from = Guard.of(value)
  if (from) return from.guard === guard ? from.value : structuredClone(from.value)
  const kind = Object.prototype.toString.call(value).slice(8, -1)
  if (kind !== 'Object' && kind !== 'Array')
    throw new TypeError(`A record can't keep a ${kind}, only plain JSON values`)
  for (const [name, inner] of Object.entries(value)) {
    const part = partFor(guard, inner)
    if (part !== inner) value[name] = part
  }
  return value
}

/**
 * Stands before a record and notices every change in it, however deep it lies: `row.readers.push(5)` as well as
 * `row.state = 1`.
 */
export class Guard<Row extends object = object> implements ProxyHandler<object> {
  /** The record as everybody gets it. */
  readonly row: Row
  readonly value: Row
  private before?: Row

  constructor(
    value: Row,
    readonly changed: Set<Guard<Row>>,
    /** The number under which it is stored; none before that. */
    public place?: number,
  ) {
    this.value = place === undefined ? (partFor(this, value) as Row) : value
    this.row = new Proxy(this.value, this) as Row
  }

  /** Who stands before this record or part of one, and what lies behind. */
  static of(value: object) {
    return (value as { [own]?: { guard: Guard; value: object } })[own]
  }

  private changing() {
    // New records are written anyway.
    if (this.place === undefined || this.before) return
    this.before = structuredClone(this.value)
    this.changed.add(this)
  }

  /** Unless whoever has changed the record has said when. */
  stamp() {
    const [value, before] = [this.value as Values, this.before as Values]
    if (value.updateTime === before.updateTime) value.updateTime = now()
  }

  settle() {
    this.before = undefined
  }

  undo() {
    for (const name of Object.keys(this.value)) delete (this.value as Values)[name]
    Object.assign(this.value, this.before)
    this.before = undefined
  }

  get(target: object, name: string | symbol) {
    if (name === own) return { guard: this, value: target }
    const value = Reflect.get(target, name)
    if (!isObject(value)) return value
    const known = guarded.get(value)
    if (known) return known
    const part = new Proxy(value, this)
    guarded.set(value, part)
    return part
  }

  set(target: object, name: string | symbol, value: unknown) {
    const part = partFor(this, value)
    if (part === Reflect.get(target, name) && Reflect.has(target, name)) return true
    this.changing()
    return Reflect.set(target, name, part)
  }

  deleteProperty(target: object, name: string | symbol) {
    this.changing()
    return Reflect.deleteProperty(target, name)
  }
}

/** What lies behind a record, for who only reads: asking the guard for every field of a long list takes its time. */
export const plain = <Row extends object>(row: Row): Row => (Guard.of(row)?.value ?? row) as Row
