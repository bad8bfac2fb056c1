/*
 * Opens the selection fields of a demo page as a resident and checks what they show after
 * choosing, clearing, cancelling and a lost connection. Each test starts from a freshly opened
 * page. The helpers act on visible elements, because pickers that are closed or covered can stay
 * in the document with the same names.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './support/test'

const demo = 'views/core/demo/index?part=choice'

/**
 * Both conditions must hold, so another element that carries the same label is not taken for the
 * form row.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true }).and(page.locator('.form-item-row'))
const option = (page: Page, name: string) => page.getByRole('option', { name, exact: true }).filter({ visible: true })
const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).tap()

test.beforeEach(async ({ signInAs, open }) => {
  await signInAs('resident')
  await open(demo)
})

test('every field opens, takes a choice, shows it and gives it back', async ({ page }) => {
  // The second entry is the path of taps from the top level down; the field shows just the last
  // name of it.
  for (const [label, way, shown] of [
    ['国家', ['日本'], '日本'],
    ['码表下拉选择', ['军人'], '军人'],
    ['所属辖区派出所', ['澜川市', '澜川市公安局', '柳荫派出所'], '柳荫派出所'],
    ['行政区划', ['内蒙古自治区', '澜川市', '湖滨区', '柳荫街道', '杨柳社区'], '杨柳社区'],
  ] as const) {
    await field(page, label).tap()
    for (const name of way) await option(page, name).tap()
    // The picker closes by itself after the last level, without a confirming tap.
    await expect(option(page, way.at(-1)!)).toHaveCount(0)
    await expect(field(page, label)).toHaveText(shown)

    await field(page, label).tap()
    await press(page, '清空')
    await expect(field(page, label)).toHaveText('请选择')
  }
})

test('a stored department stands marked in its tree, and looking at it changes nothing', async ({ page }) => {
  await expect(field(page, '部门*')).toHaveText('晨光社区')
  await field(page, '部门*').tap()
  await expect(option(page, '晨光社区')).toHaveAttribute('aria-selected', 'true')
  await page.goBack()
  await expect(option(page, '晨光社区')).toHaveCount(0)
  await expect(field(page, '部门*')).toHaveText('晨光社区')

  // Cancelling and going back must both discard the choice. The path button leads up to the
  // streets, where another one is tapped but not confirmed.
  for (const leave of [() => press(page, '取消'), () => page.goBack()]) {
    await field(page, '部门*').tap()
    await page.getByRole('dialog').getByRole('button', { name: '柳荫街道' }).filter({ visible: true }).tap()
    await option(page, '望湖街道').tap()
    await expect(page.getByRole('dialog').getByRole('button', { name: '望湖街道' })).toBeVisible()
    // The phone may end the app now.
    await expect(field(page, '部门*')).toHaveText('晨光社区')
    await leave()
    await expect(field(page, '部门*')).toHaveText('晨光社区')
  }
})

test('without network a picker says so and works again later', async ({ page, open }) => {
  // Set before the page is opened again, so that its first requests fail too.
  await page.route(/allDeptPathInfo|getLvData/, (route) => route.abort())
  await open(demo)
  await field(page, '部门*').tap()
  await expect(page.getByText('没有加载到内容，请检查网络').filter({ visible: true })).toBeVisible()
  await press(page, '取消')
  await field(page, '行政区划').tap()
  // The top level is offered even without a connection; the level below it has to be fetched, and
  // that fails.
  await option(page, '北京市').tap()
  await expect(page.getByRole('alert')).toContainText('连接不上服务器')
  await press(page, '取消')

  await page.unroute(/allDeptPathInfo|getLvData/)
  // The page isn't reloaded: opening the picker again must be enough to fetch what failed before.
  await field(page, '部门*').tap()
  await expect(option(page, '晨光社区')).toBeVisible()
  await press(page, '取消')
  await field(page, '行政区划').tap()
  await option(page, '内蒙古自治区').tap()
  await expect(option(page, '澜川市')).toBeVisible()
})
