import type { Page } from '@playwright/test'
import { cards, fill, press } from './support/form'
import { expect, test } from './support/test'
import { told } from './support/view'

const toDo = 'views/core/workflow/workflowList/workflowDb'

const sheet = (page: Page) => page.locator('.next-dialog:visible')
const people = (page: Page) => page.locator('.people-form-person:visible h3')
/** Taps the button of a step; answers who may handle the next one and sends it to them, or to the one named. */
async function pass(page: Page, button: string, to?: string) {
  await press(page, button)
  await expect(sheet(page)).toBeVisible()
  const offered = await sheet(page).locator('.next-dialog-users').allInnerTexts()
  if (to)
    await sheet(page)
      .getByRole('radio', { name: new RegExp(to) })
      .tap()
  await sheet(page).locator('.next-dialog-send').tap()
  await expect(sheet(page)).toHaveCount(0)
  return offered.join().match(/[\u4e00-\u9fa5]+(?=〖)/g) ?? []
}

const handling = (page: Page, signInAs: (name: string) => Promise<void>, open: (path: string) => Promise<void>) =>
  async function (name: string, title: string) {
    await signInAs(name)
    await open(toDo)
    await cards(page).filter({ hasText: title }).tap()
    await expect(people(page).first()).toBeVisible()
  }

test('three people are taken home or to an isolation point, each received by who answers for them', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  const handle = handling(page, signInAs, open)
  const mode = '密接次密接转运'

  await handle('worker', '人员转运（3人）')
  await press(page, '提交申请')
  await expect(told(page)).toHaveText('请选择转运模式')
  await fill(page, { 转运模式: [mode] })
  expect(await pass(page, '提交申请')).toEqual(['王立群'])

  await handle('official', mode)
  expect(await pass(page, '审核通过')).toEqual(['陈建国', '曹丽娜'])
  await handle('staff21', mode)
  await expect(people(page)).toHaveText(['NO.1 梁文山'])
  await pass(page, '确认名单')
  await handle('worker', mode)
  await expect(people(page)).toHaveText(['NO.1 沈桂兰', 'NO.2 薛家乐'])
  await pass(page, '确认名单')

  await handle('official', mode)
  const third = page.locator('.people-form-person:visible').nth(2)
  await third.getByLabel('满足居家').tap()
  await page.getByRole('option', { name: '不满足居家条件' }).tap()
  await press(page, '研判完成')
  await expect(told(page)).toHaveText('请为所有不满足居家人员配置集中隔离点')
  await third.getByLabel('转入隔离点').tap()
  await page.getByRole('option', { name: '湖畔酒店隔离点' }).tap()
  await pass(page, '研判完成')

  await handle('official', mode)
  await expect(people(page)).toHaveText(['NO.1 沈桂兰', 'NO.2 梁文山'])
  await press(page, '确认转运')
  await expect(told(page)).toHaveText('请配置转运车辆信息')
  await press(page, '增加')
  await fill(page, { 车辆车牌: ['蒙G·A1206'], 车辆司机: ['孟庆海'], 随车医生: '苏敏' })
  await expect(page.getByLabel('司机电话')).toHaveValue('13900000701')
  expect(await pass(page, '确认转运')).toEqual(['陈建国', '曹丽娜'])
  for (const [name, person] of [
    ['worker', '沈桂兰'],
    ['staff21', '梁文山'],
  ] as const) {
    await handle(name, mode)
    await expect(people(page)).toHaveText([`NO.1 ${person}`])
    await expect(cards(page).filter({ hasText: '蒙G·A1206' })).toContainText('苏敏')
    await pass(page, '确认接收')
  }

  await handle('official', mode)
  await expect(people(page)).toHaveText(['NO.1 薛家乐'])
  // The vehicles of the others stay as they are.
  await expect(cards(page).filter({ hasText: '蒙G·A1206' })).toBeVisible()
  await press(page, '增加')
  await fill(page, { 车辆车牌: ['蒙G·A3318'], 车辆司机: ['乌力吉'] })
  expect(await pass(page, '确认转运')).toEqual(['贾文博'])
  await handle('staff26', mode)
  await expect(people(page)).toHaveText(['NO.1 薛家乐'])
  await expect(page.getByText('隔离点: 湖畔酒店隔离点')).toBeVisible()
  await pass(page, '确认接收')
  await expect(people(page)).toHaveCount(3)
})

