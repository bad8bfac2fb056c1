/*
 * Runs the app on a test server in Chromium, signed in as the resident, and examines the demo page
 * in one of two ways, chosen by the first argument. `photos` attaches nine large pictures to a
 * form and prints how much memory the biggest renderer takes before, during and after; `looks`
 * photographs each part and lists its small input fields. Results go to the console and to `/tmp`.
 */
import { execFileSync } from 'node:child_process'
import { writeFileSync, existsSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { chromiumPath, smallPhone } from '/work/wt/blocks/tests/support/browser.ts'
import { startServer } from '/work/wt/blocks/tests/support/server.ts'
import { signIn } from '/work/wt/blocks/tests/support/session.ts'
const { address, stop } = await startServer()
const browser = await chromium.launch({ executablePath: chromiumPath(), args: ['--use-fake-ui-for-media-stream'] })
const page = await browser.newPage({ ...smallPhone })
page.on('pageerror', (e) => console.log('page error', e.message))
// Set before any script of a page runs, so that functions sent in by `evaluate` can call `__name`
// there and get their argument back.
await page.addInitScript('globalThis.__name = (f) => f')
const rss = () => execFileSync('ps', ['-eo', 'ppid,pid,rss,args'], { encoding: 'utf8', maxBuffer: 1e8 }).split('\n')
const mine = () => { // renderers below this process
  // The heading line of `ps` has no numbers and falls out here.
  const rows = rss().map((l) => /^\s*(\d+)\s+(\d+)\s+(\d+)\s+(.*)$/.exec(l)).filter(Boolean).map((m) => ({ ppid: +m![1]!, pid: +m![2]!, rss: +m![3]!, args: m![4]! }))
  const below = new Set([process.pid]); let grew = true
  // Repeats until a round adds nobody, since `ps` may list a child before its parent.
  while (grew) { grew = false; for (const r of rows) if (below.has(r.ppid) && !below.has(r.pid)) { below.add(r.pid); grew = true } }
  // `ps` gives KiB, so 512000 becomes 500. The 0 stands in when there is no renderer yet.
  return Math.round(Math.max(0, ...rows.filter((r) => below.has(r.pid) && r.args.includes('--type=renderer')).map((r) => r.rss)) / 1024)
}
const what = process.argv[2]
await page.goto(`${address}/settings.js`)
await signIn(page, address, 'resident')
/**
 * Going by way of a blank page forces a full load; a change of the hash alone would keep the old
 * document and its memory.
 */
const open = async (path: string) => { await page.goto('about:blank'); await page.goto(`${address}/#/${path}`); await page.locator('.page > .shield').last().waitFor({ state: 'hidden' }); await page.waitForTimeout(800) }
if (what === 'photos') {
  if (!existsSync('/tmp/big.jpg')) {
    const data = await page.evaluate(async () => {
      const c = new OffscreenCanvas(4000, 3000); const x = c.getContext('2d')!
      const s = new OffscreenCanvas(400, 300); const sx = s.getContext('2d')!; const d = sx.createImageData(400, 300)
      // Every fourth byte is the alpha value, kept opaque; the noise keeps the JPEG from shrinking
      // to almost nothing.
      for (let i = 0; i < d.data.length; i++) d.data[i] = i % 4 === 3 ? 255 : Math.random() * 255
      sx.putImageData(d, 0, 0); x.drawImage(s, 0, 0, 4000, 3000)
      const b = new Uint8Array(await (await c.convertToBlob({ type: 'image/jpeg', quality: 0.9 })).arrayBuffer())
      // Goes in steps of 8192 bytes because spreading the whole array into one call would exceed
      // the limit on arguments.
      let t = ''; for (let i = 0; i < b.length; i += 8192) t += String.fromCharCode(...b.subarray(i, i + 8192)); return btoa(t)
    })
    writeFileSync('/tmp/big.jpg', Buffer.from(data, 'base64'))
  }
  await open('views/core/demo/index?part=files')
  console.log('before', mine(), 'MB')
  let peak = 0; const timer = setInterval(() => (peak = Math.max(peak, mine())), 150)
  // Waits from before the click, or the event could pass unseen.
  const chooser = page.waitForEvent('filechooser')
  await page.locator('.form-item', { hasText: '附件' }).first().getByRole('button', { name: '添加' }).click()
  const { readFileSync } = await import('node:fs'); const buffer = readFileSync('/tmp/big.jpg')
  await (await chooser).setFiles(Array.from({ length: 9 }, (_, i) => ({ name: `p${i}.jpg`, mimeType: 'image/jpeg', buffer })))
  await page.waitForTimeout(6000)
  await page.locator('.form-item', { hasText: '附件' }).first().screenshot({ path: '/tmp/photos.png' })
  await page.waitForFunction(() => !document.querySelector('.file-tile-state'), null, { timeout: 60000 })
  await page.waitForTimeout(1500)
  clearInterval(timer); console.log('peak', peak, 'after', mine(), 'MB', (buffer.length / 1e6).toFixed(1), 'MB a photo')
}
if (what === 'looks') {
  const parts = ['choice', 'date', 'files', 'form', 'map', 'people', 'rows', 'server', 'steps', 'text', 'richText']
  for (const part of parts) {
    await open(`views/core/demo/index?part=${part}`)
    await page.screenshot({ path: `/tmp/demo-${part}.png` })
    console.log(part, await page.evaluate(() => [...document.querySelectorAll('input,textarea')].map((e) => [parseFloat(getComputedStyle(e).fontSize), (e as HTMLInputElement).placeholder || e.className]).filter(([s]) => (s as number) < 16)))
  }
}
await browser.close(); stop(); process.exit(0)
