/** What can be chosen comes from pages, dictionaries and code tables alike, each with field names of its own. */
export type Entry = Record<string, unknown>
/** A model of it takes `default: undefined`: Vue would turn an absent boolean into false, which is a key. */
export type Key = string | number | boolean

export const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

const asText = (key: unknown) => String(typeof key === 'boolean' ? Number(key) : (key ?? ''))

/** Servers send the same key as a number here and as text there. */
export const sameKey = (one: unknown, other: unknown) => asText(one) === asText(other)

/** Several keys travel as one text joined by ",", or as a list. */
export function toKeys(value: unknown): unknown[] {
  if (Array.isArray(value)) return value
  return isEmpty(value) ? [] : asText(value).split(',')
}

/** What a list calls a key, or each of several joined by ",". */
export function nameIn(entries: readonly object[] | undefined, value: unknown, id: string, names: string) {
  const nameOf = (key: unknown) =>
    (entries as readonly Entry[] | undefined)?.find((entry) => sameKey(entry[id], key))?.[names]
  return nameOf(value) ?? toKeys(value).map(nameOf).filter(Boolean).join('、')
}
