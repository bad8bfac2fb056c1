import { mkdirSync } from 'node:fs'
import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, BrowserContextOptions, Page } from '@playwright/test'
import sharp, { type OverlayOptions } from 'sharp'
import { openIphone } from '../../tests/support/iphone.ts'
import { type Found, listen, pathOf, phoneOf, start } from './explore.ts'

export interface Look {
  options?: BrowserContextOptions
  /** Set on the phone before the app starts. */
  care?: boolean
  /** How large the phone shows all type, in percent. */
  type?: number
}

export const looks: Record<string, Look> = {
  small: {},
  care: { care: true },
  type: { type: 140 },
  wide: { options: { viewport: { width: 1100, height: 720 }, isMobile: false } },
}

type Pictures = Map<Found, Buffer>

/** Runs in the app and in the pages inside it, such as the maps. */
function enlarge(type: number) {
  addEventListener('DOMContentLoaded', () => {
    const style = document.createElement('style')
    style.textContent = `html { text-size-adjust: ${type}% !important }`
    document.head.append(style)
    // They look at it anew when the app comes to the front.
    document.dispatchEvent(new Event('visibilitychange'))
  })
}

/** Runs in the app: another page takes the place of the one that shows, and of what that one asks. */
function show(url: string) {
  const no = document.querySelector<HTMLElement>('.feedback-modal button, .feedback-sheet .cancel')
  no?.click()
  type NavTo = (path: string, query: null, gate: string, mode: string) => void
  type Root = { __vue_app__: { config: { globalProperties: { $navTo: NavTo } } } }
  const root = document.querySelector('#app') as unknown as Root
  const { $navTo } = root.__vue_app__.config.globalProperties
  // Some pages are left by a no.
  setTimeout(() => $navTo(url, null, '', 'redirectTo'), no ? 500 : 0)
}

/** Runs in the app: whether one of these pages is there with what it asked for. */
function isThere(paths: string[]) {
  const waits =
    '.van-loading, .van-skeleton, .skeleton, .page-loading, .chart-view-wait, .leaflet-tile:not(.leaflet-tile-loaded)'
  const parts = [document, ...[...document.querySelectorAll('iframe')].map((frame) => frame.contentDocument)]
  const loads = parts.flatMap((part) => [...(part?.querySelectorAll<HTMLElement>(waits) ?? [])])
  const comes = [...document.images]
    .filter((one) => one.loading !== 'lazy' || (one.offsetHeight && one.getBoundingClientRect().top < innerHeight))
    .some((one) => !one.complete)
  const { calls = 0 } = window as { calls?: number }
  const stillLoads = calls || comes || loads.some((one) => one.offsetHeight > 0)
  return paths.some((path) => location.hash === `#/${path}`) && !stillLoads
}

/** A tap may open the page itself, or only show another step. */
const pathsOf = ({ url, within = url }: Found) => [pathOf(url), pathOf(within)]

/** Each is waited for, without a text only that; a page that asks something before it opens takes a second wait. */
const tapsOf = ({ taps }: Found) => (taps ? ['', ...taps, ''] : [''])

/** Runs in the app. */
function tap(text: string) {
  const all = [...document.querySelectorAll<HTMLElement>('#app *, .feedback-modal *')]
  all.findLast((one) => one.offsetHeight && one.innerText.trim() === text)?.click()
}

