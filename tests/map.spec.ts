/*
 * Picks points and addresses on a map inside an iframe and checks what reaches the form that asked
 * for them. The helpers build on each other: the picker is opened, a search centres a place, a tap
 * on the centre sets the point, and a confirmation hands it over. Routes make address lookups
 * late, tiles missing or the map page unreachable, and they are set before the step whose requests
 * they should catch. The form's field is found by its label throughout, while its text becomes the
 * address.
 */
import type { Page } from '@playwright/test'
import { landmarks, pointAt } from '../server/city/plan'
import { startServer } from './support/server'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const map = (page: Page) => page.frameLocator('iframe:visible')

/**
 * The picker counts as open once a tile has loaded, so this can't be used where tiles are blocked.
 */
async function openPicker(page: Page) {
  await page.getByRole('button', { name: '上报地址' }).tap()
  await expect(map(page).locator('.leaflet-tile-loaded').first()).toBeVisible()
}

/** Brings a place to the middle of the map. */
async function search(page: Page, place: string) {
  // The wait is set up before the tap, because a quick reply could otherwise pass unnoticed.
  const found = page.waitForResponse(/geocoder\?ds=/)
  await map(page).getByPlaceholder('请输入搜索地址').fill(place)
  await map(page).getByRole('button', { name: '搜索' }).tap()
  await found
  // The reply comes before the map has finished moving, and a tap on the centre during the move
  // would hit another place.
  await page.waitForTimeout(500)
}

const confirm = (page: Page) => page.locator('.point-picker').getByRole('button', { name: '确定' }).tap()

/**
 * Relies on the search to put the place in the middle. The box is measured in page coordinates, as
 * the touchscreen needs: a frame at 0, 50 that is 360 wide and 600 high is tapped at 180, 350.
 */
async function tapOn(page: Page, place: string) {
  await search(page, place)
  const { x, y, width, height } = (await page.locator('iframe:visible').boundingBox())!
  await page.touchscreen.tap(x + width / 2, y + height / 2)
}

/**
 * The name holds & and %, which mean something else in a URL, so it arrives whole only if it is
 * encoded on the way. The $ rules out leftovers behind it.
 */
const shop = /人民路\d+号鲜果&茶100%果汁店$/

test('a form gets its point from a tap on the map and shows it again', async ({ page, open }) => {
  await open('views/core/demo/index?part=map')
  await openPicker(page)
  // No point is set yet, so confirming only brings up the message.
  await confirm(page)
  await expect(told(page)).toContainText('未选择坐标点')

  // The positioning is switched on while the form is open.
  await page.goBack()
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ longitude: 121.01, latitude: 43 })
  await openPicker(page)
  await expect(map(page).locator('.lng dd')).toHaveText('121.01')

  await tapOn(page, '鲜果&茶100%果汁店')
  await expect(map(page).locator('.address dd')).toHaveText(shop)
  // The button in the page bar hands the point over just as the picker's own one does elsewhere.
  await page.locator('.page-bar').getByText('确定', { exact: true }).filter({ visible: true }).tap()
  await expect(page.getByRole('button', { name: '上报地址' })).toHaveText(shop)

  await page.getByRole('button', { name: '只读地址' }).tap()
  await expect(map(page).locator('.address dd')).toHaveText(shop)
  // The decimals stay open, since they depend on the pixel that was tapped.
  await expect(map(page).locator('.lat dd')).toHaveText(/^43\.\d+$/)
  await expect(map(page).locator('.leaflet-marker-icon')).toHaveCount(1)
})

test('an address that arrives late does not label a newer point', async ({ page, open }) => {
  let late = () => {}
  // A promise runs its executor at once, so late already is the resolver when the route below is
  // set.
  const held = new Promise<void>((resolve) => (late = resolve))
  // Holds back the first address lookup alone; the one for the second place passes freely.
  await page.route(
    /postStr=/,
    async (route) => {
      await held
      await route.continue()
    },
    { times: 1 },
  )
  await open('views/core/demo/index?part=map')
  await openPicker(page)
  await tapOn(page, '火车站')
  // The marker stands although its address is still on its way.
  await expect(map(page).locator('.leaflet-marker-icon')).toHaveCount(1)
  await confirm(page)
  await page.getByText('继续等待', { exact: true }).tap()
  await tapOn(page, '东市场')
  await expect(map(page).locator('.address dd')).toHaveText(/东市场$/)
  // The only lookup still open is the held one, so this reply is the outdated address. Were it
  // taken over, the field would end up with 火车站 instead of 东市场.
  const answered = page.waitForResponse(/postStr=/)
  late()
  await answered
  await confirm(page)
  await expect(page.getByRole('button', { name: '上报地址' })).toHaveText(/东市场$/)

  // Whoever doesn't wait has the address in the form once it is found.
  await page.route(/postStr=/, (route) => route.abort(), { times: 1 })
  await openPicker(page)
  await tapOn(page, '火车站')
  await confirm(page)
  await page.getByText('直接返回', { exact: true }).tap()
  await expect(page.getByRole('button', { name: '上报地址' })).toHaveText(/火车站$/)
})

