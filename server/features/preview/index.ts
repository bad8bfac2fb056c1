import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { officeRows, type Rows } from './office'

const escape = (text: string) => text.replaceAll(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Texts from older computers are in the national encoding. */
function textOf(bytes: Uint8Array) {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return new TextDecoder('gb18030').decode(bytes)
  }
}

const table = (rows: Rows) =>
  rows
    .map((cells) =>
      cells.length === 1
        ? `<p>${escape(cells[0]!)}</p>`
        : `<table><tr>${cells.map((cell) => `<td>${escape(cell)}</td>`).join('')}</tr></table>`,
    )
    .join('')

const page = (title: string, content: string) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escape(title)}</title>
<style>
body{margin:0;min-height:100vh;background:#e9ebef;font:16px/1.7 system-ui,sans-serif;color:#1f2329}
main{max-width:800px;margin:auto;padding:20px 18px;background:#fff;min-height:calc(100vh - 40px);overflow-wrap:anywhere}
p{margin:0 0 .6em;white-space:pre-wrap}
table{width:100%;border-collapse:collapse;table-layout:fixed;margin-bottom:-1px}td{border:1px solid #c9ced8;padding:4px 8px}
img{display:block;max-width:100%;margin:auto}
a{color:#2463d1}
</style><main>${content}</main></html>`

/** Shows stored files as pages: pictures, PDF, texts and what is written in office documents. */
export default (server: Server) => {
  server.preview.get('onlinePreview', ({ query, origin }) => {
    const address = Buffer.from(query.url ?? '', 'base64').toString('utf8')
    const file = server.files.find(decodeURIComponent(address.split(/[?#]/)[0]!.split('/').at(-1)!))
    if (!file) throw refuse('文件不存在', 404)
    const { record, bytes } = file
    const source = `${origin}/api${record.url}`
    const save = `<p>该文件不能在线查看，<a href="${source}" download>下载后查看</a></p>`
    if (record.fileType === 'pdf') {
      const viewer = `/hybrid/html/pdf.html?url=${encodeURIComponent(source)}`
      return new Response(null, { status: 302, headers: { Location: viewer } })
    }
    const content = /^(png|jpe?g|gif|webp|bmp)$/.test(record.fileType)
      ? `<img src="${source}" alt="">`
      : record.fileType === 'txt'
        ? `<p>${escape(textOf(bytes))}</p>`
        : table(officeRows(bytes)) || save
    return new Response(page(record.originName, content), {
      headers: {
        'Content-Type': 'text/html; charset=utf-8',
        'Content-Security-Policy': "default-src 'none'; img-src *; style-src 'unsafe-inline'",
      },
    })
  })
}
