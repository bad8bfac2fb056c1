import { topPage } from '@/platform/pages'
import { succeeded } from './succeeded'
import type { ApiResponse } from './types'

type Save = { method: string; url: string; data?: unknown }

let sending: ((save: Save) => object) | undefined

/** What a call tells besides its data while a form is being sent. In the query any server may pass it over. */
export const marksOf = (save: Save) => (save.method === 'get' ? undefined : sending?.(save))

const newKey = () => Date.now().toString(36) + Math.random().toString(36).slice(2)
const textOf = (value: unknown) => JSON.stringify(value ?? '')

/** Lets the server keep what others have changed in a record since it was opened: see `ownPart` in `server/core`. */
function changes(data: unknown, before: unknown) {
  const [now, then] = [data, before] as (Record<string, unknown> | undefined)[]
  if (!now?.id || String(now.id) !== String(then?.id)) return undefined
  const changed = Object.keys(now).filter((name) => textOf(now[name]) !== textOf(then![name]))
  return { changed: String(changed), seen: then!.updateTime ?? '' }
}

/**
 * Sends a form so that what it saves is done once. Where only the reply was lost, the user taps again: the same text
 * then goes out under the same key, also after a reload, and `server/core/once.ts` answers as it did the first time.
 * A changed text is another save, and after success so is the same one. `before` is the record as it was opened.
 */
export async function once<Reply extends ApiResponse>(send: () => Promise<Reply>, before?: object) {
  const keys = topPage()?.keys ?? {}
  const sent = new Set<string>()
  const mark = (save: Save) => {
    const text = `${save.method} ${save.url} ${textOf(save.data)}`
    sent.add(text)
    return { saveKey: (keys[text] ??= newKey()), ...(save.method === 'put' && changes(save.data, before)) }
  }
  sending = mark
  try {
    const reply = await send()
    if (succeeded(reply)) for (const text of sent) delete keys[text]
    return reply
  } finally {
    if (sending === mark) sending = undefined
  }
}
