import { toRaw } from 'vue'

type Fields = Record<string, unknown>

/** What the phone keeps of a form. */
export interface Kept {
  form: string
  /** What the user has changed; an emptied field has no value. */
  fields: [name: string, value?: unknown][]
  /** The record as it was loaded. */
  before?: object
}

/** A form of a page. */
export interface Typed {
  form: () => string
  /** None while the form isn't there: not built again yet after a restart, say. */
  record?: object
  before?: () => object | undefined
  /** The record as it was sent, where the page stays open: the server has it so. */
  sent?: object
  /** What the record said, by field, at the user's first tap: until then a form fills in by itself what it knows. */
  begun?: Map<string, string>
  /** What was there already when the form was built. */
  kept?: Kept
}

const text = (value: unknown) => (value === undefined || value === null || value === '' ? '' : JSON.stringify(value))

export function begin(forms: Typed[]) {
  for (const typed of forms)
    if (typed.record) typed.begun ??= new Map(Object.entries(typed.record).map(([name, value]) => [name, text(value)]))
}

const loadedIn = ({ before, sent }: Typed) => (before ? (sent ?? before()) : undefined)

/** What the user has changed in a form, unless it says again what was loaded. */
function changed(typed: Typed): Kept['fields'] {
  const { record, begun, kept } = typed
  if (!record) return kept?.fields ?? []
  const now = record as Fields
  const loaded = loadedIn(typed) as Fields | undefined
  const isKept = new Set(kept?.fields.map(([name]) => name))
  const isChanged = (name: string) => isKept.has(name) || (begun && text(now[name]) !== (begun.get(name) ?? ''))
  return [...new Set([...Object.keys(now), ...(begun?.keys() ?? []), ...isKept])]
    .filter((name) => isChanged(name) && !(loaded && text(now[name]) === text(loaded[name])))
    .map((name) => (now[name] === undefined ? [name] : [name, now[name]]))
}

export const isTyped = (forms: Typed[]) => forms.some((typed) => changed(typed).length > 0)

/** What outlasts the end of the app, without the fields that must not. */
export const keptOf = (forms: Typed[], secrets: Set<string>): Kept[] =>
  forms
    .map((typed) => ({
      form: typed.record ? typed.form() : typed.kept!.form,
      fields: changed(typed).filter(([name]) => !secrets.has(name)),
      before: typed.record ? loadedIn(typed) : typed.kept!.before,
    }))
    .filter(({ fields }) => fields.length)

export function putBack(record: object, { fields }: Kept) {
  for (const [name, value] of fields)
    if (text((record as Fields)[name]) !== text(value)) (record as Fields)[name] = value
}

/** Whether a record, or the one of which it is a part, is that of another form. */
export const isHeld = (record: object, forms: Typed[]) =>
  forms.some(
    ({ record: held }) => held && [held, ...Object.values(toRaw(held))].some((part) => toRaw(part) === toRaw(record)),
  )
