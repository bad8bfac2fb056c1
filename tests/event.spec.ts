/*
 * Puts the reporting of events under strain: incomplete reports, double taps, failing uploads, a
 * missing position and a session that ends. The first test prepares its reports through the
 * workflow API and lets the page only accept them. The other two hold back or abort requests with
 * routes to bring about the awkward moment. In those two the order matters: a route or a wait is
 * set up before the tap that sends the request.
 */
import type { Page } from '@playwright/test'
import { attach, press } from './support/form'
import { endSession, fillIn } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const field = (page: Page, name: RegExp) => page.getByRole('button', { name }).filter({ visible: true })

// In 荷塘社区, next to where the resident lives.
test.use({ geolocation: { longitude: 120.976, latitude: 43.0215 }, permissions: ['geolocation'] })

test('a handler accepts a report that lacks what only its reporter could fill in', async ({
  page,
  signInAs,
  open,
  address,
}) => {
  for (const [username, wfCode] of [
    ['worker', 'event_mssx'],
    ['police', 'event_shza'],
  ] as const) {
    await signInAs(username)
    const Authorization = `Bearer ${await page.evaluate(() => localStorage.getItem('AccessToken'))}`
    // A call with data is sent as POST, one without as GET. The token is that of the user signed
    // in for this round, so `call` is built anew in each.
    const call = async (path: string, data?: object) => {
      const options = { method: data ? 'POST' : 'GET', data, headers: { Authorization } }
      return (await (await page.request.fetch(`${address}/api/core/workflowywmain/${path}`, options)).json()).data
    }
    const { ywMain } = await call('ywcreate', { wfCode, formData: '{}' })
    const { ywStreams } = await call(`getywconfig/${ywMain.id}`)
    // Passes the first stream on with its empty form, so that the page opens at the handler's
    // step. Its id comes from the configuration read just before.
    await call('nextstream', { id: ywStreams[0].id })
    await open(`views/core/workflow/workflowYwMain/workflowApply?type=Open&id=${ywMain.id}`)
    await expect(page.getByText('事件描述')).toBeVisible()
    await press(page, '受理')
    await expect(page.getByRole('radio').first()).toBeVisible()
  }
})

test('on a slow line two taps open one event, and none over another page', async ({ page, signInAs, open }) => {
  await signInAs('resident')
  await page.route('**/getywconfig/**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 800))
    await route.continue()
  })
  await open('views/cityservice/event/eventinfo/index')
  const card = page.locator('.event-card').first()
  const { x, y } = (await card.boundingBox())!
  // Taps the bare point on the screen. Tapping the locator would wait until the card can be hit,
  // and the second tap might no longer come while the first is loading.
  const tap = () => page.touchscreen.tap(x + 40, y + 40)
  await tap()
  await expect(page.getByText('加载中...')).toBeVisible()
  await tap()
  await expect(page.getByText('处理进度')).toBeVisible()
  await page.goBack()
  const answered = page.waitForResponse('**/getywconfig/**')
  await card.tap()
  await page.goBack()
  // The answer arrives after the page was left. Waiting for it gives a late opening the chance to
  // show itself before the checks.
  await answered
  await expect(page.getByRole('button', { name: '事件上报' }).first()).toBeVisible()
  await expect(page).toHaveURL(/pages\/index/)
})

test.describe('outdoors', () => {
  // The phone refuses its position.
  test.use({ permissions: [] })

  test('without position, addresses and a steady line, and after the end of the session, a report is still sent', async ({
    page,
    signInAs,
    open,
    address,
  }) => {
    test.slow()
    await signInAs('resident')
    await page.route(/\/tiles\//, (route) => route.abort())
    await open('views/core/workflow/workflowYwMain/workflowApply?type=create&code=event_mdjf')
    await field(page, /^事件类别/).tap()
    for (const name of ['邻里纠纷', '漏水纠纷']) await page.getByRole('option', { name }).first().tap()
    await page.getByLabel('身份证号').fill('153002 19900101 018x')
    await page.getByLabel('发现地点').fill('三号楼二单元')
    await page.getByLabel('事件描述').fill('楼上漏水')
    await page.goBack()
    await page.getByRole('dialog').filter({ hasText: '内容还没有提交' }).getByRole('button', { name: '取消' }).tap()

    // Whose place it is isn't known yet when the report is sent.
    await page.route('**/getGridData/', () => {}, { times: 1 })
    await field(page, /^地址/).tap()
    await page.frameLocator('iframe:visible').locator('.leaflet-container').tap()
    await page.locator('.point-picker').getByRole('button').tap()
    await press(page, '直接返回')
    await expect(field(page, /^地址/)).toHaveText(/经度/)

    const uploads = '**/sys-file/upload'
    await page.route(uploads, (route) => route.abort())
    await attach(page, false)
    const again = page.getByText('重新上传', { exact: true })
    await expect(again).toBeVisible()
    await press(page, '提交')
    await expect(told(page)).toContainText('有附件上传失败')
    // Uploads work again only from here. The retry has to be answered before the session ends, or
    // it could fail for another reason.
    await page.unroute(uploads)
    const stored = page.waitForResponse(uploads)
    await again.tap()
    await stored

    await endSession(page, address)
    await press(page, '提交')
    await press(page, '去登录')
    await fillIn(page, 'resident')
    // The text typed before the login is still there, and the report has to be submitted again by
    // hand.
    await expect(page.getByLabel('事件描述')).toHaveValue('楼上漏水')
    await press(page, '提交')
    await expect(told(page)).toContainText('提交成功')
    // That of the point, not of the reporter's home.
    await expect(page.getByText('书院街道/崇德社区')).toBeVisible()
  })
})
