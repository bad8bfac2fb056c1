/*
 * Two phone scenarios follow work events through the app, signing in as one role after another on
 * the same page. In the first, a report passes from 未受理 through 办理中 and 已办结 to 已评价, and each role
 * picks up what the one before left, so the steps cannot be reordered. The second refuses one
 * event, registers another, then looks at the refusal as a neighbour. The locator helpers match
 * visible elements only, and places are chosen on a map inside an iframe.
 */
import type { Page } from '@playwright/test'
import { pointAt } from '../server/city/plan'
import { follow, press, reopen } from './support/form'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const pages = 'views/core/event/list'
/**
 * The anchors keep a label from matching a longer one, while 事件描述 still matches when shown as
 * 事件描述*. The label enters the pattern unescaped, so brackets in it would act as regex syntax.
 */
const field = (page: Page, label: string) => page.getByLabel(new RegExp(`^${label}\\*?$`)).filter({ visible: true })
const card = (page: Page, type: string) => page.locator('.work-event:visible', { hasText: type })
const option = (page: Page, name: string) => page.getByRole('option', { name }).filter({ visible: true })

// The deployment's map begins between the city and the next village, where there is no grid.
test.beforeEach(async ({ page }) => {
  const { lon: longitude, lat: latitude } = pointAt({ column: 9, row: 0 })
  const body = `window.velmoraSettings = ${JSON.stringify({ platformSub: 'norvik', longitude, latitude })}`
  // Has to be registered before the app first loads; the settings script is answered from here and
  // does not reach the server.
  await page.route('**/settings.js', (route) => route.fulfill({ contentType: 'text/javascript', body }))
})

/** Saves a point in the middle of a community, or else of the map. */
async function choosePlace(page: Page, community?: string) {
  const map = page.frameLocator('iframe:visible')
  const found = map.getByText('请在地图上点击准确位置')
  // What the last search said may still stand there.
  await expect(found).toHaveCount(0)
  if (community) {
    await map.getByPlaceholder('请输入搜索地址').fill(community)
    await map.getByRole('button', { name: '搜索' }).tap()
    // Without this wait the tap below could come before the search has answered.
    await expect(found).toBeVisible()
  }
  // The tap takes page coordinates, so the iframe's offset is added: a frame at (0, 100) of 400 by
  // 600 is tapped at (200, 400). A frame that is not visible has no box, and the destructuring
  // would throw.
  const { x, y, width, height } = (await page.locator('iframe:visible').boundingBox())!
  await page.touchscreen.tap(x + width / 2, y + height / 2)
  await map.getByRole('button', { name: '保存' }).tap()
}

