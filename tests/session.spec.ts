/*
 * Drives the app in a phone-like page through the beginnings and ends of a session: expiry,
 * sign-out, a change of user, and starts with the server changed or out of reach. A test signs in
 * with fillIn on the login page or with signInAs, then endSession or a route makes the server
 * refuse, and the checks read what the page and localStorage still hold. Routes and waits are set
 * up before the step whose call they catch, since neither sees what has already gone by. Unsent
 * text in a form and the stack of opened pages have to outlive a new sign-in, while a user's data
 * must not.
 */
import type { Page } from '@playwright/test'
import { killApp, press } from './support/form.ts'
import { callAs, endSession, fillIn } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const loginPage = 'pages/login/halvet-people/index'
const demo = 'views/core/demo/index'
const card = (page: Page, name: string) => page.locator('.home-cards').getByText(name, { exact: true })
/**
 * Closed dialogs may stay in the document, so only a visible one counts; toBeHidden also passes
 * when there is none.
 */
const dialog = (page: Page) => page.getByRole('dialog').filter({ visible: true })
const stored = (page: Page) => page.evaluate(() => Object.keys(localStorage))

// Runs after a failed test too, so whatever a test changed on the server doesn't reach the next
// one.
test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

test('a session lasts over a reload; once the server ends it, nothing of the user stays', async ({
  page,
  open,
  address,
}) => {
  await open(loginPage)
  await fillIn(page, 'resident')
  await expect(page.getByText('你好 林晓雯')).toBeVisible()
  await expect(card(page, '常用应用')).toBeVisible()
  await page.reload()
  await expect(page.getByText('你好 林晓雯')).toBeVisible()
  await expect(card(page, '常用应用')).toBeVisible()

  await card(page, '留言板').tap()
  await expect(page.getByText('社区食堂周末开放吗？')).toBeVisible()
  await endSession(page, address)
  await page.reload()
  await expect(dialog(page)).toContainText('登录状态已过期')
  // The comparison is exact: one more key left in localStorage fails the test. It runs while the
  // dialog still waits for its button, so the clean-up can't depend on that tap.
  expect(await stored(page)).toEqual(['mobileConfigJson'])
  await page.getByRole('button', { name: '去登录' }).tap()
  await expect(page).toHaveURL(/pages\/login/)
  // Another user signs in on a freshly loaded page, so a greeting taken from the first user's data
  // would show here.
  await page.reload()
  await fillIn(page, 'newcomer')
  await expect(page.getByText('你好 赵明远')).toBeVisible()
  await expect(dialog(page)).toBeHidden()
})

test('the next day the session goes on, whatever page comes first', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  // Only the access token is spoilt. The session on the server goes on, so the app has to get past
  // the refused token without asking the user.
  await page.evaluate(() => localStorage.setItem('AccessToken', 'has run out'))
  await open('pages/msg/index')
  await expect(page.getByText('陈建国')).toBeVisible()
  // Checked after the message shows; earlier, a page that had asked for nothing yet would pass as
  // well.
  await expect(dialog(page)).toHaveCount(0)
})

const expired = '登录状态已过期'
// Each pair holds what the dialog says and the button that leads on to the login page.
for (const [says, leads] of [
  [expired, '去登录'],
  ['已在别处登录', '确定'],
] as const)
  test(`a form survives the end of the session: ${says}`, async ({ page, open, signInAs, address }) => {
    await signInAs('resident')
    await open(`${demo}?part=text`)
    // A locator looks its element up anew at each use, so this one still serves after the reload
    // and the second sign-in.
    const field = page.getByRole('textbox').first()
    await field.fill('辛苦写下的内容')
    // The expired session is truly ended on the server. The other case is played by a single
    // made-up 426 reply; with times at 1, the calls after the new sign-in reach the server again.
    if (says === expired) await endSession(page, address)
    else await page.route(/serverform/, (route) => route.fulfill({ status: 426, json: { msg: says } }), { times: 1 })
    // The home page below asks by itself, and may have done so before.
    await page.getByRole('tab', { name: '下发表单' }).dispatchEvent('click')
    await expect(dialog(page)).toContainText(says)
    await page.getByRole('button', { name: leads }).tap()
    await expect(page).toHaveURL(/pages\/login/)
    // Whoever reads the code of an SMS may find the app loaded anew.
    if (says === expired) await page.reload()
    await fillIn(page, 'resident')
    await page.getByRole('tab', { name: '文字' }).tap()
    await expect(field).toHaveValue('辛苦写下的内容')
    // Going back from a form with unsent text asks first, so the home page comes only after the
    // confirmation.
    await page.goBack()
    await page.getByRole('button', { name: '确认' }).tap()
    await expect(page.getByText('你好 林晓雯')).toBeVisible()
  })

