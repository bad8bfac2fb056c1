import { cards, fill, press } from './support/form'
import { expect, test } from './support/test'

test('a meeting is refused with a reason, then attended; the code at the door signs in', async ({
  page,
  open,
  signInAs,
}) => {
  const toast = page.locator('.feedback-toast')
  const code = '5b0e7c2a-94d1-4f3e-8a67-c1d2e3f40516'
  await page.addInitScript((code) => Object.assign(window, { velmoraPhone: { scanCode: async () => code } }), code)
  await signInAs('worker')
  await open('views/core/meeting/index')
  const online = cards(page).filter({ hasText: '平安建设工作例会' })
  const answer = (choice: string) => page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).tap()

  await online.getByRole('button', { name: '反馈' }).tap()
  await answer('不参会')
  await expect(toast).toHaveText('请填写不参会原因')
  await page.getByPlaceholder('不参会原因').fill('当天值班')
  await answer('不参会')
  await expect(online).toContainText('未参会')
  await online.getByRole('button', { name: '查看详情' }).tap()
  await press(page, '进入会议')
  await expect(toast).toHaveText('请先确认参会')
  await page.goBack()

  // Whoever leaves the question has answered nothing.
  const training = cards(page).filter({ hasText: '网格员业务培训' })
  await training.getByRole('button', { name: '反馈' }).tap()
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(training.getByRole('button', { name: '反馈' })).toBeVisible()

  await press(page, '扫码签到')
  await press(page, '参会并签到')
  await expect(page.getByRole('button', { name: '已签到' })).toBeVisible()
  await page.goBack()
  await expect(training).toContainText('已参会已签到')
})

test('a work log keeps its title and its text while a colleague is chosen, who reads a copy', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('worker')
  await open('views/core/workLog/index')
  await expect(cards(page)).toHaveCount(1)
  await page.getByText('添加', { exact: true }).tap()
  await fill(page, { 标题: '巡河日志', 工作内容: '河道两岸无垃圾。' })
  await page.getByText('复制上一条').tap()
  await expect(page.getByLabel('工作内容')).toHaveValue(/^河道两岸无垃圾。\n巡查杨柳社区/)
  await page.getByLabel('抄送人').tap()
  await page.getByRole('tab', { name: '按人员' }).tap()
  await page.getByPlaceholder('输入姓名', { exact: true }).fill('刘淑芬')
  await page.getByRole('option', { name: /刘淑芬/ }).tap()
  await press(page, '保存')
  await expect(page.getByLabel('标题')).toHaveValue('巡河日志')
  await press(page, '保存')
  await expect(cards(page).filter({ hasText: '巡河日志' })).toBeVisible()

  await signInAs('director')
  await open('views/core/workLog/index')
  await expect(cards(page).filter({ hasText: '巡河日志 ( 抄送 )' })).toBeVisible()
})

test('a message on the board can be taken back until it has passed', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open('views/core/messageboard/index')
  await expect(cards(page)).toHaveCount(3)
  await page.getByText('新增', { exact: true }).tap()
  await fill(page, { 留言分类: ['社区服务'], 是否公开: ['是'], 是否匿名: ['否'], 留言内容: '请增设自行车棚。' })
  await press(page, '保存')
  await expect(cards(page)).toHaveCount(4)
  await cards(page).first().getByRole('button', { name: '删除' }).tap()
  await press(page, '确认')
  await expect(cards(page)).toHaveCount(3)
  await expect(cards(page).filter({ hasText: '已通过' }).getByRole('button', { name: '删除' })).toHaveCount(0)
})
