import { topPage } from '@/platform/pages'
import { succeeded } from './succeeded'
import type { ApiResponse, RequestOptions } from './types'

type Save = Pick<RequestOptions, 'once' | 'header'> & { method: string; url: string; data?: unknown }

/** What is being sent as one: a second try repeats all its calls, those too that were answered the first time. */
let form: { keys: Record<string, string>; said: string[]; before?: object } | undefined

const newKey = () => Date.now().toString(36) + Math.random().toString(36).slice(2)
const textOf = (value: unknown) => JSON.stringify(value ?? '')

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

/** Lets the server keep what others have changed in a record since it was opened: see `ownPart` in `server/core`. */
function changes({ method, data }: Save) {
  const [now, then] = [data, form?.before] as (Record<string, unknown> | undefined)[]
  if (method !== 'put' || !now?.id || String(now.id) !== String(then?.id)) return undefined
  const changed = Object.keys(now).filter((name) => textOf(now[name]) !== textOf(then![name]))
  return { changed: String(changed), seen: then!.updateTime ?? '' }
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
  const { keys, said } = form ?? { keys: topPage()?.keys ?? {}, said: undefined }
  let text = digest(`${method} ${url} ${textOf(typeof isSave === 'string' ? isSave : data)}`)
  // What one form says twice is meant twice.
  while (said?.includes(text)) text += '+'
  said?.push(text)
  const saveKey = (keys[text] ??= newKey())
  const answered = () => {
    if (!said && keys[text] === saveKey) delete keys[text]
  }
  return { marks: { saveKey, ...changes(save) }, answered }
}

/** Sends a form, of one call or several, as one save. `before` is the record as it was opened. */
export async function once<Reply extends ApiResponse>(send: () => Promise<Reply>, before?: object) {
  const own = { keys: topPage()?.keys ?? {}, said: [] as string[], before }
  form = own
  try {
    const reply = await send()
    if (succeeded(reply)) for (const text of own.said) delete own.keys[text]
    return reply
  } finally {
    if (form === own) form = undefined
  }
}
