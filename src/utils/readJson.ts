/** Also within a text what is null is missing, so that a default takes its place; in a list it keeps its place. */
function withoutNull(this: unknown, _name: string, value: unknown) {
  return value === null && !Array.isArray(this) ? undefined : value
}

/** What a text holds; nothing where it is missing or broken. */
export function readJson<Value>(text: string | null | undefined, part = withoutNull): Value | undefined {
  try {
    return text ? (JSON.parse(text, part) as Value) : undefined
  } catch {
    return undefined
  }
}

/** The same of a text that is to be saved: what is null there empties a field. */
export const readSave = <Value>(text: string | null | undefined) =>
  readJson<Value>(text, (_name: string, value: unknown) => value)

/** The same of a text that should hold a list: nothing else passes for one. */
export function readList<Item>(text: string | null | undefined): Item[] {
  const found = readJson<Item[]>(text)
  return Array.isArray(found) ? found : []
}
