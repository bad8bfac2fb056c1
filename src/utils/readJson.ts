/** What a text holds; nothing where it is missing or broken. */
export function readJson<Value>(text: string | null | undefined): Value | undefined {
  try {
    return text ? (JSON.parse(text) as Value) : undefined
  } catch {
    return undefined
  }
}
