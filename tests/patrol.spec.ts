/*
 * Walks through patrols and checkpoint tours with a simulated position, network and clock. The
 * tests move the browser's position, wait until the app has taken it in, and then compare the
 * track in localStorage, the figures on the map and what the pages show. The map sits in a frame
 * of its own, so its buttons are reached through a frame locator and those of the page around it
 * directly. Waiting between steps matters: a position replaced too early may never be noticed by
 * the app.
 */
import type { Page } from '@playwright/test'
import type { PatrolSpot } from '../src/api/cityservice/kqpatrolpunch'
import { landmarks, pointAt } from '../server/city/plan'
import { cards, fill, follow, go, press } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

/**
 * Looks the frame up anew at each use, so it still works after a reload or when the page is opened
 * again.
 */
const map = (page: Page) => page.frameLocator('iframe:visible')
/** Stands at a landmark, or so many metres north of it. */
async function standAt(page: Page, name: string, metres = 0) {
  const { lon: longitude, lat } = pointAt(landmarks.find((place) => place.name === name)!)
  // A degree of latitude is about 111,000 metres, so 60 metres north adds about 0.00054 degrees.
  // The longitude stays the same.
  await page.context().setGeolocation({ longitude, latitude: lat + metres / 111_000 })
}
/**
 * Gives the latitudes of the recorded points in their stored order, or an empty list when there is
 * no track. Latitude is enough, since the walks here lead straight north.
 */
const track = (page: Page) =>
  page.evaluate(() => (JSON.parse(localStorage.alwaysXl || '[]') as { latitude: number }[]).map((one) => one.latitude))

test('a patrol loses nothing to a dead spot, a jump of the position, the end of the app or a changed clock', async ({
  page,
  open,
  signInAs,
}) => {
  // Installed before the app is opened, so that its timers run on this clock and can be
  // fast-forwarded later.
  await page.clock.install()
  await page.context().grantPermissions(['geolocation'])
  await standAt(page, '万和广场')
  await signInAs('worker')
  await open('views/cityservice/kqgl/signin/always')
  await map(page).getByRole('button', { name: '立即 开启' }).tap()
  await expect.poll(() => track(page)).toHaveLength(1)

  // No network, and for a moment a position in another part of the town.
  await page.route(/saveSsjkAll|geocoder\?/, (route) => route.abort())
  const fix = () => page.evaluate(() => localStorage.getLocation)
  const before = await fix()
  await standAt(page, '火车站')
  // Waits until the app has stored the far position. Without this the next one could replace it
  // unseen and the jump would not be tested.
  await expect.poll(fix).not.toBe(before)
  await standAt(page, '万和广场', 60)
  // The start and the point 60 metres north make two. The station in between must not have become
  // a third.
  await expect.poll(() => track(page)).toHaveLength(2)

  // What the phone's storage took within the last minute is gone with the app.
  await page.evaluate(() => {
    // Removes what the app noted about the running patrol and reloads, so the patrol has to come
    // back from somewhere other than these keys.
    for (const key of Object.keys(localStorage)) if (/^(always|groupId|lastGroupId)/.test(key)) delete localStorage[key]
    location.reload()
  })
  await expect(map(page).getByRole('button', { name: '关闭 定位' })).toBeVisible()
  // Puts the page's clock back by 3,600,000 milliseconds, one hour, in the middle of the patrol.
  await page.clock.setSystemTime(Date.now() - 3_600_000)
  await standAt(page, '万和广场', 120)
  await expect.poll(async () => (await track(page)).length).toBeGreaterThan(2)
  const walked = await track(page)
  // Latitudes that rise all the way show that the points kept the order in which they were walked,
  // although the later ones carry an earlier time.
  expect(walked).toEqual(walked.toSorted((one, other) => one - other))
  // Two stretches of 60 metres make 0.120 km. The time stays under a minute, so the hour taken off
  // the clock must not show in it.
  await expect(map(page).locator('.figures')).toContainText(/00:00:\d\d.*0\.120 km/)
  await map(page).getByRole('button', { name: '关闭 定位' }).tap()
  await expect.poll(() => page.evaluate(() => localStorage.groupId)).toBeUndefined()

  // Back in the net, of which nobody tells the app.
  await page.unroute(/saveSsjkAll|geocoder\?/)
  // Starts listening before the clock moves, or the reply could arrive unnoticed.
  const sent = page.waitForResponse(/saveSsjkAll/)
  await page.clock.fastForward('01:00')
  await sent
  await press(page, '巡查历史')
  await expect(cards(page).first()).toContainText('0.12km')
  await cards(page).first().tap()
  await expect(cards(page).first().getByText('湖滨区')).toHaveCount(2)
  await cards(page).first().tap()
  await expect(map(page).locator('.figures')).toContainText('0.120 km')

  // The next one is forgotten in a pocket overnight. The server doesn't tell the time, as other cities' servers.
  await page.route(/saveSsjkAll/, (route) => route.fulfill({ json: { code: 0, data: true } }))
  await open('views/cityservice/kqgl/signin/always')
  await map(page).getByRole('button', { name: '立即 开启' }).tap()
  await expect.poll(() => track(page)).toHaveLength(1)
  // This is 70 seconds. With the two minutes below it makes 190 seconds, or 3:10, hence the 00:03
  // in the figures.
  await page.clock.fastForward('01:10')
  await standAt(page, '万和广场', 180)
  await expect.poll(() => track(page)).toHaveLength(2)
  const stored = page.waitForResponse(/saveSsjkAll/)
  await page.clock.fastForward('01:00')
  await stored
  await page.clock.fastForward('01:00')
  await expect(map(page).locator('.figures')).toContainText(/00:03:\d\d/)
  // Eight hours without a new position make the app end the patrol by itself and offer a new
  // start.
  await page.clock.fastForward('08:00:00')
  await expect(told(page)).toHaveText('上次巡逻未手动结束，已按最后的位置自动结束')
  await expect(map(page).getByRole('button', { name: '立即 开启' })).toBeVisible()
})

