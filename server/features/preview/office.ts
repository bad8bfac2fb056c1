import { textsOf } from './zip'

const entities: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }
const plain = (xml: string) =>
  xml.replaceAll(/<[^>]*>/g, '').replaceAll(/&(\w+);/g, (whole, name: string) => entities[name] ?? whole)

const pieces = (xml: string, tag: string) =>
  [...xml.matchAll(new RegExp(`<${tag}(?:\\s[^>]*)?>(.*?)</${tag}>`, 'gs'))].map((match) => match[1]!)

/** Rows of cells; a paragraph is a row of one cell. */
export type Rows = string[][]

function wordRows(xml: string): Rows {
  const blocks = xml.match(/<w:tbl>.*?<\/w:tbl>|<w:p[ >].*?<\/w:p>/gs) ?? []
  return blocks.flatMap((block) =>
    block.startsWith('<w:tbl>')
      ? pieces(block, 'w:tr').map((row) => pieces(row, 'w:tc').map(plain))
      : [[plain(block.replaceAll(/<w:(tab|br)\b[^>]*>/g, ' '))]],
  )
}

function sheetRows(xml: string, shared: string[]): Rows {
  return pieces(xml, 'row').map((row) =>
    [...row.matchAll(/<c\b([^>]*?)(?:\/>|>(.*?)<\/c>)/gs)].map(([, attributes = '', cell = '']) => {
      const value = plain(pieces(cell, 'v')[0] ?? pieces(cell, 'is')[0] ?? '')
      return /\bt="s"/.test(attributes) ? (shared[Number(value)] ?? '') : value
    }),
  )
}

function rowsOf(file: Uint8Array): Rows {
  const texts = textsOf(
    file,
    /^(word\/document|xl\/sharedStrings|xl\/worksheets\/sheet\d+|ppt\/slides\/slide\d+)\.xml$/,
  )
  const shared = pieces(texts.get('xl/sharedStrings.xml') ?? '', 'si').map(plain)
  return [...texts]
    .filter(([name]) => name !== 'xl/sharedStrings.xml')
    .sort(([one], [other]) => one.localeCompare(other, 'en', { numeric: true }))
    .flatMap(([name, xml]) => {
      if (name.startsWith('word/')) return wordRows(xml)
      return name.startsWith('xl/') ? sheetRows(xml, shared) : pieces(xml, 'a:p').map((line) => [plain(line)])
    })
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