test('a resident reports to the grid worker of the place, who accepts and settles it, and rates it', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  await signInAs('resident')
  await open('pages/user/halvet-people/index')
  await page.getByText('我的上报').tap()
  await press(page, '上报 事件')
  await field(page, '事件类型').tap()
  await option(page, '乱倒渣土').tap()
  await press(page, '确定')
  await expect(field(page, '事件描述')).toHaveValue('空地、路边有人倾倒建筑垃圾')
  await field(page, '网格员').tap()
  await expect(told(page)).toContainText('请先选择地图坐标')

  await field(page, '地图坐标').tap()
  await page.frameLocator('iframe:visible').getByRole('button', { name: '保存' }).tap()
  await expect(told(page)).toContainText('未选择坐标点')
  // With no community searched, the tap hits the middle of the starting map, where there is no
  // grid. The map stays open after the refusal, so the next call can search at once.
  await choosePlace(page)
  await expect(told(page)).toContainText('当前定位点未发现网格，无法保存定位。')
  await choosePlace(page, '荷塘社区')
  await field(page, '网格员').tap()
  await option(page, '曹丽娜').tap()

  // Whoever works in the former grid is not asked when those of the new one are not known.
  const workers = '**/getGridUserByGridId/**'
  await page.route(workers, (route) => route.abort())
  await field(page, '地图坐标').tap()
  await choosePlace(page, '杨柳社区')
  await expect(told(page)).toContainText('获取网格员错误，请联系管理员！')
  // The failed request has to leave the worker field empty, so that sending stops here instead of
  // reaching the former grid's worker.
  await press(page, '上报')
  await expect(page.locator('.form-item-error:visible')).toHaveText('请选择网格员')
  await page.unroute(workers)
  await field(page, '网格员').tap()
  await expect(option(page, '曹丽娜')).toHaveCount(0)
  await option(page, '陈建国').tap()
  await field(page, '事件描述').fill('路边倒了两车渣土')
  // The second round shows that restoring the draft once does not use it up.
  for (let starts = 0; starts < 2; starts++) {
    await reopen(page)
    await expect(field(page, '事件描述')).toHaveValue('路边倒了两车渣土')
  }
  await press(page, '上报')
  await expect(told(page)).toContainText('添加成功')
  await expect(card(page, '乱倒渣土')).toContainText('未受理')

  await signInAs('worker')
  await open()
  await follow(page, /乱倒渣土，请受理/)
  await expect(card(page, '')).toHaveCount(1)
  await card(page, '乱倒渣土').tap()
  await press(page, '事件受理')
  await press(page, '确认')
  await expect(told(page)).toContainText('受理成功')
  await expect(card(page, '乱倒渣土')).toContainText('办理中')
  await card(page, '乱倒渣土').tap()
  await expect(page.getByText('林晓雯', { exact: true }).filter({ visible: true })).toBeVisible()
  await press(page, '办结')
  await page.getByPlaceholder('签批意见').fill('已清理')
  await page.locator('.next-dialog-send').tap()
  await expect(page.locator('.workflow-progress')).toContainText('已清理')
  await page.goBack()
  await expect(card(page, '乱倒渣土')).toContainText('已办结')

  await signInAs('resident')
  await open(`${pages}/themasses/index`)
  await expect(card(page, '乱倒渣土')).toContainText('可评价')
  await card(page, '乱倒渣土').tap()
  await press(page, '去评价')
  // Counted from zero, so this is the fourth choice.
  await page.getByRole('radio').nth(3).tap()
  await field(page, '评价评语').fill('当天就处理了')
  await press(page, '提交')
  await press(page, '确认')
  await expect(told(page)).toContainText('评价成功')
  await expect(card(page, '乱倒渣土')).toContainText('已评价')
  await card(page, '乱倒渣土').tap()
  await expect(page.getByText('当天就处理了')).toBeVisible()
  await expect(page.getByText('已清理')).toBeVisible()
})

test('a refusal shows its reason to whoever reported; a registration goes its way', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  await signInAs('worker')
  await open(`${pages}/eventlist/index`)
  // This event exists before the test starts. The state is part of the filter because a tap fails
  // when more than one card matches.
  await card(page, '占用通道').filter({ hasText: '未受理' }).tap()
  await press(page, '不予受理')
  await field(page, '不予受理类型').tap()
  await option(page, '重复上报').tap()
  await field(page, '不予受理原因').fill('昨天已有邻居上报，正在处理')
  await press(page, '不予受理')
  await press(page, '确认')
  await expect(told(page)).toContainText('不予受理成功')

  await press(page, '受理 登记')
  await field(page, '受理来源').tap()
  await option(page, '电话').tap()
  await field(page, '事件类型').tap()
  await option(page, '道路破损').tap()
  await press(page, '确定')
  await field(page, '地图坐标').tap()
  await choosePlace(page, '杨柳社区')
  await press(page, '提交')
  await page.getByRole('radio', { name: /刘淑芬/ }).tap()
  await page.locator('.next-dialog-send').tap()
  await expect(page.locator('.workflow-progress')).toContainText('刘淑芬')
  await page.goBack()
  await expect(card(page, '道路破损')).toContainText('办理中')

  await signInAs('neighbour')
  await open(`${pages}/themasses/index`)
  await card(page, '占用通道').tap()
  await expect(page.getByText('昨天已有邻居上报，正在处理')).toBeVisible()
})
