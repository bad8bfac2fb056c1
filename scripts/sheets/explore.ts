import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, BrowserContext } from '@playwright/test'
import { smallPhone } from '../../tests/support/browser.ts'
import { signIn } from '../../tests/support/session.ts'

/** A page as somebody opened it: its path with the query it was given. */
export interface Found {
  url: string
  as: string
  /** The page that it is a step of: that one is opened in its place. */
  within?: string
  /** What is tapped before it shows, in this order. */
  taps?: string[]
}

export const pathOf = (url: string) => url.split('?')[0]!

/** Counts calls under way; nothing leads out of the app. */
export function listen() {
  const watched = Object.assign(window, { calls: 0 })
  window.open = () => null
  const { send } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.send = function (body) {
    watched.calls++
    this.addEventListener('loadend', () => watched.calls--)
    send.call(this, body)
  }
}

/**
 * Runs in the app: opens a page, taps whatever can be tapped on it and notes which pages that opens. Of things that look
 * alike, such as the records of a list, further ones are tapped only as long as they lead elsewhere.
 */
async function tapAll(url: string) {
  type NavTo = (path: string, query: null, gate: string, mode: string) => void
  type Root = { __vue_app__: { config: { globalProperties: { $navTo: NavTo } } } }
  type Stack = { id: number; url: string }[]
  const { $navTo } = (document.querySelector('#app') as unknown as Root).__vue_app__.config.globalProperties
  const stack = () => (history.state as { stack?: Stack } | null)?.stack ?? []
  const top = () => stack().at(-1)
  const busy = () => (window as unknown as { calls: number }).calls > 0
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  const until = async (done: () => unknown, ms: number) => {
    for (const end = Date.now() + ms; !done() && Date.now() < end;) await wait(15)
  }
  const settled = async () => {
    await wait(120)
    await until(() => !busy(), 5000)
    await wait(60)
  }
  const open = async () => {
    $navTo(url, null, '', 'redirectTo')
    await until(() => top()?.url === url, 3000)
    await settled()
    await until(() => !isLoading() && [...(page()?.querySelectorAll('.page-body *') ?? [])].some(canBeTapped), 3000)
  }
  const canBeTapped = (element: Element) => {
    const key = Object.getOwnPropertySymbols(element).find(({ description }) => description === '_vei')
    return key && (element as unknown as Record<symbol, Record<string, unknown>>)[key]!.onClick
  }
  const lookOf = (element: Element | null, levels = 4): string =>
    element && levels
      ? `${element.tagName}.${element.classList[0] ?? ''} ${lookOf(element.parentElement, levels - 1)}`
      : ''

  const page = () =>
    [...document.querySelectorAll<HTMLElement>('.phone-pages > .page')].find(({ offsetHeight }) => offsetHeight)
  /** The menu or sheet that lies over the page. */
  const popup = () =>
    [...(page()?.querySelectorAll<HTMLElement>('.van-popup') ?? [])].findLast((one) => one.getClientRects().length)
  const closeOver = async () => {
    history.back()
    await wait(250)
  }

  const isLoading = () =>
    [...document.querySelectorAll<HTMLElement>('.van-loading, .van-skeleton, .awaited')].some((one) => one.offsetHeight)

  await open()
  const isEmpty = [...(page()?.querySelectorAll<HTMLElement>('.empty') ?? [])].some(({ offsetHeight }) => offsetHeight)
  const end = Date.now() + 45_000
  const tried = new Set<string>()
  const looks = new Map<string, { last?: string; alike: number }>()
  const found: string[] = []
  const next = () => {
    const times = new Map<string, number>()
    const over = popup()
    for (const element of (over ?? page())?.querySelectorAll<HTMLElement>('*') ?? []) {
      if (!canBeTapped(element) || !element.offsetHeight || element.closest('.page-bar-back, .van-overlay')) continue
      const text = element.innerText.trim().slice(0, 40)
      if (/退出|注销/.test(text)) continue
      // Each group of a menu may hold other things.
      const look = lookOf(element) + (element.closest('.page-card')?.querySelector('h2')?.innerText ?? '')
      const name = `${look}${text}`
      const time = times.get(name) ?? 0
      times.set(name, time + 1)
      if ((looks.get(look)?.alike ?? 0) > 2 || tried.has(`${name}${time}`)) continue
      tried.add(`${name}${time}`)
      return { element, look }
    }
    return undefined
  }
  const own = top()!.id
  while (Date.now() < end) {
    const one = next()
    if (!one && !popup()) break
    if (!one) {
      await closeOver()
      if (popup() || top()?.id !== own) await open()
      continue
    }
    const { id } = top()!
    one.element.click()
    const begun = Date.now()
    await until(() => top()?.id !== id || (!busy() && Date.now() - begun > 400), 3000)
    const opened = top()!
    const path = opened.id === id ? '' : opened.url.split('?')[0]!
    const before = looks.get(one.look)
    looks.set(one.look, { last: path, alike: before && before.last === path ? before.alike + 1 : 1 })
    if (path) found.push(opened.url)
    for (let tries = 0; tries < 4 && top()?.id !== id && stack().length > 1; tries++) {
      history.back()
      await until(() => top()?.id === id, 400)
    }
    if (top()?.id !== id) await open()
    else if (path) await settled()
    else if ([...document.querySelectorAll<HTMLElement>('.van-dialog')].some((one) => one.offsetHeight))
      await closeOver()
  }
  return { found, isEmpty }
}

