import { timeText } from '../time'
import { succeeded } from './succeeded'
import type { ApiResponse } from './types'

const isTime = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)?$/

/**
 * An id as replies hold it, also one that travelled as text, as in a page's query. Of up to 15 digits it is a number; a
 * longer one stays text, or it would lose its last digits. It is for comparing and sending, never for counting.
 */
export const idFrom = (value: unknown) =>
  (typeof value === 'string' && /^(0|-?[1-9]\d{0,14})$/.test(value) ? Number(value) : alike(value)) as number

/** Numbers that people type: they stay as they were entered. */
const typed = ['residenceBookletId', 'yiBaoId']

/** Nobody counts with a phone number, nor with what people write, though it may be digits alone. */
const isText = /(phone|tel|mobile|name|title|content|text|remark|description|address|reason)$/i

function fieldFrom(name: string, value: unknown) {
  if (typeof value === 'number' && isText.test(name)) return String(value)
  if (/id$/i.test(name) && !typed.includes(name)) return idFrom(value)
  if (!/ids$/i.test(name)) return alike(value)
  // A text of ids joined by "," may hold a single one.
  return Array.isArray(value) ? value.map(idFrom) : typeof value === 'number' ? String(value) : alike(value)
}

/**
 * Servers write the same in different ways. The app reads it in one: ids compare with `===`, and what is null is
 * missing, so that a default takes its place. Times are written as pages show them.
 */
export function alike<Value>(value: Value): Value
export function alike(value: unknown): unknown {
  if (typeof value === 'string') return isTime.test(value) ? timeText(value) : value
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(alike)
  const fields = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(fields.map(([name, field]) => [name, fieldFrom(name, field)]))
}

const hasFields = (part: unknown, ...names: string[]): part is object =>
  typeof part === 'object' && part !== null && names.every((name) => name in part)

/**
 * A reply as pages know it. `lists` are fields of its data that hold lists, also where a server leaves them out. Who asks
 * for a page gets one, also where nothing is on it.
 */
export function replyFrom(reply: object, lists: string[] = [], asked?: unknown): object {
  const read = alike(reply)
  if (!('code' in read)) return read
  const nothing = hasFields(asked, 'current', 'size') && succeeded(read as ApiResponse) ? { total: 0, size: 0 } : null
  const { data = nothing } = read as { data?: unknown }
  const isPage = hasFields(data, 'total', 'size')
  for (const record of [data ?? []].flat() as Record<string, unknown>[])
    for (const name of isPage ? ['records'] : lists) record[name] ??= []
  return { ...read, data }
}
