import { largestText, textsOf } from './zip'

const entities: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }
const plain = (text: string) => text.replaceAll(/&(\w+);/g, (whole, name: string) => entities[name] ?? whole)

/** Rows of cells; a paragraph is a row of one cell. */
export type Rows = string[][]

/** Each tag with the text that follows it. Looks at every sign once: a file may be made to keep the server busy. */
function* tagsOf(xml: string): Generator<[tag: string, text: string]> {
  let start = xml.indexOf('<')
  while (start >= 0) {
    const end = xml.indexOf('>', start)
    if (end < 0) return
    const next = xml.indexOf('<', end)
    yield [xml.slice(start + 1, end), xml.slice(end + 1, next < 0 ? undefined : next)]
    start = next
  }
}

/** What is written in a part of a document. `shared` are the texts that a table's cells name by their number. */
function rowsIn(xml: string, shared: string[] = []): Rows {
  const rows: Rows = []
  let inTable = false
  let isShared = false
  let room = largestText
  const write = (text: string) => {
    const row = rows.at(-1)
    if (row?.length) row.push(row.pop()! + text)
    room -= text.length
  }
  for (const [tag, text] of tagsOf(xml)) {
    const name = /^\/?[\w:]*/.exec(tag)![0]
    if (name === 'w:tbl' || name === '/w:tbl') inTable = name === 'w:tbl'
    else if (name === 'w:tr' || name === 'row') rows.push([])
    else if (name === 'si' || name === 'a:p' || (name === 'w:p' && !inTable)) rows.push([''])
    else if (name === 'w:tc' || name === 'c') {
      rows.at(-1)?.push('')
      isShared = /\bt="s"/.test(tag)
    } else if (name === 'w:tab' || name === 'w:br') write(' ')
    else if (/^(w:t|a:t|t|v)$/.test(name)) write(isShared && name === 'v' ? (shared[Number(text)] ?? '') : plain(text))
    else continue
    // What a row or cell takes beside its text.
    room -= 100
    if (room < 0) throw new RangeError('too long to be shown')
  }
  return rows
}

function rowsOf(file: Uint8Array): Rows {
  const texts = textsOf(
    file,
    /^(word\/document|xl\/sharedStrings|xl\/worksheets\/sheet\d+|ppt\/slides\/slide\d+)\.xml$/,
  )
  const shared = rowsIn(texts.get('xl/sharedStrings.xml') ?? '').map(([text]) => text!)
  return [...texts]
    .filter(([name]) => name !== 'xl/sharedStrings.xml')
    .sort(([one], [other]) => one.localeCompare(other, 'en', { numeric: true }))
    .flatMap(([, xml]) => rowsIn(xml, shared))
    .filter((row) => row.some(Boolean))
}

/** What is written in a Word, Excel or PowerPoint document of the open formats; empty when it cannot be read. */
export function officeRows(file: Uint8Array): Rows {
  try {
    return rowsOf(file)
  } catch {
    return []
  }
}
