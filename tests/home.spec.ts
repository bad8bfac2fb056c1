/*
 * Drives the home page, the tab bar and the user centre in a browser, against a server whose test
 * endpoints reset it, deliver messages and hang up connections. A test picks an account with
 * signInAs, loads a page with open and judges what it sees by card titles, the badge or a dialog.
 * Where it matters what the page kept for itself, a route holds back, refuses or aborts the
 * server's answers before the page is opened again. The steps inside a test build on each other,
 * while the reset after each one keeps them apart.
 */
import type { Page } from '@playwright/test'
import { endSession } from './support/session.ts'
import { expect, test } from './support/test.ts'

const badge = (page: Page) => page.locator('.tab-bar .van-badge')
/**
 * Matches the whole text, so a longer text that merely contains the title is not taken for the
 * card.
 */
const card = (page: Page, title: string) => page.locator('.home-cards').getByText(title, { exact: true })

// Messages and notices are stored by the server and would outlast the browser page, so the reset
// is asked of the server.
test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

for (const [who, shown, hidden] of [
  ['', ['一键办理', '便民服务', '城市要闻'], ['常用应用', '待办事项', '工作台']],
  ['resident', ['常用应用', '一键办理', '便民服务'], ['工作台']],
  ['worker', ['待办事项', '工作台', '常用应用'], []],
] as const)
  test(`the home page of ${who || 'a visitor'}`, { tag: '@loose' }, async ({ page, open, signInAs }) => {
    if (who) await signInAs(who)
    await open()
    for (const title of shown) await expect(card(page, title)).toBeVisible()
    // Comes after the visible titles, because a count of 0 also holds for a page that has drawn
    // nothing yet.
    for (const title of hidden) await expect(card(page, title)).toHaveCount(0)
  })

test('what stood there last is there at once, for the same user alone', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open()
  await expect(card(page, '我的上报')).toBeVisible()
  // The card can be seen before it is stored. Opening the page again too early would find nothing
  // to show.
  await expect.poll(() => page.evaluate(() => localStorage.homeShown)).toContain('我的上报')

  // Matches API paths after a port, except those that go on with auth: ":80/api/core/x" is caught,
  // ":80/api/auth/x" passes, so signing in still works.
  const api = /:\d+\/api\/(?!auth)/
  // The handler neither answers nor aborts, so these requests stay pending. A card that appears
  // now can only come from what was stored.
  await page.route(api, () => undefined)
  await open()
  await expect(card(page, '我的上报')).toBeVisible()

  await signInAs('worker')
  await open()
  // The requests still hang, so the worker's page has to stay in its loading state. Seeing that
  // first gives the count of 0 below its meaning.
  await expect(page.getByLabel('加载中').filter({ visible: true })).toBeVisible()
  await expect(card(page, '我的上报')).toHaveCount(0)
})

test('whose session has ended can look around as a visitor', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await page.route(/oauth\/token/, (route) => route.fulfill({ status: 424, json: { code: 1, msg: '登录已过期' } }))
  await open()
  await page.getByRole('button', { name: '再逛会' }).tap()
  await expect(card(page, '一键办理')).toBeVisible()
  await expect(card(page, '常用应用')).toHaveCount(0)
})

test('the user centre, opened without a line, fills up later, and forgets whose session ends', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('resident')
  // Aborting every call stands for a phone without a line. The page must still treat the user as
  // signed in, offering to sign out, while the name is absent.
  await page.route('**/api/**', (route) => route.abort())
  await open('pages/user/halvet-people/index')
  const name = page.locator('.centre-name', { hasText: '林晓雯' })
  await expect(page.getByText('退出登录')).toBeVisible()
  await expect(name).toHaveCount(0)
  await page.unroute('**/api/**')
  const refusal = { json: { code: 1, msg: '系统繁忙', data: null } }
  // Only the first such request is refused, with status 200 and code 1 in the body. The second
  // return to the page must therefore ask again for what the first did not get.
  await page.route(/getByAppId/, (route) => route.fulfill(refusal), { times: 1 })
  // Leaves by one tab and returns by the other without a reload, so the page has to fetch what it
  // lacks when it is shown again.
  const comeBack = async () => {
    await page.locator('.tab-bar').getByText('首页').tap()
    await page.locator('.tab-bar').getByText('我的').tap()
  }
  await comeBack()
  await expect(name).toBeVisible()
  await comeBack()
  await expect(page.getByText('个人业务')).toBeVisible()
  await endSession(page, address)
  await page.locator('.tab-bar').getByText('首页').tap()
  await page.getByRole('button', { name: '再逛会' }).tap()
  await page.locator('.tab-bar').getByText('我的').tap()
  await expect(page.getByText('未登录')).toBeVisible()
  await expect(name).toHaveCount(0)
})

