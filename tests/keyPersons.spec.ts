import { cards, fill, press, search } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view'

const folder = 'views/citydata/socialSafetyCtrl'

test('what is reported of a person stands in their log, is handled and judged by the one chosen for it', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await open(`${folder}/keypersonlView/keypersonlView?peopleId=4`)
  await press(page, '添加重点人员异常报告')
  await fill(page, { 情况说明: '准备去外地，没有请假' })
  await press(page, '保存')
  await page.getByRole('tab', { name: '日志记录' }).tap()
  await expect(cards(page)).toContainText('准备去外地，没有请假')

  const first = cards(page).first()
  await open(`${folder}/errorReport/index`)
  await expect(first.getByRole('button')).toHaveText(['修改', '删除', '查看详情'])
  const { data } = await callAs(page, address, 'worker', 'GET', 'citydata/dxwwerrorreport/page')
  const { id } = (data as { records: { id: number }[] }).records[0]!
  const handled = { id, status: '已处理', psState: '待评审', clContent: '我自己处理' }
  expect((await callAs(page, address, 'worker', 'PUT', 'citydata/dxwwerrorreport', handled)).code).toBe(1)

  await signInAs('official')
  await open('pages/msg/index')
  await page.getByText('陈建国上报了庄玉梅的异常情况').tap()
  await page.getByText('查看详情').last().tap()
  await fill(page, { 处理建议: '已联系本人办理请假' })
  await press(page, '保存')
  await expect(told(page)).toHaveText('处理成功!!')
  await open(`${folder}/errorReport/index`)
  await first.getByRole('button', { name: '评审' }).tap()
  await fill(page, { 加扣分: '2' })
  await press(page, '保存')
  await expect(first).toContainText('【王立群】已评审')
})

test('a work report begins with the person and what is owed to them', async ({ page, open, signInAs }) => {
  await signInAs('worker')
  await open(`${folder}/workReport/index`)
  await press(page, '新增')
  await press(page, '保存')
  await expect(page.getByRole('alert').filter({ hasText: '请选择重点人员!!' }).first()).toBeVisible()
  await page.getByLabel('包保人员').tap()
  await search(page, '贺兰英')
  await expect(cards(page)).toHaveCount(1)
  await press(page, '选择')
  await expect(page.getByLabel('工作详情')).toHaveValue('上门走访，了解家庭和就业情况。')
  await press(page, '保存')
  await expect(cards(page).first()).toContainText('贺兰英')

  await signInAs('official')
  await open(`${folder}/workReport/index`)
  await cards(page).first().getByRole('button', { name: '审核' }).tap()
  await fill(page, { 评审意见: '走访及时', 加扣分: '1' })
  await press(page, '保存')
  await expect(cards(page).first()).toContainText('已评审')
})
