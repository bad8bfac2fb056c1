import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { chromiumPath, smallPhone } from '../tests/support/browser.ts'
import { signIn } from '../tests/support/session.ts'

// npm run shot -- <page path>[?query] [--as account] [--port 8080] [--out file.png] [--care] [--full] [--wait ms]
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    port: { type: 'string', default: process.env.PORT ?? '8080' },
    out: { type: 'string' },
    care: { type: 'boolean' },
    full: { type: 'boolean' },
    width: { type: 'string', default: '360' },
    wait: { type: 'string', default: '800' },
  },
})

const path = (positionals[0] ?? '').replace(/^\//, '')
const out = values.out ?? `shots/${path.split('?')[0]!.replace(/\W+/g, '-') || 'home'}.png`
const address = `http://127.0.0.1:${values.port}`
// A page scrolls inside itself: a tall window shows all of it.
const viewport = { width: Number(values.width), height: values.full ? 2400 : 720 }

const browser = await chromium.launch({ executablePath: chromiumPath() })
const page = await browser.newPage({ ...smallPhone, viewport })
page.on('pageerror', (error) => console.error('page error:', error.message))
page.on('console', (message) => message.type() === 'error' && console.error('console:', message.text()))

await page.goto(`${address}/settings.js`).catch(() => {
  console.error(`No app at ${address}. Start it with: PORT=${values.port} npm run dev`)
  process.exit(1)
})
if (values.as) await signIn(page, address, values.as)
if (values.care) await page.evaluate(() => localStorage.setItem('care', ' care'))
await page.goto(`${address}/#/${path}`)
await page.waitForLoadState('networkidle')
await page.waitForTimeout(Number(values.wait))
await page.screenshot({ path: out })
await browser.close()
console.warn(out)
