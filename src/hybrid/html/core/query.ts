/** Texts arrive in the legacy percent form (`%u5730`) or as UTF-8 escapes; a "%" that escapes nothing stays. */
function decode(text: string): string {
  return text.replace(/%u([\da-f]{4})|(?:%[\da-f]{2})+/gi, (escaped, code?: string) => {
    if (code) return String.fromCharCode(Number.parseInt(code, 16))
    try {
      return decodeURIComponent(escaped)
    } catch {
      return escaped.replace(/%(..)/g, (_, byte: string) => String.fromCharCode(Number.parseInt(byte, 16)))
    }
  })
}

/** What the page was opened with. A value that the opener had not got is absent. */
export function readQuery(search = location.search): Partial<Record<string, string>> {
  const query: Partial<Record<string, string>> = {}
  for (const piece of search.replace(/^\?/, '').split('&')) {
    const equals = piece.indexOf('=')
    const value = equals < 0 ? '' : decode(piece.slice(equals + 1))
    if (value && value !== 'undefined') query[piece.slice(0, equals)] = value
  }
  return query
}
