import type { Page } from '@playwright/test'
import { attach, cards, fill, press, pressTwice, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'

test.use({ geolocation: { longitude: 121.003, latitude: 43.002 }, permissions: ['geolocation'] })

const told = (page: Page, text: string) => expect(page.locator('.feedback-toast')).toHaveText(text)
const tabs = (page: Page) => page.getByRole('tab').filter({ visible: true })
const card = (page: Page, text: string) => cards(page).filter({ hasText: text })

test('a wish is published, accepted, claimed, handled and rated', async ({ page, open, signInAs, address }) => {
  const title = '借一把折叠梯子'
  await signInAs('resident')
  await open('views/civora/wallWish/myWishIndex')
  await press(page, '新增')
  await fill(page, { 姓名: '林晓雯', 性别: ['女'], 电话号码: '13800000002', '身份证号:': '1530', 标题: title })
  await press(page, '我要发布')
  await told(page, '请选择推送社区')
  await fill(page, { 推送社区: ['澜川市', '湖滨区', '柳荫街道', '杨柳社区'], 详情: '换灯泡用，当天归还。' })
  await press(page, '我要发布')
  await press(page, '确认')
  await told(page, '发布成功')
  await expect(card(page, title)).toContainText('待受理')
  const list = await callAs(page, address, 'resident', 'GET', `civora/dxwishbusiness/page?title=${title}`)
  const [{ id }] = (list.data as { records: { id: number }[] }).records as [{ id: number }]
  expect((await callAs(page, address, 'director', 'PUT', 'civora/dxwishbusiness', { id, step: 10 })).code).toBe(0)

  // Who serves at the other desk is taken back.
  await open('views/civora/wishHandle/index')
  await expect(page.getByText('对不起，您无权限认领此类活动。')).toBeVisible()
  await expect(page).not.toHaveURL(/wishHandle/)

  await signInAs('neighbour')
  await open('views/civora/wishHandle/index')
  await search(page, title)
  await expect(tabs(page)).toHaveText(['未认领 1', '已认领 0', '已完成 0'])
  await card(page, title).tap()
  await press(page, '我要认领')
  await press(page, '确认')
  await told(page, '认领成功!')
  await expect(tabs(page)).toHaveText(['未认领 0', '已认领 1', '已完成 0'])
  await press(page, '我的办理')
  await card(page, title).tap()
  await press(page, '我要办理')
  await told(page, '请填写办理说明')
  await fill(page, { 办理说明: '梯子已送到家里。' })
  await press(page, '我要办理')
  await told(page, '请上传图片')
  await attach(page, true, '相册')
  await press(page, '我要办理')
  await press(page, '确认')
  await told(page, '办理成功!')

  await signInAs('resident')
  await open('views/civora/wallWish/myWishIndex')
  await expect(card(page, title)).toContainText('待评价')
  await card(page, title).tap()
  await expect(page.getByText('梯子已送到家里。').filter({ visible: true })).toBeVisible()
  await press(page, '删除')
  await told(page, '受理心愿无法删除')
  await press(page, '评价')
  await fill(page, { 评价内容: '谢谢邻居' })
  await press(page, '提交')
  await press(page, '确认')
  await told(page, '评价成功')
  await expect(page.getByText('谢谢邻居').filter({ visible: true })).toBeVisible()
  await expect(page.getByRole('button', { name: '评价', exact: true }).filter({ visible: true })).toHaveCount(0)
})

test('an activity: enrolled in, signed in to on the spot and written of', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open('views/civora/doings/typeIndex')
  await expect(page.getByText('党员先锋')).toBeHidden()
  await page.getByText('邻里文化').tap()
  const festival = card(page, '邻里节')
  await expect(festival).toContainText('人数：0 / 80')
  await festival.tap()
  await press(page, '活动报名')
  await press(page, '确认')
  await told(page, '报名成功!')
  await expect(festival).toContainText('已报名')
  await expect(festival).toContainText('人数：1 / 80')
  await festival.tap()
  await press(page, '已报名')
  await told(page, '已报名')

  await open('views/civora/doings/myIndex')
  await festival.tap()
  await press(page, '活动签到')
  await press(page, '签到')
  const map = page.frameLocator('iframe:visible')
  await expect(map.locator('.address dd')).not.toBeEmpty()
  await map.locator('.leaflet-container').tap()
  await expect(map.locator('.address dd')).not.toBeEmpty()
  await page.locator('.point-picker').getByRole('button', { name: '签到' }).tap()
  await press(page, '确认')
  await told(page, '签到成功!')
  await expect(cards(page)).toContainText('林晓雯')
  await expect(cards(page)).toContainText(/签到地址：.+/)

  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
  await press(page, '活动记录')
  await press(page, '记录')
  await press(page, '提交记录')
  await told(page, '请填写标题!')
  // The cover is there from the start.
  await fill(page, { 记录标题: '热闹的一天', 记录内容: '见到了很多邻居。' })
  await press(page, '提交记录')
  await press(page, '确认')
  await told(page, '提交成功!')
  await expect(card(page, '热闹的一天').locator('img')).toHaveAttribute('src', /sys-file/)
})

