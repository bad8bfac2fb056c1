import { type Browser, chromium, type Page } from '@playwright/test'
import { chromiumPath, smallPhone } from '../tests/support/browser.ts'
import { startServer } from '../tests/support/server.ts'
import { signIn } from '../tests/support/session.ts'
import { measureChats, measureDelivery } from './bench/chat.ts'
import { measureLists } from './bench/list.ts'
import { measurePickers } from './bench/picker.ts'
import { measureServer } from './bench/server.ts'

// npm run bench: how quick the built app is. Figures to compare from change to change, never a test.

/** Opens the app and answers after how many ms its home page can be read and tapped. */
async function openHome(page: Page, address: string) {
  const started = Date.now()
  await page.goto(`${address}/`, { waitUntil: 'commit' })
  await page.locator('.home-cards > *').first().waitFor()
  await page.locator('.home-mask').waitFor({ state: 'detached' })
  return Date.now() - started
}

/** A phone some years old on a mobile network. */
async function slowPhone(page: Page) {
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await phone.send('Network.enable')
  await phone.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 70,
    downloadThroughput: (10 * 1024 * 1024) / 8,
    uploadThroughput: (4 * 1024 * 1024) / 8,
  })
  return phone
}

async function measureStart(browser: Browser, address: string, account?: string) {
  const page = await browser.newPage(smallPhone)
  if (account) await signIn(page, address, account)
  const phone = await slowPhone(page)
  const sizes = { Script: 0, Stylesheet: 0 }
  const kinds = new Map<string, string>()
  phone.on('Network.responseReceived', ({ requestId, type }) => kinds.set(requestId, type))
  phone.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const kind = kinds.get(requestId)
    if (kind === 'Script' || kind === 'Stylesheet') sizes[kind] += encodedDataLength
  })
  const first = await openHome(page, address)
  const painted = await page.evaluate(() => performance.getEntriesByName('first-contentful-paint')[0]!.startTime)
  const untilShown = Math.round((sizes.Script + sizes.Stylesheet) / 1024)
  await page.waitForLoadState('networkidle')
  await page.goto('about:blank')
  const again = await openHome(page, address)
  await page.close()
  return {
    account: account ?? 'signed out',
    'home page ms': again,
    'at the very first start': first,
    'first content then': Math.round(painted),
    'script and style kB until then': untilShown,
  }
}

/** Taps into the page of all apps and back again, as often as told. */
async function measurePages(browser: Browser, address: string, times: number) {
  const page = await browser.newPage(smallPhone)
  await signIn(page, address, 'resident')
  await page.goto(`${address}/`)
  const phone = await page.context().newCDPSession(page)
  const heap = async () => {
    // What a closed page leaves goes with the second collection.
    await phone.send('HeapProfiler.collectGarbage')
    await page.waitForTimeout(1000)
    await phone.send('HeapProfiler.collectGarbage')
    return Math.round((await phone.send('Runtime.getHeapUsage')).usedSize / 1e5) / 10
  }
  const openAndClose = async () => {
    await page.getByText('更多应用').first().waitFor()
    const opened = await page.evaluate(async () => {
      const link = [...document.querySelectorAll('*')].filter((element) => element.textContent?.trim() === '更多应用')
      const before = performance.now()
      ;(link.at(-1) as HTMLElement).click()
      while (!location.hash.includes('views/admin/menu')) await new Promise(requestAnimationFrame)
      return performance.now() - before
    })
    await page.goBack()
    return opened
  }
  await openAndClose()
  const before = await heap()
  const opened: number[] = []
  for (let time = 0; time < times; time++) opened.push(await openAndClose())
  const after = await heap()
  await page.close()
  opened.sort((one, other) => one - other)
  return {
    'pages opened': times,
    'median ms to open': Math.round(opened[times >> 1]!),
    'slowest ms': Math.round(opened.at(-1)!),
    'MB before': before,
    'MB after': after,
  }
}

const { address, stop } = await startServer()
const browser = await chromium.launch({ executablePath: chromiumPath() })
try {
  console.table([
    await measureStart(browser, address),
    await measureStart(browser, address, 'resident'),
    await measureStart(browser, address, 'worker'),
  ])
  console.table([await measurePages(browser, address, 100)])
  const page = await browser.newPage(smallPhone)
  await signIn(page, address, 'resident')
  console.table(await measurePickers(page))
  if (!process.env.QUICK) {
    console.table(await measureLists(page))
    console.table(await measureChats(page))
  }
  const other = await browser.newPage(smallPhone)
  await signIn(other, address, 'worker')
  console.table([await measureDelivery(page, other)])
} finally {
  await browser.close()
  stop()
}
if (!process.env.QUICK) console.table(await measureServer())
