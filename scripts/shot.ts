/*
 * Takes a picture of one page of the running app at a phone's size and saves it as a PNG, or hands
 * over to `takeSheets` for many pages. The options choose one of three ways, and the first two end
 * the process themselves, so the Chromium part at the bottom runs only when neither applies. Both
 * engines sign in first, then set the care look, then open the page by its hash, because the page
 * has to load with those already in place.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { chromiumPath, smallPhone } from '../tests/support/browser.ts'
import { hasIphone, openIphone } from '../tests/support/iphone.ts'
import { signIn } from '../tests/support/session.ts'
import { takeSheets } from './sheets/index.ts'

// npm run shot -- <page path>[?query] [--as account] [--port 8080] [--out file.png] [--care] [--full] [--wait ms]
// npm run shot -- --sheets [part of a path] [--look small|care|type|wide|iphone] [--anew]: all pages side by side.
// With --iphone in the engine of iPhones (Debian's webkit2gtk-driver and xvfb).
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    port: { type: 'string', default: process.env.PORT ?? '8080' },
    out: { type: 'string' },
    care: { type: 'boolean' },
    full: { type: 'boolean' },
    iphone: { type: 'boolean' },
    width: { type: 'string', default: '360' },
    wait: { type: 'string', default: '800' },
    sheets: { type: 'boolean' },
    look: { type: 'string' },
    anew: { type: 'boolean' },
  },
})

if (values.sheets) {
  await takeSheets(positionals[0] ?? '', values.look, Boolean(values.anew))
  process.exit()
}

/**
 * The hash route below adds its own slash, so a leading one is dropped.
 */
const path = (positionals[0] ?? '').replace(/^\//, '')
/**
 * `views/core/demo/index?part=files` becomes `shots/views-core-demo-index.png`. The query is left
 * out of the name, so pictures of two parts of one page overwrite each other unless `--out` is
 * given.
 */
const out = values.out ?? `shots/${path.split('?')[0]!.replace(/\W+/g, '-') || 'home'}.png`
const address = `http://127.0.0.1:${values.port}`
// A page scrolls inside itself: a tall window shows all of it.
const viewport = { width: Number(values.width), height: values.full ? 2400 : 720 }

if (values.iphone) {
  if (!hasIphone) throw new Error('Please run: apt-get install -y --no-install-recommends webkit2gtk-driver xvfb')
  const phone = await openIphone(viewport)
  try {
    if (values.as) await phone.signIn(address, values.as)
    if (values.care) await phone.run("localStorage.setItem('care', ' care')")
    await phone.open(`${address}/#/${path}`)
    const isLoading = () => phone.run<boolean>("return document.querySelector('.page-loading') !== null")
    // Polls for at most 100 rounds with 100 ms between them, then goes on even if the page is
    // still loading.
    for (let tries = 0; tries < 100 && (await isLoading()); tries++) await setTimeout(100)
    await setTimeout(Number(values.wait) + 1000)
    // `writeFileSync` makes no folders, whereas Playwright's `screenshot` below makes them itself.
    mkdirSync(dirname(out), { recursive: true })
    writeFileSync(out, await phone.picture())
    for (const fault of await phone.faults()) console.error('page error:', fault)
  } finally {
    await phone.close()
  }
  console.warn(out)
  process.exit()
}

const browser = await chromium.launch({ executablePath: chromiumPath() })
const page = await browser.newPage({ ...smallPhone, viewport })
page.on('pageerror', (error) => console.error('page error:', error.message))
page.on('console', (message) => message.type() === 'error' && console.error('console:', message.text()))

// Opens a plain file of the app first: it shows whether the server answers and puts the page on
// the app's origin, whose localStorage the care look needs.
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
