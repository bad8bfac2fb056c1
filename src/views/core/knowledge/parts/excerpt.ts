const mark = '#dornax#'
const longest = 200
/** Where the keyword stands in an excerpt from the middle of a text. */
const lead = 99

interface Excerpt {
  before: string
  /** The keyword as it was found; empty where it was not. */
  hit: string
  after: string
}

/** Some characters of a text around the first place where a keyword stands. */
export function excerpt(text: string | null | undefined, keyword: string): Excerpt {
  const whole = text ?? ''
  const place = keyword ? whole.toLowerCase().indexOf(keyword.toLowerCase()) : -1
  const start = place > lead ? place - lead : 0
  const part = whole.slice(start, start + longest)
  if (place < 0) return { before: part, hit: '', after: '' }
  const end = place - start + keyword.length
  return { before: part.slice(0, place - start), hit: part.slice(place - start, end), after: part.slice(end) }
}

/** The same of an entry's text; nothing where the keyword does not occur in it. */
export function textExcerpt(contentText: string | null | undefined, keyword: string): Excerpt | undefined {
  const text = contentText ?? ''
  const found = excerpt(text.slice(text.includes(mark) ? text.indexOf(mark) + mark.length : 0), keyword)
  return found.hit ? found : undefined
}
