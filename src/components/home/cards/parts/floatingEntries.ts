import { request, succeeded } from '@/utils/request'
import type { FloatingMenuEntry, FloatingMenuSettings } from '../../cards'

type Values = Record<string, unknown>

const withMarkup = (entry: FloatingMenuEntry) => ({
  ...entry,
  content: entry.content.replaceAll('&', '<').replaceAll('@', '>'),
})

const escaped = (value: unknown) =>
  String(value ?? '')
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')

/** Puts a value in place of the first `${name}` of each field; later ones stay. */
function fill(content: string, values: Values) {
  const filled = new Set<string>()
  return content.replace(/\$\{(.+?)\}/g, (mark, name: string) => {
    if (filled.has(name) || !Object.hasOwn(values, name)) return mark
    filled.add(name)
    return escaped(values[name])
  })
}

/** Entries as they are written in the configuration, with their marks still in the text. */
export const configuredEntries = ({ list }: FloatingMenuSettings) => (list ?? []).map(withMarkup)

/** The entries with the server's values in them, or those that it sends in their place. */
export async function fetchedEntries(entries: FloatingMenuEntry[], { api }: FloatingMenuSettings) {
  if (!api?.api) return entries
  const call = api.method === 'post' ? request.post : request.get
  const reply = await call<unknown>(api.api, api.query ?? {}, { isPrompt: false }).catch(() => undefined)
  if (!succeeded(reply) || !reply?.data) return entries
  if (api.dataType === 'Array') return Array.isArray(reply.data) ? (reply.data as FloatingMenuEntry[]) : entries
  const values = (Array.isArray(reply.data) ? reply.data[0] : reply.data) as Values | undefined
  return entries.map((entry) => ({ ...entry, content: fill(entry.content, values ?? {}) }))
}