test('a form survives the end of the session and of the app, also on a slow line', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('resident')
  await open(`${demo}?part=text`)
  await page.getByRole('textbox').first().fill('辛苦写下的内容')
  await endSession(page, address)
  await page.getByRole('tab', { name: '下发表单' }).dispatchEvent('click')
  // The user puts off signing in, so the text has to be kept without a visit to the login page.
  await page.getByRole('button', { name: '再逛会' }).tap()
  const next = await killApp(page)
  // A handler that neither answers nor continues leaves the request hanging. Whatever asks for the
  // root address from here on waits without end, and the sign-in must not depend on it.
  await next.route(`${address}/`, () => undefined)
  // A change of the hash stays within the loaded document, so it needs no request for the address
  // held up above.
  await next.evaluate((path) => (location.hash = `#/${path}`), loginPage)
  await fillIn(next, 'resident')
  await next.getByRole('tab', { name: '文字' }).tap()
  await expect(next.getByRole('textbox').first()).toHaveValue('辛苦写下的内容')
})

test('a list that was refused is there after signing in again', async ({ page, open, signInAs, address }) => {
  await signInAs('worker')
  await open()
  // The session ends before the list is opened, so the first request of that page is already
  // refused.
  await endSession(page, address)
  await open('views/core/workflow/workflowYwCopyInfo/index')
  await page.getByRole('button', { name: '去登录' }).tap()
  await fillIn(page, 'worker')
  await expect(page.getByText('杨柳社区路灯不亮的办理')).toBeVisible()
})

test('pages that a visitor has opened are those of whoever signs in', async ({ page, open, address }) => {
  const article = { infoId: 7, infoSourceMain: '咨询新闻', infoSourceDeputy: '咨询新闻' }
  // The worker's praise is put on the server beforehand. The visitor doesn't see it as his own, so
  // the pressed button at the end proves that the article was loaded again for the worker.
  await callAs(page, address, 'worker', 'POST', 'core/servicepraise/toggle', article)
  await open('views/core/news/newsRelease/newsRelease-view?id=7')
  await expect(page.getByRole('button', { name: '点赞' })).toBeVisible()
  // Two more pages go on top of the article, which makes three that were opened without a user.
  // The steps back below visit them in reverse order.
  for (const path of ['cityservice/bangong/duorenhuiyi/index', 'core/workLog/addWorkLog']) {
    await page.evaluate((target) => (location.hash = `#/views/${target}`), path)
    // The address stands there at once, the page has a number only when it has opened.
    await page.waitForFunction((target) => {
      const top = history.state?.stack.at(-1)
      return top?.id && top.url === `views/${target}`
    }, path)
  }
  await page.getByLabel('工作内容').fill('巡查了三条街')
  await press(page, '复制上一条')
  await press(page, '去登录')
  await fillIn(page, 'worker')
  // The title comes from the worker's copied report, while the content typed as a visitor must not
  // be overwritten by it.
  await expect(page.getByLabel('标题')).toHaveValue('陈建国的工作日报')
  await expect(page.getByLabel('工作内容')).toHaveValue('巡查了三条街')
  await page.evaluate(() => history.go(-1))
  await press(page, '确认')
  await expect(page.getByText('刘淑芬')).toBeVisible()
  // The page shows a moment before the browser has gone back to it.
  await expect(page).toHaveURL(/duorenhuiyi/)
  await page.evaluate(() => history.go(-1))
  await expect(page.getByRole('button', { name: '点赞' })).toHaveAttribute('aria-pressed', 'true')
})