test('a worker patrols, loses the line, finds a fire hazard, hands it over and writes the log for the director', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await page.context().grantPermissions(['geolocation'])
  await standAt(page, '万和广场')
  await signInAs('worker')
  await open()
  await go(page, '巡逻定位')
  await map(page).getByRole('button', { name: '立即 开启' }).tap()
  await expect.poll(() => track(page)).toHaveLength(1)
  await page.context().setOffline(true)
  await standAt(page, '万和广场', 60)
  // The track has to grow while offline, so points are kept on the phone first.
  await expect.poll(async () => (await track(page)).length).toBeGreaterThan(1)
  await page.context().setOffline(false)
  await page.goBack()

  await go(page, '更多应用', '消防单位')
  await cards(page).filter({ hasText: '好邻居超市' }).tap()
  await press(page, '移交消防')
  await press(page, '确认')
  await fill(page, { 移交原因: '疏散通道堆满货物' })
  await press(page, '移交')
  const next = page.locator('.next-dialog:visible')
  await next.getByRole('radio', { name: /王立群/ }).tap()
  await next.locator('.next-dialog-send').tap()
  await expect(next).toBeHidden()
  await page.goBack()
  await expect(cards(page).filter({ hasText: '好邻居超市' })).toContainText('移交中')
  await page.goBack()
  await page.goBack()

  // The patrol has gone on meanwhile, and ends where no line brings its map.
  await page.context().setOffline(true)
  await go(page, '巡逻定位')
  // Without the space this is a button of the page itself. The one in the map reads 关闭 定位 and
  // can't be counted on while offline.
  await press(page, '关闭定位')
  await expect(told(page)).toHaveText('巡逻已结束')
  await page.context().setOffline(false)
  await page.goBack()

  await go(page, '工作日志', '添加')
  await fill(page, { 标题: '巡逻日志', 工作内容: '超市通道堵塞，已移交。' })
  await go(page, '复制上一条')
  // Copying the last entry must add it on a new line below what was typed, not replace it.
  await expect(page.getByLabel('工作内容')).toHaveValue(/^超市通道堵塞，已移交。\n巡查杨柳社区/)
  await page.getByLabel('抄送人').tap()
  await go(page, '按人员')
  await page.getByPlaceholder('输入姓名', { exact: true }).fill('刘淑芬')
  await page.getByRole('option', { name: /刘淑芬/ }).tap()
  // The first save takes over the chosen person, the second one stores the log. The title is
  // checked in between because the form must survive the trip to the picker.
  await press(page, '保存')
  await expect(page.getByLabel('标题')).toHaveValue('巡逻日志')
  await press(page, '保存')
  await expect(cards(page).first()).toContainText('巡逻日志')

  await signInAs('director')
  await open()
  await follow(page, '工作日志')
  await expect(page.getByText('超市通道堵塞，已移交。')).toBeVisible()
  await open()
  await go(page, '工作日志')
  await expect(cards(page).filter({ hasText: '巡逻日志 ( 抄送 )' })).toBeVisible()
  await expect(page.locator('.month-calendar .chosen')).toContainText('已填写')
  const read = async (who: string) => (await callAs(page, address, who, 'GET', 'core/worklog/4')).code
  // The same log is asked for by two accounts: the director, to whom it was copied, gets code 0,
  // the police account gets 1.
  expect([await read('director'), await read('police')]).toEqual([0, 1])
})

