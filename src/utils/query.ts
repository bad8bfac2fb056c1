type QueryValue = string | number | boolean | null | undefined | readonly (string | number)[]

/** `a=1&b=x%26y`: every value encoded, lists joined by ",", absent values left out. */
export function toQuery(values: object): string {
  return Object.entries(values as Record<string, QueryValue>)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&')
}

/** A template tag for server paths: path`core/news/${id}` encodes every value as one segment. */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  return String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(String(value))))
}

/** Some values of a page's query, for the call of its list; those that are missing or empty are left out. */
export const given = (query: Record<string, string>, ...names: string[]) =>
  Object.fromEntries(names.flatMap((name) => (query[name] ? [[name, query[name]]] : [])))