test('what comes late of a sign-out, or of a sign-in that was given up, closes nothing', async ({
  page,
  open,
  signInAs,
}) => {
  // Changing only the hash keeps the same document alive, so replies to its earlier calls can
  // still arrive.
  const go = (path: string) => page.evaluate((target) => (location.hash = `#/${target}`), path)
  let slow = 0
  await signInAs('resident')
  await open('pages/user/halvet-people/index')
  // The handler counts the call and leaves it pending. The pattern takes the sign-out and a
  // sign-in by password, so the count reaches 2 when both are held.
  await page.route(/auth\/(token\/logout|oauth\/token.*password)/, () => void slow++)
  await press(page, '退出登录')
  await press(page, '确定')
  await expect(page.getByText('一键办理')).toBeVisible()
  await go(loginPage)
  await fillIn(page, 'resident')
  await expect.poll(() => slow).toBe(2)
  await page.goBack()

  await go(`${demo}?part=text`)
  const field = page.getByRole('textbox').first()
  await field.fill('辛苦写下的内容')
  // Both go on to the server now.
  await page.unrouteAll()
  await go(loginPage)
  await fillIn(page, 'worker')
  await expect(field).toHaveValue('辛苦写下的内容')
  // Had the resident's late reply been taken, his nickname would stand here instead of the
  // worker's.
  expect(await page.evaluate(() => JSON.parse(localStorage.userInfo).nickname)).toBe('陈建国')
})

test('an identity of WeChat that no account knows leads to the registration, unless its user has gone on', async ({
  page,
  open,
}) => {
  // The settings travel as a JSON string inside the JSON reply, so they are encoded twice.
  const mobileJsonConfig = JSON.stringify({ wxShare: true })
  await page.route('**/core/mobileconfig/**', (route) =>
    route.fulfill({ json: { code: 0, data: { mobileJsonConfig } } }),
  )
  // An init script runs before the page's own scripts, so the app finds the phone's bridge from
  // its start; it has to be added before open.
  await page.addInitScript(() => {
    const weixin = { installed: true, signIn: async () => ({ openId: 'of nobody' }) }
    Object.assign(window, { velmoraPhone: { weixin } })
  })
  await open(loginPage)
  let refuse = () => {}
  // The first call is held until refuse is run, which sends it on to the server. Later calls pass
  // untouched because times is 1.
  await page.route('**/token/wx*', (route) => void (refuse = () => void route.continue()), { times: 1 })
  const asked = page.waitForRequest('**/token/wx*')
  await press(page, '微信登录')
  await asked
  await page.goBack()
  const refused = page.waitForResponse('**/token/wx*')
  refuse()
  await refused
  // The app has read the refusal once a later call has its answer.
  await page.evaluate(() => fetch('/').then((reply) => reply.text()))
  // The user had left the login page before the refusal came, so no registration may be prepared
  // for him.
  expect(await stored(page)).not.toContain('weixinNewcomer')
  await page.getByRole('button', { name: '我的', exact: true }).tap()
  await page.getByText('点击登录平台').tap()
  await press(page, '微信登录')
  await expect(page.getByRole('heading', { name: '会员注册' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '微信登录' })).toBeVisible()
})

