import { readJson } from './readJson'

/**
 * How attachment values name their files: `image?/path` names its kind, `local?blob:…` a file that is still on the
 * phone, anything else is a server path whose ending tells the kind.
 */
type MediaKind = 'image' | 'video' | 'unknow' | (string & {})

interface MediaEntry {
  type: MediaKind
  path: string
}

const namedKind = /^.*(image|video).*\?/
// The dots stand for any character: stored values rely on it.
const endings: [MediaKind, RegExp][] = [
  ['image', /(.jpg|.jpeg|.png|.gif)$/],
  ['video', /(.mp4|.3gp|.avi|.mov)$/],
]

/** The entries of such a value: joined by one character, or in the JSON text of a list of `{ url }`. */
export function entriesOf(value: unknown, division = '|'): string[] {
  if (typeof value !== 'string' || !value) return []
  if (!isList(value)) return value.split(division)
  const files = readJson<({ url?: string } | null)[]>(value) ?? []
  return files.flatMap((file) => file?.url || [])
}
export const isList = (value: string) => value.startsWith('[')
/** The same as JSON text; nothing is the empty text. */
export const toList = (entries: string[]) =>
  entries.length ? JSON.stringify(entries.map((url) => ({ fileType: `image/${url.split('.').at(-1)}`, url }))) : ''

const afterMark = (text: string) => text.slice(text.indexOf('?') + 1)

export function parse(entry: string): MediaEntry {
  if (namedKind.test(entry)) return { type: entry.slice(0, entry.indexOf('?')), path: afterMark(entry) }
  const lower = entry.toLowerCase()
  return { type: endings.find(([, ending]) => ending.test(lower))?.[0] ?? 'unknow', path: entry }
}