test('points are earned once a day and spent at the desk up to the balance', async ({ page, open, signInAs }) => {
  const phone = { text: '' }
  await page.exposeFunction('scanned', () => phone.text)
  await page.addInitScript(() => {
    const shell = window as unknown as Record<'scanned' | 'velmoraPhone', unknown>
    shell.velmoraPhone = { scanCode: shell.scanned }
  })
  await signInAs('resident')
  await open('views/core/everydaysign/index')
  await pressTwice(page, /everydaysign\?/, () => press(page, '签到'))
  await told(page, '签到成功,积分+1')
  await open('views/core/everydaysign/index')
  await expect(page.getByRole('button', { name: '已签到', exact: true })).toBeDisabled()
  await open('views/civora/myPoints/index')
  await expect(page.locator('.points-head')).toContainText('33')

  await signInAs('director')
  await open('views/civora/integralExchange/index')
  await press(page, '兑换')
  await fill(page, { 兑换奖品说明: '雨伞一把', 消耗积分: '30' })
  await press(page, '确定')
  await told(page, '请先查询后再进行积分兑换!')
  for (const text of ['https://a.example', 'null', '{"id":2,"nickname":"林晓雯","phone":"13800000002"}']) {
    phone.text = text
    await page.getByRole('button', { name: '扫描二维码' }).tap()
  }
  await expect(page.getByText('剩余积分').locator('..')).toContainText('33')
  await pressTwice(page, /exchange\?/, () => press(page, '确定'))
  await told(page, '兑换成功!')
  await expect(cards(page).first()).toContainText('+30')

  await signInAs('resident')
  await open('views/civora/myPoints/index')
  await expect(page.locator('.points-head')).toContainText('3')
  await tabs(page).filter({ hasText: '已消耗' }).tap()
  await expect(cards(page).first()).toContainText(/-30.*操作人: 刘淑芬/s)
})

test('a family is visited, and back from the visits leads to where the family stood', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('worker')
  await open('views/citydata/family/familyIndex')
  await cards(page).first().getByRole('button', { name: '入户走访' }).tap()
  await fill(page, { 走访分类: ['节日慰问'], 走访内容: '送去春节问候。' })
  await page.getByRole('checkbox').filter({ visible: true }).first().tap()
  await press(page, '提交')
  await told(page, '提交成功')
  const visit = card(page, '送去春节问候。')
  await visit.getByRole('button', { name: '修改' }).tap()
  await expect(page.getByRole('checkbox').filter({ visible: true }).first()).toBeChecked()
  await fill(page, { 走访内容: '送去春节问候和春联。' })
  await press(page, '提交')
  await expect(card(page, '春联')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
  await expect(page).toHaveURL(/familyIndex$/)
})