test('no patrol starts without a position or a network', async ({ page, open, signInAs }) => {
  await signInAs('worker')
  await open('views/cityservice/kqgl/signin/always')
  // No permission has been granted yet, so starting a patrol and asking for the position must fail
  // with the same message.
  for (const name of ['立即 开启', '当前位置']) {
    await map(page).getByRole('button', { name }).tap()
    await expect(map(page).getByText('获取定位失败，请授权并开启位置信息')).toBeVisible()
  }

  await page.context().grantPermissions(['geolocation'])
  await standAt(page, '万和广场')
  await page.context().setOffline(true)
  await map(page).getByRole('button', { name: '立即 开启' }).tap()
  await expect(told(page)).toHaveText('巡逻没有开始，请检查网络后重试')
  await expect(map(page).getByRole('button', { name: '立即 开启' })).toBeVisible()
  // With permission but no network the position can still be found. It is the start of a patrol
  // that needs the server.
  await map(page).getByRole('button', { name: '当前位置' }).tap()
  await expect(map(page).getByText('获取当前位置成功')).toBeVisible()

  // On a slow line the page is left and opened again before the patrol has begun.
  await page.context().setOffline(false)
  // Takes the promise's resolve function, so the test decides when the held request may go on.
  let answer = () => {}
  const slow = new Promise<void>((resolve) => (answer = resolve))
  await page.route(/startAndSave/, async (route) => {
    await slow
    await route.continue()
  })
  const asked = page.waitForRequest(/startAndSave/)
  await map(page).getByRole('button', { name: '立即 开启' }).tap()
  // The request must be under way before the page is left, otherwise there would be no late answer
  // to deal with.
  await asked
  await page.goBack()
  await go(page, '巡逻定位')
  await expect(map(page).getByRole('button', { name: '立即 开启' })).toBeVisible()
  answer()
  // The answer belongs to a page that was left, yet the one opened since must switch to the
  // running patrol.
  await expect(map(page).getByRole('button', { name: '关闭 定位' })).toBeVisible()
})

test('checkpoints are punched where one stands, all of them once a tour', async ({ page, open, signInAs }) => {
  await signInAs('official')
  // What can be punched anywhere needs no place.
  await page.route(/getAvailableSpot/, async (route) => {
    const response = await route.fetch()
    const { data, ...reply } = await response.json()
    // Spreading false adds nothing, so spots with a range keep their coordinates and those without
    // get null. That is why the map below has three labels for four checkpoints.
    const spots = data.map((spot: PatrolSpot) => ({
      ...spot,
      ...(!spot.spotRange && { spotLng: null, spotLat: null }),
    }))
    await route.fulfill({ response, json: { ...reply, data: spots } })
  })
  await open('views/cityservice/kqgl/patrolPunch/index')
  await expect(map(page).locator('.map-label')).toHaveText(['万和广场', '市民服务中心', '市图书馆'])
  await press(page, '当前位置')
  await expect(map(page).getByText('获取定位失败')).toBeVisible()
  await page.context().grantPermissions(['geolocation'])
  await standAt(page, '万和广场', 300)
  const punch = (name: string) => page.getByRole('button', { name: `打卡 ${name}`, exact: true })
  await expect(punch('市人民政府')).toBeEnabled()
  // At 300 metres the square is out of reach, at 100 metres it can be punched. The spot without a
  // range is open at any distance.
  await expect(punch('万和广场')).toBeDisabled()
  await standAt(page, '万和广场', 100)
  await punch('万和广场').tap()
  await press(page, '确认')
  await expect(told(page)).toHaveText('打卡成功')
  await expect(page.getByText('状态：巡逻中')).toBeVisible()
  await press(page, '上报')
  await expect(page.getByRole('button', { name: /^位置/ }).filter({ visible: true })).toContainText('万和广场正门')
  await page.goBack()
  // Half way, the server doesn't say at once how far the tour is.
  await page.route(/getRecently/, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }), { times: 1 })
  await page.reload()
  await expect(page.getByRole('button', { name: '已打卡 万和广场' })).toBeVisible()
  for (const name of ['市民服务中心', '市图书馆', '市人民政府']) {
    await standAt(page, name)
    // Unlike the first punch of the tour, these go through without a confirmation.
    await punch(name).tap()
    await expect(page.getByRole('button', { name: `已打卡 ${name}` })).toBeVisible()
  }
  await expect(page.getByText('状态：已完成')).toBeVisible()

  await page.getByRole('button', { name: '已打卡 市人民政府' }).tap()
  await expect(page.getByRole('dialog')).toContainText('是否开启新打卡路线')
  await press(page, '取消')
  await press(page, '打卡历史')
  await expect(cards(page)).toHaveCount(1)
  // Whoever comes back may stand elsewhere.
  await page.context().clearPermissions()
  await page.goBack()
  // This spot needs no certain place but still needs a position, so without the permission its
  // button is off.
  await expect(page.getByRole('button', { name: '已打卡 市人民政府' })).toBeDisabled()
})
