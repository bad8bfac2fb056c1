/*
 * Checks how the app moves between pages: tabs, dialogs, addresses typed in, and code that comes
 * late or not at all. Small helpers find the parts of the page in sight, and the tests compare
 * place, address and typed text before and after a move. Where loading is disturbed, the route is
 * set up before the tap that triggers it and lifted, or let through, before the next try.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './support/test.ts'

const demo = 'views/core/demo/index'
/**
 * Only the page in sight counts; without :visible, a page kept hidden below it would match too.
 */
const title = (page: Page) => page.locator('.page:visible .page-bar h1')
const body = (page: Page) => page.locator('.page-body:visible')
const card = (page: Page, name: string) => page.locator('.home-cards').getByText(name, { exact: true })
const tab = (page: Page, name: string) => page.locator('.tab-bar').getByRole('button', { name })
const dialog = (page: Page) => page.getByRole('dialog').filter({ visible: true })
/**
 * Must be exact, or the button '返回上一页' would match as well.
 */
const arrow = (page: Page) => page.getByRole('button', { name: '返回', exact: true }).tap()

test('tabs change, pages open over them, and every way back leads to the same place', async ({ page, open }) => {
  await open()
  await card(page, '法律服务').tap()
  await expect(page).toHaveURL(/#\/views\/core\/homePage\/index$/)
  await expect(card(page, '人民调解')).toBeVisible()
  await body(page).evaluate((element) => element.scrollTo(0, 60))
  // Measured after scrolling by 60, so an equal box later on proves that the list came back at the
  // same scroll position.
  const place = await card(page, '人民调解').boundingBox()
  // Two quick taps may open the page only once: a single step back has to lead to the list again.
  await card(page, '人民调解').dblclick()
  await expect(page).toHaveURL(/disputemediation/)
  await arrow(page)
  expect(await card(page, '人民调解').boundingBox()).toEqual(place)
  await page.goForward()
  await expect(page).toHaveURL(/disputemediation/)
  await page.goBack()
  await page.reload()
  await expect(card(page, '人民调解')).toBeVisible()
  await page.goBack()
  await expect(card(page, '法律服务')).toBeVisible()

  await tab(page, '消息').tap()
  await expect(title(page)).toHaveText('消息中心')
  await tab(page, '我的').tap()
  await expect(page).toHaveURL(/#\/pages\/user\//)
  await page.goBack()
  // Changing tabs adds nothing to the history, so going back from the third tab leaves the app for
  // the blank page before it.
  await expect(page).toHaveURL('about:blank')
})

test('an address leads to its page with the home page below it', async ({ page, open }) => {
  await open(`${demo}?part=choice`)
  await expect(page.getByRole('tab', { name: '选择' })).toHaveAttribute('aria-selected', 'true')

  // Typed into the running app, it opens over what is there.
  await page.evaluate(() => (location.hash = '#/views/nobody/knows%E0%A4%A'))
  // The address typed in ends in a broken percent sequence, on which decodeURIComponent throws; it
  // must still lead to the notice.
  await expect(page.getByText('页面不存在或已下线')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('tab', { name: '选择' })).toBeVisible()
  await arrow(page)
  await expect(card(page, '法律服务')).toBeVisible()

  await open('views/nobody/knows')
  await page.getByRole('button', { name: '返回上一页' }).tap()
  await expect(card(page, '法律服务')).toBeVisible()
})

// Each row becomes a test. An empty who stands for nobody signed in, an empty asks for no dialog,
// so that the tap leads straight to the page.
for (const { who, asks, leads } of [
  { who: '', asks: '你还没有登录，这个功能需要登录后才能使用', leads: /pages\/login/ },
  { who: 'newcomer', asks: '你还没有进行实名认证，请进行实名认证。', leads: /member\/real\/authentication/ },
  { who: 'resident', asks: '', leads: /shipinyuyue/ },
])
  test(`${who || 'a visitor'} opens what needs a verified identity`, async ({ page, open, signInAs }) => {
    if (who) await signInAs(who)
    await open()
    await card(page, '视频预约').tap()
    if (asks) {
      await expect(dialog(page)).toContainText(asks)
      // Declining must leave the visitor on the home page, and the same card must ask again at the
      // next tap.
      await page.getByRole('button', { name: '再逛会' }).tap()
      await expect(page).toHaveURL(/pages\/index/)
      await card(page, '视频预约').tap()
      await page.getByRole('button', { name: /^去/ }).tap()
    }
    await expect(page).toHaveURL(leads)
  })

test('back closes what is on top first, also on a tab', async ({ page, open }) => {
  await open()
  await card(page, '志愿服务').tap()
  // Waits until the dialog has the focus, so that going back meets an open dialog and not the page
  // below it.
  await expect(dialog(page)).toBeFocused()
  await page.goBack()
  await expect(dialog(page)).toBeHidden()
  // Whoever listens goes on where they were.
  await expect(page.getByRole('button', { name: '志愿服务' })).toBeFocused()

  await open(`${demo}?part=choice`)
  const field = page.locator('.van-tab__panel:visible .van-cell').first()
  await field.tap()
  await expect(dialog(page)).toBeFocused()
  await page.goBack()
  await expect(dialog(page)).toBeHidden()
  await expect(page.getByRole('tab', { name: '选择' })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/pages\/index/)
})

test('a page whose code does not arrive says so and can be tried again', async ({ page, open }) => {
  await open()
  // The start has to be over before the route is set, since the pattern also matches assets/index-
  // files, which the start itself may need.
  await expect(card(page, '法律服务')).toBeVisible()
  const codeOfPage = /homePage\/index\.vue|assets\/homePage|assets\/index-.*\.js/
  await page.route(codeOfPage, (route) => route.abort())
  await card(page, '法律服务').tap()
  await expect(page.getByText('页面加载失败，请检查网络')).toBeVisible()
  // Lifted before 重新加载 is tapped, or the second try would be aborted too.
  await page.unroute(codeOfPage)
  await page.getByRole('button', { name: '重新加载' }).tap()
  await expect(card(page, '人民调解')).toBeVisible()
})

test('what is being written outlasts a page above it that does not load, and a long way back', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('resident')
  await open('views/admin/about/feedback')
  const text = page.getByLabel('补充信息')
  await text.fill('写到一半')
  const codeOfPage = /about\/history\.vue|assets\/history-.*\.js|assets\/index-.*\.js/
  await page.route(codeOfPage, (route) => route.abort())
  await page.getByRole('button', { name: '历史反馈' }).tap()
  await page.getByRole('button', { name: '返回上一页' }).tap()
  // The first look comes after a page that failed to load, the one at the end after a page that
  // did open; the text must outlast both.
  await expect(text).toHaveValue('写到一半')
  await page.unroute(codeOfPage)
  await page.getByRole('button', { name: '历史反馈' }).tap()
  await expect(title(page)).toHaveText('反馈历史')
  // Jumps two entries at once from the page above the form, and still has to end on the form.
  await page.evaluate(() => history.go(-2))
  await expect(title(page)).toHaveText('帮助与反馈')
  await expect(text).toHaveValue('写到一半')
})

test('a start that hangs can be begun anew, on the same page with what was typed', async ({ page, open }) => {
  await open('views/core/demo/index?part=steps')
  await page.getByLabel('姓名').fill('张三')
  // Installed before the reload, so that the timers of the starting page run on the test's clock
  // and 15 seconds pass at once.
  await page.clock.install()
  let hangs = true
  // A handler that returns without continuing leaves the request pending, which makes the start
  // hang. It reads hangs at each request, so setting it to false lets the next try through.
  await page.route('**/assets/*.js', (route) => (hangs ? undefined : route.continue()))
  // Waits for the commit only; with the scripts held back, the load event might not come.
  await page.reload({ waitUntil: 'commit' })
  // What stands behind it in the page is there: its clock runs.
  await page.locator('#app').waitFor({ state: 'attached' })
  const again = page.getByText('网络较慢，点此重新加载')
  await expect(again).toBeHidden()
  await page.clock.runFor(15_000)
  hangs = false
  await again.tap()
  await expect(page.getByLabel('姓名')).toHaveValue('张三')
})

test('who goes back while a page is loading does not get it', async ({ page, open }) => {
  await open('pages/login/halvet-people/index')
  const link = page.getByRole('button', { name: '《用户协议》' })
  await expect(link).toBeVisible()
  // The delay of 100 milliseconds makes sure that the step back comes before the code.
  await page.route(/agreement-halvet-people.*(vue|js)/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 100))
    await route.continue()
  })
  // Starts listening before the click, as the response could otherwise be missed.
  const code = page.waitForResponse(/agreement-halvet-people.*(vue|js)/)
  // Click and step back happen in one call in the browser, with no round trip between them in
  // which the page could open.
  await link.evaluate((button: HTMLElement) => {
    button.click()
    history.back()
  })
  await code
  await expect(card(page, '法律服务')).toBeVisible()
  await expect(page).toHaveURL(/pages\/index/)
})

test('a slow answer to a tap comes once, and not to whoever has left', async ({ page, open }) => {
  await open('views/admin/about/guanyu')
  await page.route(/checkappver/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 600))
    await route.continue()
  })
  const check = page.getByText('检测更新')
  const answer = page.getByRole('dialog', { name: '版本信息' })
  const { x, y } = (await check.boundingBox())!
  // Taps the spot directly: a locator's tap first waits until nothing covers the element, which
  // could outlast the loading notice and spoil the second tap.
  await page.touchscreen.tap(x, y)
  await expect(page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible()
  await page.touchscreen.tap(x, y)
  // Two taps, one answer: a second dialog would make this locator ambiguous or still be there at
  // the next check.
  await answer.getByRole('button').tap()
  await expect(answer).toBeHidden()

  const late = page.waitForResponse(/checkappver/)
  await check.tap()
  await arrow(page)
  // Only once the answer has arrived does a hidden dialog show that it was dropped.
  await late
  await expect(card(page, '法律服务')).toBeVisible()
  await expect(answer).toBeHidden()
})
