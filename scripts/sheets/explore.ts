import type { Browser, BrowserContext, Page } from '@playwright/test'
import { smallPhone } from '../../tests/support/browser.ts'
import { signIn } from '../../tests/support/session.ts'

/** A page as somebody opened it: its path with the query it was given. */
export interface Found {
  url: string
  as: string
}

export const pathOf = (url: string) => url.split('?')[0]!

/** Counts calls under way; nothing leads out of the app. */
function listen() {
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
  }
  const canBeTapped = (element: Element) => {
    const key = Object.getOwnPropertySymbols(element).find(({ description }) => description === '_vei')
    return key && (element as unknown as Record<symbol, Record<string, unknown>>)[key]!.onClick
  }
  const lookOf = (element: Element | null, levels = 4): string =>
    element && levels
      ? `${element.tagName}.${element.classList[0] ?? ''} ${lookOf(element.parentElement, levels - 1)}`
      : ''

  await open()
  const end = Date.now() + 45_000
  const tried = new Set<string>()
  const looks = new Map<string, { last?: string; alike: number }>()
  const found: string[] = []
  const next = () => {
    const times = new Map<string, number>()
    const body = [...document.querySelectorAll<HTMLElement>('.phone-pages > .page')].find((page) => page.offsetHeight)
    for (const element of body?.querySelectorAll<HTMLElement>('*') ?? []) {
      if (!canBeTapped(element) || !element.offsetHeight || element.closest('.page-bar-back, .van-overlay')) continue
      const text = element.innerText.trim().slice(0, 40)
      if (/退出|注销/.test(text)) continue
      const look = lookOf(element)
      const name = `${look}${text}`
      const time = times.get(name) ?? 0
      times.set(name, time + 1)
      if ((looks.get(look)?.alike ?? 0) > 2 || tried.has(`${name}${time}`)) continue
      tried.add(`${name}${time}`)
      return { element, look }
    }
    return undefined
  }
  for (let one = next(); one && Date.now() < end; one = next()) {
    const page = top()!
    one.element.click()
    const begun = Date.now()
    await until(() => top()?.id !== page.id || (!busy() && Date.now() - begun > 200), 3000)
    const opened = top()!
    const path = opened.id === page.id ? '' : opened.url.split('?')[0]!
    const before = looks.get(one.look)
    looks.set(one.look, { last: path, alike: before && before.last === path ? before.alike + 1 : 1 })
    if (path) found.push(opened.url)
    for (let tries = 0; tries < 4 && top()?.id !== page.id && stack().length > 1; tries++) {
      history.back()
      await until(() => top()?.id === page.id, 400)
    }
    if (top()?.id !== page.id) await open()
    else if (path) await settled()
    else if (
      [...document.querySelectorAll<HTMLElement>('.van-overlay, .van-dialog')].some((mask) => mask.offsetHeight)
    ) {
      history.back()
      await wait(250)
    }
  }
  return found
}

/** Signed in, on a page from which any other can be opened. */
export async function start(context: BrowserContext, address: string) {
  const page = await context.newPage()
  await restart(page, address)
  return page
}

export async function restart(page: Page, address: string) {
  await page.goto('about:blank')
  await page.goto(`${address}/#/views/core/demo/index`)
  await page.locator('.page-bar-back').first().waitFor()
}

export async function phoneOf(browser: Browser, address: string, account: string, options = {}) {
  const context = await browser.newContext({
    ...smallPhone,
    permissions: ['geolocation'],
    geolocation: { latitude: 40.81, longitude: 111.66 },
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

/** Goes through the app as its users do, from the home page on, and notes with which query each page is opened. */
export async function explore(browser: Browser, address: string, accounts: readonly string[]) {
  const found = new Map<string, Found>()
  const begin = ['pages/index/halvet-people/index', 'pages/user/halvet-people/index', 'pages/msg/index']
  await Promise.all(
    accounts.map(async (as) => {
      const context = await phoneOf(browser, address, as)
      const page = await start(context, address)
      const queue = [...begin, 'views/admin/menu/index?menuType=people_home']
      for (const url of queue) if (!found.has(pathOf(url))) found.set(pathOf(url), { url, as })
      for (let url = queue.shift(); url; url = queue.shift()) {
        const began = Date.now()
        const opened = await Promise.race([
          page.evaluate(tapAll, url).catch((error: Error) => console.error(`${url}: ${error.message.split('\n')[0]}`)),
          new Promise<void>((resolve) => setTimeout(resolve, 60_000)),
        ])
        if (!opened) await restart(page, address)
        if (process.env.VERBOSE) console.warn(as, queue.length, Date.now() - began, url, opened?.length)
        for (const one of opened ?? []) {
          const path = pathOf(one)
          if (found.has(path)) continue
          found.set(path, { url: one, as })
          queue.push(one)
        }
      }
      await context.close()
    }),
  )
  return found
}