test('a point can be set while no map pictures arrive', async ({ page, open }) => {
  await page.route(/\/tiles\/\d+\//, (route) => route.abort())
  await open('views/core/demo/index?part=map')
  // Taps the button itself, because openPicker would wait for a tile that never comes.
  await page.getByRole('button', { name: '上报地址' }).tap()
  await expect(map(page).getByText('地图图片加载失败')).toBeVisible()
  await tapOn(page, '市图书馆')
  await expect(map(page).locator('.address dd')).toHaveText(/市图书馆$/)
  await confirm(page)
  await expect(page.getByRole('button', { name: '上报地址' })).toHaveText(/市图书馆$/)
})

test('a map that did not load offline is asked for again', async ({ page, open }) => {
  await open('views/core/demo/index?part=map')
  // Set after the form has opened, so that the form loads and just the map page inside it fails.
  await page.route(/hybrid\/html\/tdt/, (route) => route.abort())
  await page.getByRole('button', { name: '上报地址' }).tap()
  await expect(page.getByText('页面加载失败，请检查网络')).toBeVisible()
  // This route has no limit of times and would stop the reload as well.
  await page.unroute(/hybrid\/html\/tdt/)
  await page.getByRole('button', { name: '重新加载' }).tap()
  await expect(map(page).locator('.leaflet-tile-loaded').first()).toBeVisible()
})

test('a place that was chosen stays when the phone learns where it is', async ({ page, open }) => {
  // Has to come before open, as init scripts run ahead of the page's own. The promise listens from
  // the start and stays pending until the test sends the event, which puts the position after the
  // choice.
  await page.addInitScript(() => {
    const fix = new Promise((resolve) => addEventListener('fix', () => resolve({ longitude: 121.03, latitude: 43.02 })))
    Object.assign(window, { velmoraPhone: { locate: () => fix } })
  })
  await open('views/core/demo/index?part=map')
  await page.getByText('选择附近地点').tap()
  const place = page.locator('.place-row').nth(2)
  await place.tap()
  await page.evaluate(() => dispatchEvent(new Event('fix')))
  await expect(page.locator('.leaflet-marker-icon')).toHaveCount(1)
  await expect(place).toHaveAttribute('aria-pressed', 'true')
})

test('a place is chosen near the pin or by its name', async ({ page, open }) => {
  await open('views/core/demo/index?part=map')
  await page.getByText('选择附近地点').tap()
  // Looked up anew at each use, so it follows the choice from row to row. Two pressed rows would
  // fail the check for visibility.
  const chosen = page.locator('[aria-pressed=true]')
  await expect(chosen).toBeVisible()
  await page.getByRole('button', { name: '搜索地址' }).tap()
  await page.getByPlaceholder('请输入地址').fill('市人民医院')
  await page.getByRole('button', { name: /^市人民医院/ }).tap()
  await expect(chosen).toHaveText(/^市人民医院/)
  await page.getByPlaceholder('补充详细地址').fill('门诊楼')
  await page.getByText('确定', { exact: true }).tap()
  // Name and detail are joined without anything between them: 市人民医院 and 门诊楼.
  await expect(page.getByRole('button', { name: '上报地址' })).toHaveText('市人民医院门诊楼')

  await page.getByRole('button', { name: '只读地址' }).tap()
  // The expected point is worked out from the server's own plan. Four decimals are compared, so
  // 121.02004 would be looked for as 121.0200.
  const hospital = pointAt(landmarks.find(({ name }) => name === '市人民医院')!)
  await expect(map(page).locator('.lng dd')).toContainText(hospital.lon.toFixed(4))
})

test('services of others convert a point, from a server of their own', async ({ page, open }) => {
  // A second server has a port and thus an origin of its own, so the conversion is tried across
  // origins.
  const { address, stop } = await startServer()
  // The page gets its settings while it loads, so they are replaced before open.
  await page.route('**/settings.js', (route) =>
    route.fulfill({
      contentType: 'text/javascript',
      body: `window.velmoraSettings = { baiduServer: '${address}/tiles', amapServer: '${address}/tiles' }`,
    }),
  )
  await open('views/core/demo/index?part=map')
  await openPicker(page)
  await tapOn(page, '市图书馆')
  await expect(map(page).locator('.address dd')).toContainText('市图书馆')
  await confirm(page)
  await page.getByRole('button', { name: '换算坐标' }).tap()
  await expect(page.getByText(/百度 121\.\d+,43\.\d+\n高德 121\.\d+,43\.\d+/)).toBeVisible()
  stop()
})

test('a point that a search has moved out of sight is not handed over unasked', async ({ page, open }) => {
  await open('views/core/demo/index?part=map')
  await openPicker(page)
  await tapOn(page, '火车站')
  await expect(map(page).locator('.address dd')).toHaveText(/火车站/)
  await search(page, '市图书馆')
  await confirm(page)
  // The first answer returns to the picker with the old point kept; the second hands over that
  // point, 火车站, and not the place searched for last.
  await page.getByRole('button', { name: '重新选择' }).tap()
  await confirm(page)
  await page.getByRole('button', { name: '仍要使用' }).tap()
  await expect(page.getByRole('button', { name: '上报地址' })).toHaveText(/火车站/)
})

test.describe('in the browser of WeChat', () => {
  // WeChat is recognised by MicroMessenger in the user agent. The setting holds for this group
  // alone.
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 13) Chrome/110 Mobile MicroMessenger/8.0.34' })

  test('the map answers the app all the same', async ({ page, open }) => {
    await open('views/core/demo/index?part=map')
    const field = page.getByRole('button', { name: '单位地址*' })
    await field.tap()
    await expect(map(page).locator('.leaflet-tile-loaded').first()).toBeVisible()
    await tapOn(page, '市图书馆')
    await expect(map(page).locator('.address dd')).toHaveText(/市图书馆$/)
    // Here the map page's own button saves, inside the frame, so the answer must travel from the
    // frame to the app.
    await map(page).getByText('保存').tap()
    await expect(field).toHaveText(/市图书馆$/)
  })
})
