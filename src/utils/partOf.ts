/** Tells whether a text has this in it, whatever the case of its letters: phones begin what is typed with a capital. */
export function partOf(part: string) {
  const lower = part.toLowerCase()
  // Most words here know no case. To change that of each text would hold up a long list.
  const hasCase = lower !== part.toUpperCase()
  return (value: unknown) =>
    (typeof value === 'string' || typeof value === 'number') &&
    (hasCase ? String(value).toLowerCase() : String(value)).includes(lower)
}
