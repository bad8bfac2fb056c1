import { parentPort, Worker, workerData } from 'node:worker_threads'
import { officeRows, type Rows } from './office'

export interface Shown {
  title: string
  type: string
  /** Where the file itself is fetched. */
  source: string
  /** What is in it; nothing for a picture, which the browser fetches by itself. */
  bytes?: Uint8Array
}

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

function contentOf({ type, source, bytes }: Shown) {
  if (!bytes) return `<img src="${source}" alt="">`
  if (type === 'txt') return `<p>${escape(textOf(bytes))}</p>`
  return table(officeRows(bytes)) || `<p>该文件不能在线查看，<a href="${source}" download>下载后查看</a></p>`
}

export const pageOf = (shown: Shown) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escape(shown.title)}</title>
<style>
body{margin:0;min-height:100vh;background:#e9ebef;font:16px/1.7 system-ui,sans-serif;color:#1f2329}
main{max-width:800px;margin:auto;padding:20px 18px;background:#fff;min-height:calc(100vh - 40px);overflow-wrap:anywhere}
p{margin:0 0 .6em;white-space:pre-wrap}
table{width:100%;border-collapse:collapse;table-layout:fixed;margin-bottom:-1px}td{border:1px solid #c9ced8;padding:4px 8px}
img{display:block;max-width:100%;margin:auto}
a{color:#2463d1}
</style><main>${contentOf(shown)}</main></html>`

const patience = 10_000

/**
 * The same, while others are served: a large document takes its time. The built file of this module is its own worker, so
 * it shares no code with the rest of the server.
 */
export function pageMeanwhile(shown: Shown): Promise<string> {
  if (import.meta.url.endsWith('.ts')) return Promise.resolve(pageOf(shown))
  return new Promise((resolve, reject) => {
    const worker = new Worker(new URL(import.meta.url), {
      workerData: shown,
      resourceLimits: { maxOldGenerationSizeMb: 512 },
    })
    const timer = setTimeout(() => void worker.terminate(), patience)
    worker.on('message', resolve)
    worker.on('error', reject)
    worker.on('exit', () => {
      clearTimeout(timer)
      reject(new Error('The document took too long'))
    })
  })
}
if (workerData?.source) parentPort?.postMessage(pageOf(workerData as Shown))
