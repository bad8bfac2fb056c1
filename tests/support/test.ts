import { test as base, type Page } from '@playwright/test'
import { startServer } from './server.ts'
import { signIn } from './session.ts'
import { keepTold, keepTouches } from './told.ts'
import { leaveFor } from './view.ts'

interface Own {
  /** Signs in as a sample account; call it before the first page is opened. */
  signInAs: (username: string) => Promise<void>
  /** Opens a page of the app by its path, with an encoded query if any. */
  open: (path?: string) => Promise<void>
  /** A phone of somebody's own beside `page`, signed in and on the home page. */
  phoneOf: (username: string) => Promise<Page>
  /** In a test tagged "@loose" the server answers as loosely as those of real cities. */
  loose: void
  /** Of a test that fails, the last touches are printed. */
  touches: void
}

/** Every worker has a server of its own with fresh sample data; PORT names one that runs already. */
export const test = base.extend<Own, { address: string }>({
  browser: [
    async ({ browser }, use) => {
      const { newContext } = browser
      browser.newContext = async (options) => {
        const context = await newContext.call(browser, options)
        await context.addInitScript(keepTold)
        await context.addInitScript(keepTouches)
        return context
      }
      await use(browser)
    },
    { scope: 'worker' },
  ],
  address: [
    // oxlint-disable-next-line no-empty-pattern -- Playwright reads the pattern
    async ({}, use) => {
      if (process.env.PORT) return use(`http://127.0.0.1:${process.env.PORT}`)
      const { stop, address } = await startServer()
      await use(address)
      stop()
    },
    { scope: 'worker' },
  ],
  loose: [
    async ({ address, request }, use, { tags }) => {
      const set = (on: boolean) => request.post(`${address}/api/test/loose`, { data: { on } })
      const isLoose = tags.includes('@loose')
      if (isLoose) await set(true)
      await use()
      if (isLoose) await set(false)
    },
    { auto: true },
  ],
  touches: [
    async ({ page }, use, info) => {
      await use()
      if (info.status === info.expectedStatus) return
      const touches = await page.evaluate(() => window.touches.slice(-20)).catch(() => [])
      await info.attach('touches', { body: touches.join('\n'), contentType: 'text/plain' })
    },
    { auto: true },
  ],
  signInAs: async ({ page, address }, use) => use((username) => signIn(page, address, username)),
  open: async ({ page, address }, use) =>
    use(async (path = '') => {
      await leaveFor(page, 'about:blank')
      await page.goto(`${address}/#/${path}`)
      // A page that opens takes no taps for a moment.
      const shield = page.locator('.page > .shield').last()
      await shield.waitFor({ state: 'attached' })
      await shield.waitFor({ state: 'hidden' })
    }),
  phoneOf: async ({ browser, address }, use) => {
    const phones: Page[] = []
    await use(async (username) => {
      const phone = await (await browser.newContext()).newPage()
      phones.push(phone)
      await signIn(phone, address, username)
      await phone.goto(`${address}/#/`)
      return phone
    })
    for (const phone of phones) await phone.context().close()
  },
})

export { expect } from '@playwright/test'
