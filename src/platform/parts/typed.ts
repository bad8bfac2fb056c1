import { toRaw } from 'vue'

type Fields = Record<string, unknown>
type Path = string[]

/** An emptied field has no value. */
type Changes = [path: Path, value?: unknown][]

/** What the user has changed in a form: the rest comes anew. */
export interface Kept {
  form: string
  fields: Changes
  /** What those fields said when they were opened: others may have added to a list since, or taken something out. */
  opened?: Changes
  /** When the record was changed last before it was opened. */
  time?: string
  /** What has become of the record as it was loaded: somebody was found in a register, say. */
  before?: Changes
  /** Of the record and, by their names, of its parts. */
  aside?: [part: string, aside: Aside][]
}

/** By field, what an answer has taken out of a record, and what stands there instead. */
type Aside = Record<string, { held?: unknown; left?: unknown }>
const asides = new WeakMap<object, Aside>()
/** Another answer brings it back, also after a restart. */
export function asideOf(record: object) {
  if (!asides.has(toRaw(record))) asides.set(toRaw(record), {})
  return asides.get(toRaw(record))!
}

/** A form of a page. */
export interface Typed {
  form: () => string
  /** None while the form isn't there: not built again yet after a restart, say. */
  record?: object
  before?: () => object | undefined
  /** Sent by itself, as the text in a sheet is: saving the page leaves it to be sent. */
  apart?: boolean
  /** What that was at first. */
  loaded?: object
  /** The record before the user changed anything: until then a form fills in by itself what it knows. */
  begun?: object
  /** Fields that the user has reached for; the empty name stands for any. */
  reached?: Set<string>
  /** What was there already when the form was built. */
  kept?: Kept
}

const isBlank = (value: unknown) => value === undefined || value === null || value === ''
export const isSame = (one: unknown, other: unknown) =>
  isBlank(one) ? isBlank(other) : JSON.stringify(one) === JSON.stringify(other)
export const isPart = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
const at = (record: unknown, path: Path) => path.reduce<unknown>((part, name) => (part as Fields)?.[name], record)

/** Of a record within the record only what differs there, too: others may change the rest meanwhile. */
function differences(now: object, then: object): Path[] {
  const [one, other] = [now as Fields, then as Fields]
  return [...new Set([...Object.keys(one), ...Object.keys(other)])].flatMap((name) => {
    const [value, old] = [one[name], other[name]]
    if (isSame(value, old)) return []
    return isPart(value) && isPart(old) ? differences(value, old).map((path) => [name, ...path]) : [[name]]
  })
}

const changesIn = (now: object, then: object): Changes => differences(now, then).map((path) => [path, at(now, path)])

export const copy = (record: object) => JSON.parse(JSON.stringify(record)) as object

/** The names under which something may have been entered there: in a list of records also those of their fields. */
const namesAt = (record: object, path: Path) => [
  ...path,
  ...[at(record, path)].flat().flatMap((one) => (isPart(one) ? Object.keys(one) : [])),
]

/** Where the user has changed something. What a control or the form changes along with it belongs to it. */
function entered({ record, begun, reached }: Typed) {
  const paths = begun ? differences(record!, begun) : []
  return reached?.has('') || paths.some((path) => namesAt(record!, path).some((name) => reached?.has(name)))
    ? paths
    : []
}

const findIn = (changes: Changes | undefined, path: Path) =>
  changes?.find(([other]) => other.join('.') === path.join('.'))

/** Whether the user has emptied what the form had filled in by itself, if only before the phone ended the app. */
function isEmptied({ record, begun = {}, kept }: Typed, path: Path) {
  if (!isBlank(at(record, path))) return false
  const known = findIn(kept?.fields, path)
  // What a record had held there is emptied by the save.
  return known ? isBlank(known[1]) && isBlank(findIn(kept!.opened, path)?.[1]) : !isBlank(at(begun, path))
}

/** What the user has changed, unless it says again what was loaded. */
function changed(typed: Typed): Changes {
  const { record, before, loaded: first, kept } = typed
  if (!record) return kept?.fields ?? []
  const loaded = before?.()
  const paths = [
    ...(kept?.fields.map(([path]) => path) ?? []),
    ...entered(typed),
    // Emptied where somebody was found since, a field says again what it began with.
    ...(loaded && first ? differences(loaded, first) : []),
  ]
  return [...new Map(paths.map((path) => [path.join('.'), path])).values()]
    .filter((path) => !loaded || !isSame(at(record, path), at(loaded, path)) || isEmptied(typed, path))
    .map((path) => [path, at(record, path)])
}

export function reach(forms: Typed[], field: string) {
  for (const typed of forms) {
    if (!typed.record || typed.reached?.has(field)) continue
    if (!typed.begun || !entered(typed).length) typed.begun = copy(typed.record)
    typed.reached = new Set(typed.reached).add(field)
  }
}

/** Fields that the user has changed, with the record they are `of` and what they said before; not those that say the same in the record as stored. */
export const fieldsIn = (forms: Typed[], stored?: object | null) =>
  forms.flatMap((typed) =>
    changed(typed)
      .filter(([path, value]) => !stored || !isSame(value, at(stored, path)))
      .map(([path, value]) => ({
        name: path.at(-1)!,
        value,
        before: at(typed.before?.() ?? typed.begun, path),
        of: at(typed.record, path.slice(0, -1)),
      })),
  )

