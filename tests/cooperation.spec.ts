import type { Page } from '@playwright/test'
import { cards, fill, press } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { openNotice, told } from './support/view'

test.use({ geolocation: { longitude: 121.0003, latitude: 43.0012 }, permissions: ['geolocation'] })

const folder = 'views/citydata/jdrh'

/** The id of the record that somebody's list begins with. */
async function newest(page: Page, address: string, username: string, list: string) {
  const { data } = await callAs(page, address, username, 'GET', list)
  return (data as { records: { id: number }[] }).records[0]!.id
}

test('the police hear of a report, and whoever sent it hears what came of it', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('resident')
  await open(`${folder}/qingbaoInfo/index`)
  await press(page, '新增')
  await fill(page, { 情报信息类型: ['安全隐患'], 上报内容: '地下室堆放了很多油桶' })
  await press(page, '提交')
  await expect(page.getByRole('alert').filter({ hasText: '请填写上报地址' }).first()).toBeVisible()
  await page.getByRole('button', { name: '上报地址' }).tap()
  await expect(page.frameLocator('iframe:visible').locator('.address dd')).toHaveText(/号$/)
  await page.locator('.point-picker').getByRole('button').tap()
  // Officers go with their station.
  await fill(page, { 管理民警: ['高峰'], 上报部门: ['望湖派出所'] })
  await expect(page.getByRole('button', { name: '管理民警' })).toHaveText(/请选择/)
  await fill(page, { 上报部门: ['柳荫派出所'] })
  await press(page, '提交')
  await expect(cards(page).first()).toContainText('未核查')

  await signInAs('police')
  await open('pages/msg/index')
  await openNotice(page, '林晓雯上报了情报信息，请核查')
  await expect(page.getByText('地下室堆放了很多油桶')).toBeVisible()
  const id = await newest(page, address, 'police', 'citydata/dxqingbaoinfo/appPage')
  const verdict = { id, infoStatus: '1', validStatus: 1, backReason: '已清理' }
  expect((await callAs(page, address, 'resident', 'PUT', 'citydata/dxqingbaoinfo', verdict)).code).toBe(1)
  expect((await callAs(page, address, 'police', 'PUT', 'citydata/dxqingbaoinfo', verdict)).code).toBe(0)

  await signInAs('resident')
  await open('pages/msg/index')
  await openNotice(page, '您上报的情报信息已核查')
  await expect(page.getByText('已清理')).toBeVisible()
})

test('an instruction is accepted and answered, and its publisher reads the answer', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  const title = '今晚巡查“A&B”市场 100% #1'
  await callAs(page, address, 'police', 'POST', 'citydata/dxjdrhtask', {
    title,
    taskType: '4',
    taskContent: '<p>两人一组</p><img src=x onerror="document.title=1">',
    receivers: [5],
  })
  await signInAs('worker')
  await open('pages/msg/index')
  await openNotice(page, title)
  await expect(page.getByText('两人一组')).toBeVisible()
  await press(page, '接收')
  await expect(told(page)).toHaveText('接收成功')
  await press(page, '反馈')
  await fill(page, { 反馈内容: '已巡查，无异常' })
  await press(page, '提交')
  await expect(page.getByText('已巡查，无异常')).toBeVisible()
  await expect(page.locator('.page-card:visible').first()).toContainText('已反馈')

  await signInAs('police')
  await open('pages/msg/index')
  await openNotice(page, '陈建国反馈了任务指令')
  await expect(page.getByText('已巡查，无异常')).toBeVisible()
})

test('a request is rated once the station has answered', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  await open(`${folder}/serviceinfo/index`)
  const first = cards(page).first()
  await expect(first).toBeVisible()
  await press(page, '添加')
  await fill(page, { 申请人身份: ['本地居民'], 服务类型: ['求助帮扶'], 接收部门: ['柳荫派出所'], 服务内容: '帮忙找猫' })
  await press(page, '服务申请')
  await press(page, '确认')
  await expect(first).toContainText('受理中')
  await expect(first.getByRole('button')).toHaveText(['详情', '删除'])

  const base = 'citydata/dxjdrhserviceinfo'
  const id = await newest(page, address, 'police', `${base}/page`)
  expect(
    (await callAs(page, address, 'resident', 'POST', `${base}/serviceEvaluate`, { id, serviceEvaluate: 1 })).code,
  ).toBe(1)
  await callAs(page, address, 'police', 'PUT', base, { id, step: 1, serviceSign: 1 })
  await callAs(page, address, 'police', 'PUT', base, { id, step: 2, feedbackContent: '猫已找到' })

  await open(`${folder}/serviceinfo/index`)
  await expect(first.getByRole('button')).toHaveText(['详情', '评价'])
  await first.getByRole('button', { name: '评价' }).tap()
  await fill(page, { 服务评价: ['满意'] })
  await press(page, '提交评价')
  await press(page, '确认')
  await expect(told(page)).toHaveText('服务信息评价成功!')
})