/** Signed in, on a page from which any other can be opened. */
export async function start(context: BrowserContext, address: string) {
  const page = await context.newPage()
  await page.goto(`${address}/#/views/core/demo/index`)
  await page.locator('.page-bar-back').first().waitFor()
  return page
}

export async function phoneOf(browser: Browser, address: string, account: string, options = {}) {
  const context = await browser.newContext({
    ...smallPhone,
    permissions: ['geolocation'],
    geolocation: { latitude: 43.0015, longitude: 121.0005 },
    ...options,
  })
  // What runs in the page was compiled for here, where this helper keeps the names of functions.
  await context.addInitScript('globalThis.__name = (named) => named')
  await context.addInitScript(listen)
  const page = await context.newPage()
  await signIn(page, address, account)
  await page.close()
  return context
}

/**
 * Goes through the app as its users do, from the home page on, and notes with which query each page is opened. What is
 * empty for one of them is left to the next who comes to it.
 */
export async function explore(browser: Browser, address: string, accounts: readonly string[]) {
  const found = new Map<string, Found & { isEmpty?: boolean }>()
  /** Other ways to a page than the one that was taken: who comes to it, and how. */
  const spare = new Map<string, Map<string, string>>()
  const begin = ['index/halvet-people', 'user/halvet-people', 'msg'].map((folder) => `pages/${folder}/index`)
  const queues = new Map(accounts.map((as) => [as, [...begin, 'views/admin/menu/index?menuType=people_home']]))
  let busy = 0

  function take(path: string, as: string, url: string) {
    spare.get(path)?.set(as, '')
    found.set(path, { url, as })
    queues.get(as)!.push(url)
  }
  function tryAnother(path: string) {
    const [as, url] = [...spare.get(path)!].find((way) => way[1]) ?? []
    if (as && url) take(path, as, url)
  }
  function meet(url: string, as: string) {
    const path = pathOf(url)
    if (!spare.has(path)) spare.set(path, new Map())
    if (!found.has(path)) return take(path, as, url)
    if (!spare.get(path)!.has(as)) spare.get(path)!.set(as, url)
    if (found.get(path)!.isEmpty) tryAnother(path)
  }
  /** Whoever has nothing left to do takes a page from somebody else, if it is open to both. */
  function help(as: string) {
    for (const [path, one] of found) {
      const own = spare.get(path)?.get(as)
      const theirs = queues.get(one.as)!
      if (!own || !theirs.includes(one.url)) continue
      theirs.splice(theirs.indexOf(one.url), 1)
      take(path, as, own)
      return queues.get(as)!.pop()
    }
    return undefined
  }

  async function use(as: string) {
    const context = await phoneOf(browser, address, as)
    let page = await start(context, address)
    const queue = queues.get(as)!
    while (queue.length || busy) {
      const url = queue.shift() ?? help(as)
      if (!url) {
        await pause(200)
        continue
      }
      busy++
      const began = Date.now()
      const seen = await Promise.race([
        page.evaluate(tapAll, url).catch((error: Error) => console.error(`${url}: ${error.message.split('\n')[0]}`)),
        pause(60_000),
      ])
      if (!seen) {
        // What hangs can't be closed either; it goes with its phone.
        void page.close().catch(() => undefined)
        page = await start(context, address)
      }
      if (process.env.VERBOSE)
        console.warn(as, queue.length, Date.now() - began, url, seen?.found.length, seen?.isEmpty)
      const path = pathOf(url)
      if (!found.has(path)) found.set(path, { url, as })
      for (const opened of seen?.found ?? []) meet(opened, as)
      if (seen?.isEmpty && found.get(path)!.as === as) {
        found.get(path)!.isEmpty = true
        if (spare.has(path)) tryAnother(path)
      }
      busy--
    }
    await context.close()
  }
  await Promise.all(accounts.map(use))
  return found
}