export const isTyped = (forms: Typed[]) => forms.some((typed) => changed(typed).length > 0)

/** Sent again after a lost reply, a form must say the same: it is kept whole. */
export function keepWhole(forms: Typed[]) {
  for (const typed of forms)
    if (isTyped([typed])) Object.assign(typed, { begun: typed.before?.() ?? {}, reached: new Set(['']) })
}

const asidesIn = (record: object, secrets: Set<string>) =>
  Object.entries({ '': record, ...record }).flatMap(([name, part]): [string, Aside][] => {
    const aside = isPart(part) ? Object.entries(asideOf(part)).filter(([field]) => !secrets.has(field)) : []
    return aside.length ? [[name, Object.fromEntries(aside)]] : []
  })

export function takeAsides(record: object, { aside = [] }: Kept) {
  for (const [name, taken] of aside) {
    const part = at(record, name ? [name] : [])
    if (isPart(part)) Object.assign(asideOf(part), taken)
  }
}

/** When a record, or a part of it, was changed last. */
const timeOf = (record: object = {}) =>
  [record, ...Object.values(record)]
    .flatMap((part) => (isPart(part) ? String(part.updateTime ?? part.modifyTime ?? '') : []))
    .toSorted()
    .at(-1)

/** Whether others may have changed what goes with what was kept: nobody would see that on coming back. */
export const isOutdated = (record: object, loaded: object, { fields, time = '' }: Kept) =>
  timeOf(loaded)! > time && fields.some(([path, value]) => !isSame(at(record, path), value))

/** What outlasts the end of the app, without the fields that must not. */
export const keptOf = (forms: Typed[], secrets: Set<string>): Kept[] =>
  forms
    .map((typed) => {
      const { record, before, loaded, form, kept } = typed
      const fields = changed(typed).filter(([path]) => !secrets.has(path.at(-1)!))
      return {
        form: record ? form() : kept!.form,
        fields,
        time: record ? timeOf(before?.()) : kept!.time,
        opened: record ? loaded && fields.map(([path]): Changes[0] => [path, at(before!()!, path)]) : kept!.opened,
        before: record ? loaded && changesIn(before!()!, loaded) : kept!.before,
        aside: record ? asidesIn(record, secrets) : kept!.aside,
      }
    })
    .filter(({ fields }) => fields.length)

const keptChange = (forms: Typed[], record: object, field: string) =>
  forms
    .flatMap(({ record: held, kept }) =>
      kept?.fields.filter(([path]) => path.at(-1) === field && toRaw(at(held, path.slice(0, -1))) === toRaw(record)),
    )
    .find(Boolean)

/** Whether the user had changed this field of a record, or a part of one, when the phone ended the app. */
export const isKept = (forms: Typed[], record: object, field: string) => !!keptChange(forms, record, field)

/** Whoever was typing in a field when the phone ended the app has never left it: `leave` does what follows then. */
export function leaveKept(forms: Typed[], record: object, field: string, leave: () => unknown) {
  const change = keptChange(forms, record, field)
  if (!change) return
  leave()
  change[1] = (record as Fields)[field]
}

/** Waits for its form. */
export const unclaimed = (kept: Kept): Typed => ({ form: () => kept.form, kept })

export function putBack(record: object, fields: Changes = []) {
  for (const [path, value] of fields) {
    let part = record as Fields
    for (const name of path.slice(0, -1)) {
      if (!isPart(part[name])) part[name] = {}
      part = part[name] as Fields
    }
    const name = path.at(-1)!
    if (!isSame(part[name], value)) part[name] = value
  }
}

/**
 * Takes what others have changed since into a form and into `before`, what it was opened with. What was typed stays, as
 * does what had stood there. Of one that only begins, as a form for new records loads it, nothing is taken.
 */
export function takeIn(record: object, before: object, found: object) {
  const own = new Set(differences(record, before).map(String))
  const others = differences(found, before).filter((path) => !own.has(String(path)))
  if (others.some((path) => path.at(-1) === 'id' && isBlank(at(found, path)))) return
  const changes = others.map((path): Changes[0] => [path, at(found, path)])
  for (const one of [record, before]) putBack(one, changes)
}

/** What the fields of a record that was loaded anew said when they were opened. A save without an answer may have stored them. */
export const openedIn = (record: object, { fields, opened = [] }: Kept) => {
  const stored = fields.filter(([path, value]) => isSame(at(record, path), value)).map(([path]) => String(path))
  return opened.filter(([path]) => !stored.includes(String(path)))
}

/** The record as it will be with what was kept. */
export function withKept(record: object, { before, fields }: Kept) {
  const whole = copy(record)
  for (const changes of [before, fields]) putBack(whole, changes)
  return whole
}

/** Whether a record, or the one of which it is a part, is that of another form. */
export const isHeld = (record: object, forms: Typed[]) =>
  forms.some(
    ({ record: held }) => held && [held, ...Object.values(toRaw(held))].some((part) => toRaw(part) === toRaw(record)),
  )
