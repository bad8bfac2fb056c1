/*
 * Plays the home page on a phone screen: the chosen apps, the ring of waiting steps, the floating
 * menu and the regular look for notices. Where the right result depends on stored data, the test
 * first asks the server through callAs in the same role and compares the screen with that answer.
 * Swipes go through drag, which speaks the browser's debugging protocol and so needs Chromium.
 */
import type { Locator, Page } from '@playwright/test'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const openedPage = (page: Page) => page.evaluate(() => history.state.stack.at(-1).url as string)

async function drag(page: Page, from: Locator, [dx, dy]: [number, number]) {
  // The trial run scrolls the element into view and waits until it is still and uncovered, without
  // tapping. Measured earlier, the box could be out of date when the finger lands.
  await from.tap({ trial: true })
  const { x, y, width, height } = (await from.boundingBox())!
  const phone = await page.context().newCDPSession(page)
  const start = { x: x + width / 2, y: y + height / 2 }
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', part?: number) =>
    phone.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: part === undefined ? [] : [{ x: start.x + dx * part, y: start.y + dy * part }],
    })
  await touch('touchStart', 0)
  // Ten moves, from 0.1 to about 1. Adding 0.1 repeatedly is inexact, so the limit lies half a
  // step above 1 and rounding can't drop the last move.
  for (let part = 0.1; part <= 1.05; part += 0.1) await touch('touchMove', part)
  // The finger rests before it lifts, so that the release does not look like a flick.
  await page.waitForTimeout(400)
  await touch('touchEnd')
}

test('seven apps chosen by the resident stand on the home page, in the order of the menu', async ({
  page,
  address,
  open,
  signInAs,
}) => {
  const { data } = await callAs(page, address, 'resident', 'GET', 'admin/menu/getUserTopMenu?routerPath=people_home')
  const menu = (data as { children: { label: string }[] }[]).flatMap(({ children }) =>
    children.map(({ label }) => label),
  )
  // Filtering the menu keeps the menu's order, whatever order the names come in; a name the menu
  // lacks drops out.
  const inOrder = (names: string[]) => [...menu.filter((label) => names.includes(label)), '更多应用']

  await signInAs('resident')
  await open()
  const apps = page.locator('.home-cards .menu-card')
  const proposed = inOrder(['我的上报', '法律援助', '公证服务', '人民调解', '每日签到', '通知公告', '留言板'])
  await expect(apps.getByRole('button')).toHaveText(proposed)

  await button(page, '更多应用').tap()
  await button(page, '管理').tap()
  const chosen = ['我的积分', '每日签到', '便民地图', '视频预约', '微心愿', '事件上报']
  for (const name of chosen) await button(page, name).tap()
  await expect(page.locator('.my-apps-mark').first()).toHaveCSS('position', 'absolute')
  await button(page, '保存').tap()
  // Six are chosen so far, and saving wants seven; 便民手册 is the seventh.
  await expect(page.getByRole('alert')).toHaveText('必须设置7个常用应用哦')
  await button(page, '便民手册').tap()
  await button(page, '保存').tap()
  await expect(button(page, '管理')).toBeVisible()
  await page.goBack()
  const own = inOrder([...chosen, '便民手册'])
  await expect(apps.getByRole('button')).toHaveText(own)

  // Tapping the seven again takes them all out. Saving none is accepted, unlike six, and brings
  // the proposed apps back.
  await button(page, '更多应用').tap()
  await button(page, '管理').tap()
  // They come first, and once more among all.
  for (const name of own.slice(0, 7)) await button(page, name).first().tap()
  await button(page, '保存').tap()
  await page.goBack()
  await expect(apps.getByRole('button')).toHaveText(proposed)
})