test('whoever signs out hears what was never sent, and leaves nothing of it in any window', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('resident')
  await open(`${demo}?part=text`)
  await page.getByRole('textbox').first().fill('辛苦写下的内容')
  // Leaving a field makes the form store its text at once; without this the other window might
  // find nothing unsent to warn of.
  await page.evaluate(() => dispatchEvent(new Event('focusout')))
  // A page of the same context shares localStorage with the first, as two windows of one browser
  // do.
  const other = await page.context().newPage()
  await other.goto(`${new URL(page.url()).origin}/#/pages/user/halvet-people/index`)
  await press(other, '退出登录')
  await expect(dialog(other)).toContainText('还没有提交或发送的内容会被删除')
  await press(other, '确定')
  // Nobody touches the first window; it has to follow the sign-out made in the other one.
  await expect(page.getByText('一键办理')).toBeVisible()
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('辛苦写下')
})

test('no key leads whoever uses the phone next to what was open before', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open('views/cityservice/messageboard/dxmessageboard/index')
  await page.getByText('查看详情').last().tap()
  await expect(page.getByText('您好，社区食堂周六开放午餐，周日休息。')).toBeVisible()
  await signInAs('newcomer')
  await page.goBack()
  await expect(page.getByText('你好 赵明远')).toBeVisible()
  // Further back lies only what was there before the app.
  await page.evaluate(() => history.go(-2))
  // The app's own addresses carry a hash, so one without it lies before the app.
  await expect(page).not.toHaveURL(/#/)
})

test('an address typed while the app still starts is the one to open', async ({ page, open }) => {
  await page.addInitScript(() => {
    // The app's request for a lock serves as a moment in the middle of its start. The original
    // method is kept and called with the same receiver and arguments, so the lock works as usual.
    const { request } = LockManager.prototype
    LockManager.prototype.request = function (...given: unknown[]) {
      location.hash = '#/views/core/news/newsRelease/newsRelease-view?id=7'
      return Reflect.apply(request, this, given) as Promise<never>
    }
  })
  await open()
  await expect(page.getByRole('button', { name: '点赞' })).toBeVisible()
})

test('a switch of the server reaches the next page opened, and the next start', async ({ page, open }) => {
  const switches = '**/core/mobileconfig/**'
  const forgotten = page.getByRole('button', { name: '找回密码' })
  await open(loginPage)
  await expect(forgotten).toBeVisible()

  const mobileJsonConfig = JSON.stringify({ passwordRetrievalPeople: false })
  await page.route(switches, (route) => route.fulfill({ json: { code: 0, data: { mobileJsonConfig } } }))
  await open()
  await card(page, '志愿服务').tap()
  await page.getByRole('button', { name: '去登录' }).tap()
  // Waiting for the registration link shows that the login page is drawn; only then does a missing
  // button mean that it's switched off.
  await expect(page.getByText('立即注册')).toBeVisible()
  await expect(forgotten).toHaveCount(0)

  await page.unroute(switches)
  // The switches can't be fetched now, so the button stays away only if the app kept the last
  // answer.
  await page.route(switches, (route) => route.abort())
  await open(loginPage)
  await expect(page.getByText('立即注册')).toBeVisible()
  await expect(forgotten).toHaveCount(0)
})

test('without its server the app starts, says what is wrong and goes on once it is back', async ({ page, open }) => {
  // The path must begin with api right after the port: ":8080/api/x" is caught, ":8080/src/api/x"
  // is not.
  const api = /:\d+\/api\//
  await page.route(api, (route) => route.abort())
  await open()
  await expect(told(page)).toHaveText('网络请求出错：连接不上服务器，请检查网络')
  await expect(page.getByText('首页加载失败')).toBeVisible()
  await page.unroute(api)
  await page.getByRole('button', { name: '重新加载' }).tap()
  await expect(card(page, '法律服务')).toBeVisible()

  // With the store emptied, no home page kept from the first half can stand in for the failed one.
  await page.evaluate(() => localStorage.clear())
  await page.route(api, (route) => route.abort())
  await open()
  await expect(page.getByText('首页加载失败')).toBeVisible()
  await page.unroute(api)
  // Going offline and online again fires the browser's online event. The cards must then come
  // without a tap on the reload button, and the route has to be gone by then.
  for (const gone of [true, false]) await page.context().setOffline(gone)
  await expect(card(page, '法律服务')).toBeVisible()
})
