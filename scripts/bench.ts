/*
 * Runs the app's measurements one after the other and prints a table for each. A measurement gives
 * rows of a name, a value and its goal, which one helper turns into a table. The app's server, a
 * bare page to compare with and one browser serve the measurements and are closed even when one
 * fails. One signed-in page goes through pickers, lists and chats in turn, as these take the app's
 * address from where the page stands. The server's own speed comes last, when the first server has
 * been told to stop.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { type Browser, chromium, type Page } from '@playwright/test'
import { chromiumPath, smallPhone } from '../tests/support/browser.ts'
import { startServer } from '../tests/support/server.ts'
import { signIn } from '../tests/support/session.ts'
import { measureChats, measureDelivery } from './bench/chat.ts'
import { measureLists } from './bench/list.ts'
import { measurePickers } from './bench/picker.ts'
import type { ScrollFigures } from './bench/scrolling.ts'
import { measureServer } from './bench/server.ts'

// npm run bench: how quick the built app is, each figure beside the most that it should be. Never a test: other programs
// on the machine slow it down, too.

type Figure = [what: string, is: number, goal: number]
/**
 * The goal is compared with the value before rounding: 2.04 against a goal of 2 is shown as 2 and
 * still falls short.
 */
const tell = (figures: Figure[]) =>
  console.table(
    figures.map(([what, is, goal]) => ({
      what,
      is: Math.round(is * 10) / 10,
      goal,
      '': is <= goal ? '' : 'falls short',
    })),
  )
/**
 * Sorts a copy, so the caller's order stays. Of 5 values this is the third, of 100 the
 * fifty-first: with an even number the upper of the two in the middle.
 */
const median = (all: number[]) => all.toSorted((one, other) => one - other)[all.length >> 1]!

