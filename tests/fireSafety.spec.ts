import { cards, fill, nextMonth, press } from './support/form'
import { expect, test } from './support/test'

const folder = 'views/citydata/jdrh'

test('a unit that is handed over can no longer be changed, until the fire brigade declines', async ({
  page,
  open,
  signInAs,
}) => {
  test.slow()
  const unit = cards(page).filter({ hasText: '柳荫农贸市场' })
  const offered = page.locator('.feedback-sheet button')
  await signInAs('police')
  await open(`${folder}/transferdw/index?sign=jdrh`)
  await unit.tap()
  await expect(offered).toContainText(['查看详情', '修改信息', '删除信息', '移交消防'])
  await page.getByText('移交消防', { exact: true }).last().tap()
  await press(page, '确认')
  await fill(page, { 移交原因: '通道长期被占' })
  await press(page, '移交')
  await page
    .locator('.next-dialog:visible')
    .getByRole('radio', { name: /王立群/ })
    .tap()
  await page.locator('.next-dialog:visible .next-dialog-send').tap()
  await open(`${folder}/transferdw/index?sign=jdrh`)
  await expect(unit).toContainText('移交中')
  await unit.tap()
  await expect(offered).toContainText(['查看详情', '移交消防'])

  await signInAs('official')
  await open('views/core/workflow/workflowList/workflowDb')
  await cards(page).filter({ hasText: '柳荫农贸市场移交消防大队' }).tap()
  await press(page, '提交')
  await page.locator('.next-dialog:visible').getByText('不同意').tap()
  await page.locator('.next-dialog:visible .next-dialog-send').tap()
  await signInAs('police')
  await open(`${folder}/transferdw/index?sign=jdrh`)
  await expect(unit).toContainText('未接收')
  await unit.tap()
  await expect(offered).toContainText(['查看详情', '修改信息', '删除信息', '移交消防'])
})

test('an inspection finds a hazard and waits for the second look', async ({ page, open, signInAs }) => {
  await signInAs('worker')
  await open(`${folder}/yhlhQuery/index`)
  await expect(cards(page)).toHaveCount(1)
  await press(page, '登记')
  await fill(page, { 检查单位: ['好邻居超市杨柳店'] })
  await page.getByRole('radio', { name: '有隐患' }).tap()
  await fill(page, { 发现隐患描述: '灭火器过期' })
  await nextMonth(page, '整改到期时间')
  await press(page, '提交')
  await page.locator('.next-dialog:visible .next-dialog-send').tap()
  await expect(page.getByText('复查结果')).toBeVisible()
  await page.goBack()
  await expect(cards(page).first()).toContainText('检查状态：未复查')
  await open(`${folder}/dwgl/index`)
  await expect(cards(page).filter({ hasText: '好邻居超市杨柳店' })).toContainText('已检查')
})
