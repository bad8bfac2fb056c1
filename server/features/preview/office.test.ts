// @vitest-environment node
import { deflateRawSync } from 'node:zlib'
import { expect, test } from 'vitest'
import { officeRows } from './office'

/** An archive as office programs write them: local headers, packed texts, a directory at the end. */
function archive(texts: Record<string, string>): Uint8Array {
  const files: Buffer[] = []
  const directory: Buffer[] = []
  // Where the next local header begins; the directory entry needs it to point back at its file.
  let offset = 0
  for (const [name, text] of Object.entries(texts)) {
    const content = deflateRawSync(text)
    const local = Buffer.alloc(30)
    local.writeUInt32LE(0x04034b50)
    local.writeUInt16LE(name.length, 26)
    const entry = Buffer.alloc(46)
    entry.writeUInt32LE(0x02014b50)
    // Method 8 is deflate, matching deflateRawSync; the packed size follows at 20 and the place of
    // the local header at 42.
    entry.writeUInt16LE(8, 10)
    entry.writeUInt32LE(content.length, 20)
    entry.writeUInt16LE(name.length, 28)
    entry.writeUInt32LE(offset, 42)
    files.push(local, Buffer.from(name), content)
    directory.push(entry, Buffer.from(name))
    offset += 30 + name.length + content.length
  }
  const end = Buffer.alloc(22)
  end.writeUInt32LE(0x06054b50)
  // By now `offset` has passed the last file, which is where the directory starts.
  end.writeUInt32LE(offset, 16)
  return Buffer.concat([...files, ...directory, end])
}

const made = (xml: string, name = 'word/document.xml') => ({ [name]: xml })

// The third file is small when packed, but its 100,000 cells each name the same text of 1,000,000
// signs, which would be 100,000,000,000 signs if written out.
test.each([
  ['paragraphs that never end', made('<w:p>'.repeat(3_000_000))],
  ['tags that never end', made('<'.repeat(15_000_000))],
  [
    'one long text in many cells',
    {
      ...made(`<si><t>${'长'.repeat(1_000_000)}</t></si>`, 'xl/sharedStrings.xml'),
      ...made(`<row>${'<c t="s"><v>0</v></c>'.repeat(100_000)}</row>`, 'xl/worksheets/sheet1.xml'),
    },
  ],
])('gives up on a file of %s, which would keep the server busy for hours', (_, texts) => {
  expect(officeRows(archive(texts))).toEqual([])
})

// In Word, the paragraph inside a table cell must not open a row of its own. In Excel, the 0 in A1
// names the first shared text, B1 is empty but keeps its column, and the 36 in C1 is taken as it
// stands.
test.each([
  [
    'Word',
    {
      'word/document.xml':
        '<w:p w:x="1"><w:r><w:t>情况 &lt;说明&gt;</w:t></w:r></w:p>' +
        '<w:tbl><w:tr><w:tc><w:p><w:t>姓名</w:t></w:p></w:tc><w:tc><w:p><w:t>林晓雯</w:t></w:p></w:tc></w:tr></w:tbl>',
    },
    [['情况 <说明>'], ['姓名', '林晓雯']],
  ],
  [
    'Excel',
    {
      'xl/sharedStrings.xml': '<sst><si><t>楼栋</t></si></sst>',
      'xl/worksheets/sheet1.xml':
        '<row r="1"><c r="A1" t="s"><v>0</v></c><c r="B1" s="2"/><c r="C1"><v>36</v></c></row>',
    },
    [['楼栋', '', '36']],
  ],
  ['anything else', { 'x.txt': 'x' }, []],
])('reads what is written in %s', (_, texts, rows) => {
  expect(officeRows(archive(texts))).toEqual(rows)
})