/** What no app can do without: a heading, from a server that does nothing else. */
async function barePage() {
  const server = createServer((_, reply) => reply.setHeader('content-type', 'text/html').end('<h1>Velmora</h1>'))
  await new Promise<void>((resolve) => server.listen(0, resolve))
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`, stop: () => server.close() }
}
/**
 * Until the first paint the expression is undefined, so the wait goes on. The answer is in ms
 * since the navigation began.
 */
const firstContent = async (page: Page) =>
  (
    await page.waitForFunction("performance.getEntriesByName('first-contentful-paint')[0]?.startTime")
  ).jsonValue() as Promise<number>

/** Opens the app and answers after how many ms its home page can be read and tapped. */
async function openHome(page: Page, address: string) {
  // No start time is taken here, since performance.now() in the page counts from the beginning of
  // this navigation.
  await page.goto(`${address}/`, { waitUntil: 'commit' })
  // In the page, frame by frame: a look from outside comes up to 100 ms later.
  const shown = await page.waitForFunction(
    "document.querySelector('.home-cards > *') && !document.querySelector('.home-mask') && performance.now()",
  )
  return shown.jsonValue() as Promise<number>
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

async function measureStart(browser: Browser, address: string, bare: string, account?: string): Promise<Figure[]> {
  const page = await browser.newPage(smallPhone)
  if (account) await signIn(page, address, account)
  const phone = await slowPhone(page)
  const least: number[] = []
  for (let time = 0; time < 5; time++) {
    await page.goto(bare)
    least.push(await firstContent(page))
  }
  const sizes = { Script: 0, Stylesheet: 0 }
  const kinds = new Map<string, string>()
  // The event at the end of a load does not tell the kind of the resource, so it is kept by
  // request until then. The length added below is what came over the line, compressed if it was
  // sent so.
  phone.on('Network.responseReceived', ({ requestId, type }) => kinds.set(requestId, type))
  phone.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const kind = kinds.get(requestId)
    if (kind === 'Script' || kind === 'Stylesheet') sizes[kind] += encodedDataLength
  })
  await openHome(page, address)
  // Read at once, because the listeners go on adding whatever loads after the home page shows.
  const untilShown = (sizes.Script + sizes.Stylesheet) / 1024
  const painted = [await firstContent(page)]
  for (let time = 0; time < 4; time++) {
    await page.waitForLoadState('networkidle')
    // An empty cache makes each round a first start again. The wait for a quiet network before it
    // keeps late files of the last round from filling the cache anew.
    await phone.send('Network.clearBrowserCache')
    await page.goto('about:blank')
    await page.goto(address, { waitUntil: 'commit' })
    painted.push(await firstContent(page))
  }
  // Not timed: it fills the cache again after the last clearing, so that the five starts below
  // find the code there.
  await openHome(page, address)
  const again: number[] = []
  for (let time = 0; time < 5; time++) {
    await page.waitForLoadState('networkidle')
    await page.goto('about:blank')
    again.push(await openHome(page, address))
  }
  await page.close()
  const who = account ?? 'visitor'
  // Dividing by the time of the bare page takes out much of the machine's own speed: 300 ms beside
  // 150 ms gives 2.
  return [
    [`${who}: script and style until the home page shows, kB`, untilShown, 130],
    [`${who}: first content at the very first start, in bare pages`, median(painted) / median(least), 2],
    [`${who}: home page can be tapped at the next start, in bare pages`, median(again) / median(least), 4],
  ]
}

/** Taps into the page of all apps and back again, as often as told. */
async function measurePages(browser: Browser, address: string, times: number): Promise<Figure[]> {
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
      // Elements around the label can have the same text but come earlier in the document, so the
      // last match is an innermost one.
      const link = [...document.querySelectorAll('*')].filter((element) => element.textContent?.trim() === '更多应用')
      const before = performance.now()
      ;(link.at(-1) as HTMLElement).click()
      while (!location.hash.includes('views/admin/menu')) await new Promise(requestAnimationFrame)
      return performance.now() - before
    })
    await page.goBack()
    return opened
  }
  // The first visit may still have to load the page's code. It counts neither as a time nor as
  // memory, since the heap is first read after it.
  await openAndClose()
  const before = await heap()
  const opened: number[] = []
  for (let time = 0; time < times; time++) opened.push(await openAndClose())
  const after = await heap()
  await page.close()
  return [
    ['opening a page whose code is there, ms', median(opened), 100],
    [`what ${times} pages leave in memory, MB`, after - before, 3],
  ]
}

/** The longest list beside the shortest. Frames come in whole steps of the screen: one more is as smooth. */
const compared = (what: string, figures: ScrollFigures[]): Figure[] => [
  [`${what}: time for a frame, in those of a short one`, figures.at(-1)!.frame / figures[0]!.frame, 2],
]

const { address, stop } = await startServer()
const bare = await barePage()
const browser = await chromium.launch({ executablePath: chromiumPath() })
try {
  for (const account of [undefined, 'resident', 'worker'])
    tell(await measureStart(browser, address, bare.address, account))
  tell(await measurePages(browser, address, 100))
  const page = await browser.newPage(smallPhone)
  await signIn(page, address, 'resident')
  const pickers = await measurePickers(page)
  tell(
    pickers.flatMap(({ departments, ...took }): Figure[] => [
      [`choosing among ${departments} departments on a slow phone, ms to open`, took['ms to open'], 200],
      [`choosing among ${departments} departments on a slow phone, ms to find`, took['ms to find'], 200],
    ]),
  )
  // Any QUICK that is not empty, even 0, leaves out the runs with 10,000 records and the server's
  // table.
  if (!process.env.QUICK) {
    tell(compared('a list of 10,000 records', await measureLists(page)))
    tell(compared('a chat of 10,000 messages', await measureChats(page)))
  }
  // Each page from browser.newPage has a context of its own, so both accounts stay signed in side
  // by side.
  const other = await browser.newPage(smallPhone)
  await signIn(other, address, 'worker')
  const delivery = await measureDelivery(page, other)
  tell([['a message from tap to phone, ms', delivery['median ms to arrive']!, 100]])
} finally {
  await browser.close()
  bare.stop()
  stop()
}
if (!process.env.QUICK) console.table(await measureServer())
