/*
 * Covers two kinds of screening work, from the table of counts down to a single person: contacts
 * whose journeys, household and health are recorded, and people who missed a test. The helpers
 * pick only what is visible, because pages and tabs that were left may stay in the document.
 * Counts in the table and cards in the lists are checked to move together, and a bad health report
 * has to reach an official as a notice.
 */
import type { Page } from '@playwright/test'
import { attach, cards, fill, follow, go, press } from './support/form'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

/**
 * The name is a pattern, so ^密接 matches only a row whose name starts with that word, not one that
 * merely contains it.
 */
const row = (page: Page, name: string) => page.getByRole('row', { name: new RegExp(name) }).filter({ visible: true })
const see = (page: Page, name: string) => row(page, name).getByRole('button').tap()
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).filter({ visible: true }).tap()

test('from the counts to one person, whose journeys, household and health are recorded', async ({
  page,
  signInAs,
  open,
  phoneOf,
}) => {
  await signInAs('worker')
  await open()
  await go(page, '更多应用', '重点人员统计')
  await expect(row(page, '^密接')).toContainText(/密接\s*2/)
  await see(page, '^密接')
  await expect(cards(page)).toHaveCount(2)
  const person = cards(page).filter({ hasText: '温晓东' })
  await person.getByRole('button', { name: '确认' }).tap()
  // Searched within the dialog because the card's own button is called 确认 too.
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).tap()
  await expect(cards(page)).toHaveCount(1)
  await tab(page, '已确认')
  await person.tap()

  await press(page, '关爱服务')
  await fill(page, { 服务内容: '送去口罩' })
  await attach(page, false, '相册')
  // Left without submitting. The form is opened again further down and sent without a new photo,
  // so what was attached here must have been kept.
  await page.goBack()
  await tab(page, '旅居史')
  await press(page, '添加记录')
  await fill(page, { 地点: '青禾县石桥镇' })
  for (const time of ['开始时间', '结束时间']) {
    await page.getByLabel(time).filter({ visible: true }).tap()
    await press(page, '确定')
  }
  await press(page, '确认')
  await expect(cards(page)).toContainText('青禾县石桥镇')

  // The photo has come along while another tab was looked at.
  await tab(page, '基础信息')
  await press(page, '关爱服务')
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')
  await tab(page, '关爱记录')
  await expect(page.locator('.time-line').getByText('现场.png')).toBeVisible()

  await tab(page, '同住人')
  await press(page, '添加同住人')
  await fill(page, { 姓名: '温建', 身份证号: '153002 19600101 0012', 联系方式: '13900000999', 关系: '父子' })
  // Nobody chose this: it follows from the number, whose last digit but one is the 1 of 0012, and
  // odd means male. The blanks in it have to be accepted.
  await expect(page.getByRole('radio', { name: '男' })).toBeChecked()
  await press(page, '确认')
  await expect(told(page)).toHaveText('操作成功')
  await expect(cards(page)).toContainText('温建')

  await tab(page, '健康检测')
  await expect(page.getByText('未上报')).toBeVisible()
  await press(page, '健康情况')
  await press(page, '提交')
  await expect(page.getByRole('alert').filter({ visible: true })).toHaveCount(2)
  await fill(page, { 体温数值: '38.2' })
  await page.getByRole('radio', { name: '是' }).tap()
  // What was measured is still there when the app was closed before it was sent.
  await page.reload()
  await tab(page, '健康检测')
  await press(page, '健康情况')
  await expect(page.getByLabel('体温数值')).toHaveValue('38.2')
  await press(page, '提交')
  await expect(told(page)).toHaveText('请选择身体状况')
  for (const symptom of ['发热', '乏力']) await page.getByRole('checkbox', { name: symptom }).tap()
  await press(page, '提交')
  await expect(page.getByText('有异常')).toBeVisible()
  // Shown as 乏力,发热 although 发热 was ticked first: the order isn't that of the taps.
  await expect(page.locator('.time-line li')).toContainText('乏力,发热')

  const official = await phoneOf('official')
  await follow(official, '温晓东身体不适：体温38.2℃')
  await expect(official.getByText('有异常')).toBeVisible()
})

test('somebody who missed a test is verified by the street', async ({ page, signInAs, open }) => {
  await signInAs('staff25')
  await open()
  await go(page, '更多应用', '核酸排查')
  await expect(row(page, '缺检人员')).toContainText(/缺检人员\s*3\s*2/)
  await see(page, '缺检人员')
  const person = cards(page).filter({ hasText: '江海燕' })
  await person.getByRole('button', { name: '核实' }).tap()
  await press(page, '保存')
  await expect(told(page)).toHaveText('请填写备注')
  await fill(page, { 备注: '出差未归' })
  await press(page, '保存')
  // One of three moves over: 3 open and 2 verified become 2 and 3, and the table of counts has to
  // say the same after going back twice.
  await expect(page.getByRole('tab')).toHaveText(['待核实 ( 2 )', '已核实 ( 3 )'])
  await tab(page, '已核实')
  await person.getByRole('button', { name: '查看' }).tap()
  await expect(page.getByText('出差未归')).toBeVisible()
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden()
  await page.goBack()
  await page.goBack()
  await expect(row(page, '缺检人员')).toContainText(/缺检人员\s*2\s*3/)
})
