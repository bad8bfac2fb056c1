/*
 * Answers invitations to meetings, signs in with the code at the door, and writes and deletes a
 * message on a public board. The meetings are told apart by their titles, and each answer changes
 * what their card shows in the list. The phone's scanner is replaced by a function that returns a
 * fixed code, and the browser's clock is set by hand to try the limit for signing in.
 */
import { cards, fill, press } from './support/form'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

test('a meeting is refused with a reason, then attended; the code at the door signs in', async ({
  page,
  open,
  signInAs,
}) => {
  const toast = told(page)
  const code = '5b0e7c2a-94d1-4f3e-8a67-c1d2e3f40516'
  // The function is sent to the browser as text and can't reach variables of the test, so the code
  // goes along as an argument. It has to be in place before open.
  await page.addInitScript((code) => Object.assign(window, { velmoraPhone: { scanCode: async () => code } }), code)
  await signInAs('worker')
  await open('views/core/meeting/index')
  const online = cards(page).filter({ hasText: '平安建设工作例会' })
  // Names match in part by default, and 参会 is contained in 不参会. Without exact the choice to attend
  // would fit both buttons.
  const answer = (choice: string) => page.getByRole('dialog').getByRole('button', { name: choice, exact: true }).tap()

  await online.getByRole('button', { name: '反馈' }).tap()
  await answer('不参会')
  await expect(toast).toHaveText('请填写不参会原因')
  await page.getByPlaceholder('不参会原因').fill('当天值班')
  // The first answer fails on the server. The dialog opened again must still hold the reason.
  await page.route(/meetingnotice/, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }), { times: 1 })
  await answer('不参会')
  await expect(toast).toHaveText('系统繁忙')
  await online.getByRole('button', { name: '反馈' }).tap()
  await expect(page.getByPlaceholder('不参会原因')).toHaveValue('当天值班')
  await answer('不参会')
  await expect(online).toContainText('未参会')
  await online.getByRole('button', { name: '查看详情' }).tap()
  // Who has declined comes all the same.
  await press(page, '进入会议')
  await expect(page.getByRole('dialog')).toContainText('请先确认参会')
  await answer('参会')
  await expect(page.getByRole('dialog')).toContainText('请下载')
  await press(page, '确定')
  await page.goBack()
  await expect(online).toContainText('已参会')

  // Whoever leaves the question has answered nothing.
  const training = cards(page).filter({ hasText: '网格员业务培训' })
  await training.getByRole('button', { name: '反馈' }).tap()
  await expect(page.getByRole('dialog')).toBeVisible()
  // Going back closes the dialog alone; the list beneath it stays.
  await page.goBack()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(training.getByRole('button', { name: '反馈' })).toBeVisible()

  // The code holds to the last second of the meeting.
  await press(page, '扫码签到')
  await page.getByRole('button', { name: '参会并签到' }).waitFor()
  // Of the times shown in full minutes the last is taken as the meeting's end.
  const times = page.getByText(/^\d{4}-\d\d-\d\d \d\d:\d\d:00$/).filter({ visible: true })
  // The page shows no time zone, so it is added here and the result doesn't depend on the machine:
  // 16:00:00 becomes 08:00 UTC.
  const end = Date.parse(`${await times.last().textContent()} GMT+0800`)
  // One second past the end is refused, the end itself is accepted.
  await page.clock.setFixedTime(end + 1000)
  await press(page, '参会并签到')
  await expect(toast).toHaveText('当前时间不属于签到时间范围【可提前15分钟进行签到】。')
  await page.clock.setFixedTime(end)
  // The refused attempt has still recorded that the worker attends, so the button now offers
  // signing in alone.
  await press(page, '签到')
  await expect(page.getByRole('button', { name: '已签到' })).toBeVisible()
  await page.goBack()
  await expect(training).toContainText('已参会已签到')
})

test('a message on the board can be taken back until it has passed', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open('views/core/messageboard/index')
  await expect(cards(page)).toHaveCount(3)
  await page.getByText('新增', { exact: true }).tap()
  await fill(page, { 留言分类: ['社区服务'], 是否公开: ['是'], 是否匿名: ['否'], 留言内容: '请增设自行车棚。' })
  await press(page, '保存')
  await expect(cards(page)).toHaveCount(4)
  // The newest message comes first, so this deletes the one just saved and the count returns from
  // 4 to 3.
  await cards(page).first().getByRole('button', { name: '删除' }).tap()
  await press(page, '确认')
  await expect(cards(page)).toHaveCount(3)
  await expect(cards(page).filter({ hasText: '已通过' }).getByRole('button', { name: '删除' })).toHaveCount(0)
})