/** Several pages at a time, each account on a phone of its own. */
export async function takePictures(browser: Browser, address: string, pages: Found[], look: Look) {
  const pictures: Pictures = new Map()
  const queue = [...pages]
  await Promise.all(
    Array.from({ length: 6 }, async () => {
      let phone: Page | undefined
      let as = ''
      while (queue.length) {
        const one = queue.splice(
          Math.max(
            0,
            queue.findIndex((next) => next.as === as),
          ),
          1,
        )[0]!
        if (one.as !== as || !phone) {
          await phone?.context().close()
          const context = await phoneOf(browser, address, one.as, {
            deviceScaleFactor: 1,
            reducedMotion: 'reduce',
            ...look.options,
          })
          if (look.care) await context.addInitScript(() => localStorage.setItem('care', ' care'))
          if (look.type) await context.addInitScript(enlarge, look.type)
          phone = await start(context, address)
          as = one.as
        }
        const url = one.within ?? one.url
        await phone.evaluate(show, url)
        for (const text of tapsOf(one)) {
          if (text) await phone.evaluate(tap, text)
          await phone.waitForTimeout(150)
          await phone.waitForFunction(isThere, pathsOf(one), { timeout: 15_000 }).catch(() => undefined)
          await phone.waitForTimeout(350)
        }
        // A film shows for a while yet that it loads.
        if (await phone.locator('video[controls]').count()) await phone.waitForTimeout(3000)
        pictures.set(one, await phone.screenshot())
      }
      await phone?.context().close()
    }),
  )
  return pictures
}

/** The same in the engine of iPhones, where each phone is a browser. */
export async function takeIphonePictures(address: string, pages: Found[]) {
  const pictures: Pictures = new Map()
  const queue = [...pages]
  await Promise.all(
    Array.from({ length: 3 }, async () => {
      const phone = await openIphone({ width: 360, height: 720 })
      let as = ''
      while (queue.length) {
        const one = queue.splice(
          Math.max(
            0,
            queue.findIndex((next) => next.as === as),
          ),
          1,
        )[0]!
        if (one.as !== as) {
          if (as) await phone.run('localStorage.clear()')
          await phone.signIn(address, one.as)
          await phone.run(`(${listen})()`)
          as = one.as
        }
        const url = one.within ?? one.url
        await phone.run(`(${show})(arguments[0])`, url)
        for (const text of tapsOf(one)) {
          if (text) await phone.run(`(${tap})(arguments[0])`, text)
          await pause(200)
          const isReady = () => phone.run<boolean>(`return (${isThere})(arguments[0])`, pathsOf(one))
          for (let tries = 0; tries < 150 && !(await isReady()); tries++) await pause(100)
          await pause(1000)
        }
        pictures.set(one, await phone.picture())
      }
      await phone.close()
    }),
  )
  return pictures
}

const escape = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Puts pictures side by side, eight to a sheet, each below the path of its page. */
export async function makeSheets(folder: string, pages: Found[], pictures: Pictures, columns: number) {
  mkdirSync(folder, { recursive: true })
  const perSheet = columns * 2
  for (let first = 0; first < pages.length; first += perSheet) {
    const shown = pages.slice(first, first + perSheet).filter((page) => pictures.has(page))
    if (!shown.length) continue
    const sizes = await Promise.all(shown.map((page) => sharp(pictures.get(page)!).metadata()))
    const [width, height] = [Math.max(...sizes.map((one) => one.width)), Math.max(...sizes.map((one) => one.height))]
    const [across, down] = [width + 12, height + 40]
    const parts = shown.flatMap((page, place): OverlayOptions[] => {
      const [left, top] = [(place % columns) * across, Math.floor(place / columns) * down]
      const path = pathOf(page.url)
      const name = path.split('/').at(-1)!
      const lines = [path.slice(0, -name.length).replace('views/', ''), `${name} · ${page.as}`]
      const text = lines.map((line, row) => `<text x="4" y="${14 + row * 17}">${escape(line)}</text>`).join('')
      const label = `<svg width="${across}" height="40" font-size="12" font-family="sans-serif">${text}</svg>`
      return [
        { input: Buffer.from(label), left, top },
        { input: pictures.get(page)!, left, top: top + 38 },
      ]
    })
    await sharp({
      create: { width: across * columns, height: down * 2, channels: 3, background: '#ffffff' },
    })
      .composite(parts)
      .png()
      .toFile(`${folder}/${String(first / perSheet + 1).padStart(2, '0')}.png`)
  }
}