test('the ill go to two hospitals, each of which receives its own', async ({ page, signInAs, open }) => {
  test.slow()
  const handle = handling(page, signInAs, open)
  const title = '阳性病例转运（2人）'
  const choices = page.getByRole('button', { name: /转入方舱/ })
  await handle('official', title)
  await press(page, '研判完成')
  await expect(told(page)).toHaveText('请为所有人员配置方舱/医院')
  for (const [place, name] of ['澜川市第一医院', '湖滨会展中心方舱'].entries()) {
    await choices.nth(place).tap()
    await page.getByRole('option', { name }).tap()
  }
  await pass(page, '研判完成')

  await handle('official', title)
  await expect(choices).toContainText(['澜川市第一医院', '湖滨会展中心方舱'])
  await press(page, '增加')
  await fill(page, { 车辆车牌: ['蒙G·A1206'], 备注: '负压车' })
  expect(await pass(page, '确认转运')).toEqual(['杨立新', '张晨曦'])
  await handle('staff40', title)
  await expect(people(page)).toHaveText(['NO.1 龙小梅'])
  await expect(page.getByText('备注: 负压车')).toBeVisible()
})

test('identities change with the last approval, and nobody is in two workflows at once', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  const handle = handling(page, signInAs, open)
  await handle('worker', '身份转变（2人）')
  await press(page, '提交申请')
  await expect(told(page)).toHaveText('请选择人员转变身份信息')
  await fill(page, { 身份转变: ['治愈人员'] })
  await press(page, '提交申请')
  await expect(told(page)).toHaveText('请选择确认时间信息')
  await page.getByLabel('变更时间').tap()
  await press(page, '确定')
  await page.locator('.people-form-person').last().getByRole('button', { name: '移除' }).tap()
  await press(page, '移除')
  await expect(told(page)).toHaveText('至少保留一位人员的数据')
  await pass(page, '提交申请')

  await handle('official', '治愈人员（1人）')
  await expect(page.getByLabel('身份转变')).toHaveCount(0)
  await pass(page, '审核通过')
  await expect(page.getByText('人员身份: 治愈人员')).toBeVisible()
})

test('all go to one kind of place, never to one where nobody is in charge', async ({ page, signInAs, open }) => {
  test.slow()
  const handle = handling(page, signInAs, open)
  await handle('worker', '隔离转运（2人）')
  await fill(page, { 核酸状态: ['阴性'] })
  await pass(page, '提交申请')

  await handle('official', '阴性（2人）')
  const choices = page.getByRole('button', { name: /转入隔离点/ })
  await choices.first().tap()
  await page.getByRole('option', { name: '站前宾馆隔离点' }).tap()
  await expect(told(page)).toContainText('站前宾馆隔离点没有设置负责人')
  for (const [place, name] of ['湖畔酒店隔离点', '书香宾馆隔离点'].entries()) {
    await choices.nth(place).tap()
    await page.getByRole('option', { name }).tap()
  }
  await pass(page, '提交')

  await handle('official', '阴性（2人）')
  await press(page, '增加')
  await fill(page, { 车辆车牌: ['蒙G·A1206'], 车辆司机: '孟庆海' })
  expect(await pass(page, '确认转运')).toEqual(['贾文博', '马小军'])
  await handle('staff26', '阴性（2人）')
  await expect(people(page)).toHaveText(['NO.1 蒋丽华'])
  await expect(page.getByText('车辆司机: 孟庆海')).toBeVisible()
})
