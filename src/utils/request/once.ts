import { keepTyped, topPage } from '@/platform/pages'
import { readSave } from '../readJson'
import { succeeded } from './succeeded'
import type { ApiResponse, RequestOptions } from './types'

type Save = Pick<RequestOptions, 'once' | 'header'> & { method: string; url: string; data?: unknown }

interface Form {
  /** The record as it was opened. */
  before?: object
  /** It makes one record, whatever the user changes after a lost reply. */
  single?: boolean
}

/** What is being sent as one: a second try repeats all its calls, those too that were answered the first time. */
let form: (Form & { keys: Record<string, string>; said: string[]; places: string[] }) | undefined

export const newKey = () => Date.now().toString(36) + Math.random().toString(36).slice(2)
/** Servers tell the same number now as a number, now as a text. */
const textOf = (value: unknown) =>
  JSON.stringify(value ?? '', (_, part) => (typeof part === 'number' ? String(part) : part))

/** Tells texts apart. They may hold a password, and this lies in the browser's history. */
function digest(text: string) {
  let [one, other] = [1, 2]
  for (let place = 0; place < text.length; place++) {
    const code = text.charCodeAt(place)
    one = Math.imul(one ^ code, 0x9e3779b1) ^ (one >>> 15)
    other = Math.imul(other ^ code, 0x5f356495) ^ (other >>> 13)
  }
  return (one >>> 0).toString(36) + (other >>> 0).toString(36)
}

/** What a body says, by field; records within it count too, which some calls send as texts. */
function fieldsOf(body: unknown, found = new Map<string, string>()) {
  const record = typeof body === 'string' && body.startsWith('{') ? readSave(body) : body
  if (typeof record !== 'object' || Array.isArray(record)) return found
  for (const [name, value] of Object.entries(record ?? {})) {
    found.set(name, (found.get(name) ?? '') + textOf(value))
    fieldsOf(value, found)
  }
  return found
}

function idsIn(body: unknown): string[] {
  const record = typeof body === 'string' && body.startsWith('{') ? readSave(body) : body
  if (typeof record !== 'object' || record === null) return []
  const { id } = record as { id?: unknown }
  return [...(id ? [String(id)] : []), ...Object.values(record).flatMap(idsIn)]
}

/** While a form is being sent, another call may go out that says nothing of its record. */
function isAbout(before: object, data: unknown) {
  const ids = idsIn(data)
  return !ids.length || idsIn(before).some((id) => ids.includes(id))
}

/** A form gives an empty value to what the record lacks; others may have filled it in since. */
const isBlank = (text: string) => /^("")+$/.test(text)
/** What is only taken over from another record begins a new one, with an empty id or 0. */
const isStored = (fields: Map<string, string>) => /[^"0]/.test(fields.get('id') ?? '')

/** The fields that were said to be changed in a record as it was opened: changed back after a lost reply, they still are. */
const told = new WeakMap<object, Set<string>>()

/** Lets the server keep what others have changed in a record since it was opened: see `ownPart` in `server/core`. */
function changes(data: unknown) {
  const { before } = form ?? {}
  const then = fieldsOf(before)
  if (!before || !isStored(then) || !isAbout(before, data)) return undefined
  const changed = told.get(before) ?? new Set()
  told.set(before, changed)
  for (const [name, text] of fieldsOf(data))
    if (then.has(name) ? text !== then.get(name) : !isBlank(text)) changed.add(name)
  return { changed: String([...changed]), seen: then.get('updateTime') }
}

/** Keys of the page's calls to one address that nobody has answered yet. They lie with the others and last as long. */
function unansweredIn(keys: Record<string, string>, { method, url }: Save) {
  const place = `to ${digest(`${method} ${url}`)}`
  const find = () => (keys[place] ? keys[place].split(',') : [])
  const set = (left: string[]) => (left.length ? (keys[place] = String(left)) : delete keys[place])
  return {
    place,
    others: (own: unknown[]) => find().filter((key) => !own.includes(key)),
    add: (key: string) => set([...find().filter((other) => other !== key), key]),
    remove: (key: string) => set(find().filter((other) => other !== key)),
  }
}

/**
 * Lets whatever changes something be done once. Where only the reply was lost, the user taps again: a call that says the
 * same then goes out under the same key, also after a reload, and `server/core/once.ts` answers as it did the first time.
 * Once an answer has come, the same call is another save. The key travels in the query, where any server may pass it over.
 */
export function keyed(save: Save) {
  const { method, url, data, header, once: isSave = method !== 'get' } = save
  // What comes of signing in is kept nowhere.
  if (!isSave || header?.isToken === false) return undefined
  const { keys, said, single } = form ?? { keys: topPage()?.keys ?? {}, said: undefined }
  let text = digest(`${method} ${url} ${textOf(typeof isSave === 'string' ? isSave : data)}`)
  // What one form says twice is meant twice.
  while (said?.includes(text)) text += '+'
  said?.push(text)
  const isNew = !keys[text]
  const saveKey = (keys[text] ??= newKey())
  const unanswered = unansweredIn(keys, save)
  form?.places.push(unanswered.place)
  // Where one of them was stored, what was changed since would make a second record.
  const isNewRecord = single && method === 'post' && !(data as { id?: unknown } | undefined)?.id
  const former = isNewRecord ? unanswered.others(said!.map((one) => keys[one])) : []
  unanswered.add(saveKey)
  // A phone may end the app before the answer comes: what is sent after a restart is the same again.
  if (isNew) keepTyped()
  const answered = () => {
    unanswered.remove(saveKey)
    if (!said && keys[text] === saveKey) delete keys[text]
  }
  return { marks: { saveKey, former: String(former) || undefined, ...changes(data) }, answered }
}

/** Sends a form, of one call or several, as one save. */
export async function once<Reply extends ApiResponse>(send: () => Promise<Reply>, about: Form = {}) {
  const own = { keys: topPage()?.keys ?? {}, said: [] as string[], places: [] as string[], ...about }
  form = own
  try {
    const reply = await send()
    // What comes next on a page that stays open is another record.
    if (succeeded(reply)) for (const name of [...own.said, ...own.places]) delete own.keys[name]
    return reply
  } finally {
    if (form === own) form = undefined
  }
}