test('a first start brings the cards also when the session can not be renewed just then', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('resident')
  // Aborted rather than answered: unlike the 424 above, this says nothing about the session, so
  // the cards must come without anyone tapping a button first.
  await page.route(/oauth\/token/, (route) => route.abort())
  await open()
  await expect(card(page, '一键办理')).toBeVisible()
})

test('coming back, the page stands where it was left, with fresh cards', async ({ page, open }) => {
  await open()
  const service = card(page, '便民地图')
  await expect(service).toBeVisible()
  await expect(page.locator('.home-mask')).toHaveCount(0)
  // News that are slow come above it when it is there already.
  for (const news of [/^滨湖步道/, /停水检修/])
    await expect(page.getByRole('button', { name: news }).first()).toBeVisible()
  await page
    .locator('.page-body')
    .first()
    .evaluate((body) => body.scrollBy(0, 200))
  // Taken after scrolling and compared as a whole box on return, so a lost scroll position and a
  // card that pushes the others down both fail the test.
  const place = await service.boundingBox()
  await service.tap()
  await expect(service).toBeHidden()
  // The wait begins before going back, as the answer could otherwise arrive before anyone listens
  // for it.
  const news = page.waitForResponse(/newsarticle\/list/)
  await page.goBack()
  await news
  expect(await service.boundingBox()).toEqual(place)
  // Browsers ask this also before a phone call, and nobody leaves.
  await page.evaluate(() => dispatchEvent(new Event('beforeunload')))
  await expect(service).toBeVisible()
})

test('messages arrive, whatever they say, and again after the line was lost; read once, they are read everywhere', async ({
  page,
  open,
  signInAs,
  phoneOf,
  address,
}) => {
  const count = async () => Number(await badge(page).textContent())
  const arrives = async (msgContent: string) => {
    const before = await count()
    const chat = { receiveType: '好友聊天', receiveCode: '2_5', receiveName: '陈建国' }
    // The whole block is repeated until the badge has risen, since a message sent while the line
    // is down may not count at once. One call can thus send several messages, which is why the
    // check is "greater than" and not "one more".
    await expect(async () => {
      await page.request.post(`${address}/api/test/message`, { data: { to: 'resident', ...chat, msgContent } })
      expect(await count()).toBeGreaterThan(before)
    }).toPass()
  }
  await signInAs('resident')
  await open()
  await expect(badge(page)).toHaveText('3')
  await arrives('ping, pong!')
  await page.request.post(`${address}/api/test/hangUp`)
  await arrives('又连上了')

  const other = await phoneOf('resident')
  await expect(badge(other)).toHaveText(await badge(page).innerText())
  // Each call of arrives raised the badge by at least one, so at least two unread messages belong
  // to this chat. From a badge of 5, reading it on the other phone must bring this one down to 3
  // or less.
  const left = (await count()) - 2
  await other.goto(`${address}/#/pages/msg/index`)
  await other.locator('.session', { hasText: '陈建国' }).click()
  await expect.poll(count).toBeLessThanOrEqual(left)
})

test('staff tell of news: information at every start, each notice until it was read', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('admin')
  // The token is read while the admin is signed in. It stays in the variable when the resident
  // signs in later, and publish has to send it itself because page.request bypasses the app.
  const Authorization = `Bearer ${await page.evaluate(() => localStorage.AccessToken)}`
  const publish = (path: string, data: object) =>
    page.request.post(`${address}/api/core/${path}`, { data, headers: { Authorization } })
  // Titles with their durations, published in this order and shown from last to first: 义诊通知, then
  // 停水通知 with its two seconds, then 供暖通知.
  const notices = { 供暖通知: 0, 停水通知: 2, 义诊通知: 0 }
  for (const [title, duration] of Object.entries(notices))
    await publish('mobilenotice', { title, content: `<b>${title}</b>`, duration, canCancel: 1 })
  await publish('informationtop', { title: '欢迎', content: '<p>清凉一夏<img src=x onerror=alert(1)></p>' })

  await signInAs('resident')
  await open()
  const notice = page.locator('.notice-dialog')
  await expect(notice.getByRole('heading')).toHaveText('义诊通知')
  await notice.getByRole('button', { name: '下一条' }).tap()
  await expect(notice.getByText('(2秒后可关闭)')).toBeVisible()
  // A double tap must move on by one notice only. 供暖通知 is the last, so a second step would leave
  // no heading to find.
  await notice.getByRole('button', { name: '下一条' }).dblclick()
  await expect(notice.getByRole('heading')).toHaveText('供暖通知')

  await open()
  // 供暖通知 was shown but not closed, so it returns at this start, alone, and its button says 关闭
  // instead of 下一条.
  await notice.getByRole('button', { name: '关闭' }).tap()
  await expect(notice).toBeHidden()
  await page.locator('.top-info').getByRole('button', { name: '关闭' }).tap()
  await expect(page.getByText('清凉一夏')).toBeHidden()

  await open()
  await expect(page.getByText('清凉一夏')).toBeVisible()
  await expect(notice).toHaveCount(0)
})