test('waiting steps turn in a ring and open from it', async ({ page, address, open, signInAs }) => {
  const { data } = await callAs(page, address, 'worker', 'GET', 'core/workflowywstream/myprocessingworkflow?size=5')
  const titles = (data as { records: { ywTitle: string }[] }).records.map(({ ywTitle }) => ywTitle)
  await signInAs('worker')
  await open()
  await expect(button(page, /待办\d+项/)).toBeVisible()
  // The locator is looked up anew at each use, so after a turn it means the card that is then in
  // front.
  const front = page.locator('.card-ring > :not([inert])')
  const turned = async (way: number, title: string) => {
    await drag(page, front, [way, 0])
    await expect(front).toContainText(title)
  }
  await expect(front).toContainText(titles[0]!)
  await turned(-200, titles[1]!)
  await turned(200, titles[0]!)
  // From the first title another turn to the right must reach the last one: this closes the ring.
  await turned(200, titles.at(-1)!)
  await turned(-200, titles[0]!)
  await front.getByRole('button', { name: '打开' }).tap()
  await expect.poll(() => openedPage(page)).toMatch(/workflowYwMain\/workflowApply\?type=Open&id=\d+$/)
})

test('a to-do list that comes late finds its place kept', async ({ page, signInAs, open }) => {
  await signInAs('worker')
  let answer = () => {}
  // The list's request hangs in the route until answer() is called, so the first measurement
  // surely happens without the list.
  const wanted = new Promise<void>((resolve) => (answer = resolve))
  await page.route(/myprocessingworkflow/, async (route) => {
    await wanted
    await route.continue()
  })
  await open()
  const next = page.locator('.page-card', { hasText: '工作台' })
  const before = await next.boundingBox()
  answer()
  await expect(page.getByRole('button', { name: /待办\d+项/ })).toBeVisible()
  expect(await next.boundingBox()).toEqual(before)
})

test('the floating menu is there for those with a verified identity; it docks where it is dragged', async ({
  page,
  open,
  signInAs,
}) => {
  const tab = button(page, '展开菜单')
  await signInAs('newcomer')
  await open()
  await expect(page.getByText('城市要闻')).toBeVisible()
  // Only meaningful after the wait for 城市要闻, as an empty page has no menu either.
  await expect(tab).toHaveCount(0)

  await signInAs('resident')
  await open()
  await tab.tap()
  const face = page.getByRole('button', { name: '菜单', exact: true })
  await drag(page, face, [-220, -900])
  // The drag aims far beyond the corner, and the menu stops at 14, 96 with its size of 48 by 48.
  await expect.poll(async () => Object.values((await face.boundingBox())!).map(Math.round)).toEqual([14, 96, 48, 48])
  await expect(page.getByText('个人中心')).toHaveCount(0)
  await button(page, '收起').tap()
  await expect(face).toBeHidden()
  await tab.tap()
  await face.tap()
  await page.getByText('个人中心').tap()
  await expect(page).toHaveURL(/pages\/user\/halvet-people\/index$/)
})

test('a visitor who comes and goes is asked for nothing, and who is signed in hears of notices once a minute', async ({
  page,
  open,
  signInAs,
}) => {
  // Must precede the first load, so that the page's timers obey this clock.
  await page.clock.install()
  let calls = 0
  page.on('request', (request) => request.url().includes('tzgltzjs/page') && calls++)
  for (const [as, looks] of [
    ['', 0],
    ['resident', 3],
  ] as const) {
    if (as) await signInAs(as)
    await open()
    const service = page.locator('.home-cards').getByText('便民地图')
    for (let time = 0; time < 3; time++) {
      await service.tap()
      await expect(service).toBeHidden()
      await page.goBack()
      await expect(service).toBeVisible()
    }
    // Calls made while coming and going don't count. The 185 seconds then hold three full minutes,
    // hence three looks when signed in.
    calls = 0
    await page.clock.runFor(185_000)
    await expect.poll(() => calls).toBe(looks)
    await expect(page.getByText('温馨提示')).toHaveCount(0)
  }
})
