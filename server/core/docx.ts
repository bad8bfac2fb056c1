/** Documents to print, made when the server starts. */
const escape = (text: string) => text.replaceAll(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`)

const paragraph = (text: string, place: number) => {
  const heading = place === 0
  const look = `<w:pPr><w:jc w:val="${heading ? 'center' : 'left'}"/><w:spacing w:line="480" w:after="240"/></w:pPr>`
  const font = `<w:rPr>${heading ? '<w:b/>' : ''}<w:sz w:val="${heading ? 40 : 28}"/></w:rPr>`
  return `<w:p>${look}<w:r>${font}<w:t xml:space="preserve">${escape(text)}</w:t></w:r></w:p>`
}

const head = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'
const schemas = 'http://schemas.openxmlformats.org'
const office = 'application/vnd.openxmlformats-'

const parts = (lines: string[]): [name: string, text: string][] => [
  [
    '[Content_Types].xml',
    `${head}<Types xmlns="${schemas}/package/2006/content-types"><Default Extension="rels" ContentType="${office}package.relationships+xml"/><Override PartName="/word/document.xml" ContentType="${office}officedocument.wordprocessingml.document.main+xml"/></Types>`,
  ],
  [
    '_rels/.rels',
    `${head}<Relationships xmlns="${schemas}/package/2006/relationships"><Relationship Id="rId1" Type="${schemas}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
  ],
  [
    'word/document.xml',
    `${head}<w:document xmlns:w="${schemas}/wordprocessingml/2006/main"><w:body>${lines.map(paragraph).join('')}</w:body></w:document>`,
  ],
]

function checksum(bytes: Buffer) {
  let sum = -1
  for (const byte of bytes) {
    sum ^= byte
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0)
  }
  return ~sum >>> 0
}

/** An archive whose entries are not packed. */
function archive(entries: [name: string, text: string][]) {
  const files: Buffer[] = []
  const directory: Buffer[] = []
  let at = 0
  for (const [name, text] of entries) {
    const [path, content] = [Buffer.from(name), Buffer.from(text)]
    const about = Buffer.alloc(26)
    // Version 2.0, names in UTF-8, the first day of 2020.
    about.writeUInt16LE(20, 0)
    about.writeUInt16LE(0x0800, 2)
    about.writeUInt16LE(0x5021, 8)
    about.writeUInt32LE(checksum(content), 10)
    about.writeUInt32LE(content.length, 14)
    about.writeUInt32LE(content.length, 18)
    about.writeUInt16LE(path.length, 22)
    const place = Buffer.alloc(14)
    place.writeUInt32LE(at, 10)
    const file = Buffer.concat([Buffer.from('PK\x03\x04'), about, path, content])
    directory.push(Buffer.concat([Buffer.from('PK\x01\x02\x14\x00'), about, place, path]))
    files.push(file)
    at += file.length
  }
  const listed = Buffer.concat(directory)
  const end = Buffer.alloc(18)
  end.writeUInt16LE(entries.length, 4)
  end.writeUInt16LE(entries.length, 6)
  end.writeUInt32LE(listed.length, 8)
  end.writeUInt32LE(at, 12)
  return Buffer.concat([...files, listed, Buffer.from('PK\x05\x06'), end])
}

/** A text document: its heading, then its paragraphs. */
export const docx = (lines: string[]) => new Uint8Array(archive(parts(lines)))
