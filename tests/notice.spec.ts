/*
 * Publishes a notice as director, has a resident and a worker confirm it, and returns to the
 * director to see who did. The receivers take different ways, one through the list of notices and
 * one through the messages. The title ties the roles together, since each finds the notice by it.
 */
import { cards, fill, go, press, pressTwice } from './support/form'
import { expect, test } from './support/test'

test('a notice asks its receivers for a receipt, and its publisher sees who gave it', async ({
  page,
  signInAs,
  open,
}) => {
  const title = '明晚消防演练'
  await signInAs('director')
  await open('views/core/tzgltzjs/tzglMy/index')
  await press(page, '发布')
  // Rendered as markup, the broken image would set the page's title to 1, which is checked once
  // the notice has been read.
  const content = '19:30 在广场集合。<img src=x onerror="document.title=1">\n请穿平底鞋。'
  await fill(page, { 公告标题: title, 公告类别: ['防灾预警'], 公告内容: content })
  await page.getByRole('switch', { name: '是否回执' }).tap()
  await page.getByRole('switch', { name: '是否推送' }).tap()

  // Refused, it stays as it was typed.
  await page.route('**/core/tzglnotice?*', (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }))
  await press(page, '发布')
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await expect(page.getByLabel('公告标题')).toHaveValue(title)
  // The route has no limit and would catch the real attempt too.
  await page.unroute('**/core/tzglnotice?*')
  await pressTwice(page, /tzglnotice\?/, () => press(page, '发布'))
  // Pressed twice, it must still be there only once.
  await expect(cards(page).filter({ hasText: title })).toHaveCount(1)

  await signInAs('resident')
  await open()
  await go(page, '我的', '通知公告')
  const tab = page.getByRole('tab', { name: '防灾预警' })
  const notice = cards(page).filter({ hasText: title })
  // The dot marks the tab of a category with something unread.
  await expect(tab.locator('.van-badge--dot')).toBeVisible()
  await tab.tap()
  await expect(notice.getByRole('img', { name: '未读' })).toBeVisible()
  await notice.tap()
  await expect(page.getByText('请点击确定来完成通知的接收')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(page.getByText('请穿平底鞋。')).toBeVisible()
  await expect(page).not.toHaveTitle('1')
  await page.goBack()
  await expect(notice.getByRole('img', { name: '未读' })).toHaveCount(0)

  await signInAs('worker')
  await open()
  await go(page, '消息', '通知公告', '查阅办理')
  await press(page, '确认收到通知')
  await press(page, '确定')

  await signInAs('director')
  await open('views/core/tzgltzjs/tzglMy/index')
  await notice.tap()
  await page.getByLabel('发布范围').tap()
  // The two are the resident and the worker who confirmed above.
  await expect(page.getByRole('tab', { name: '已读 2' })).toBeVisible()
  // The array demands exactly two cards. Either person may come first, and the second card must
  // show a date.
  await expect(cards(page)).toHaveText([/陈建国|林晓雯/, /(陈建国|林晓雯).*\d{4}-\d\d-\d\d/])
  await page.getByRole('tab', { name: /未读 \d/ }).tap()
  await expect(cards(page).first()).toBeVisible()
  await expect(cards(page).filter({ hasText: '陈建国' })).toHaveCount(0)
})
