/*
 * Follows reports on people who need care from the one who writes them to the one who judges them,
 * with a phone for each account. A step on one phone is confirmed on another, where follow looks
 * for the message it caused, often after reopen has started that app afresh. Later steps use what
 * earlier ones stored, so their order matters. Beside the screens, callAs puts requests to the
 * server directly, to show that a missing button is not the only thing that stops an account.
 */
import type { Page, Route } from '@playwright/test'
import { idNumber } from '../server/city/people.ts'
import { cards, fill, follow, go, killApp, press, reopen, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

/**
 * Several cards may mention the same name, and Playwright refuses to act on more than one element,
 * so the first is taken.
 */
const about = (page: Page, name: string) => cards(page).filter({ hasText: name }).first()

test('a grid worker adds a member who needs care, visits and reports; the director hands it on and judges it', async ({
  phoneOf,
}) => {
  test.slow()
  const worker = await phoneOf('worker')
  await go(worker, '网格信息', '杨柳社区网格', '柳荫花园', '2号楼', '2单元', '3层')
  // A locator is looked up at each use, so this one still finds the house after the way to the
  // members and back.
  const house = worker.locator('.floor-houses .page-card:visible').filter({ hasText: '2-303' })
  await house.getByRole('button', { name: '修改信息' }).tap()
  await go(worker, '成员信息')
  await press(worker, '添加成员')
  await press(worker, '境内人员')
  // The number is built by the server's own helper from a birth date, a serial and a sex, so both
  // sides agree on what a valid one is.
  await fill(worker, { 身份证号: idNumber('1972-03-08', 322, '男'), 姓名: '简小峰', 联系方式: '13900000779' })
  await fill(worker, { 请选择家庭关系: ['儿子'], 请选择人员类型: ['家庭成员'] })
  await press(worker, '下一步')
  await press(worker, '下一步')
  await worker.getByRole('checkbox', { name: '精神障碍患者' }).filter({ visible: true }).tap()
  await press(worker, '下一步')
  await press(worker, '提交')
  // The list masks the middle of the number: 13900000779 keeps its first three and last four
  // digits.
  await expect(about(worker, '139****0779')).toBeVisible()
  await worker.goBack()
  await house.getByRole('button', { name: '入户走访' }).tap()
  await fill(worker, { 走访分类: ['日常走访'], 走访内容: '儿子三天没有服药。' })
  await press(worker, '提交')
  await expect(about(worker, '2-303')).toContainText('儿子三天没有服药。')

  await reopen(worker)
  await go(worker, '更多应用', '异常报告')
  await press(worker, '新增')
  await worker.getByLabel('重点人员').tap()
  await search(worker, '简小峰')
  await press(worker, '选择')
  await fill(worker, { 情况说明: '三天没有服药，情绪激动' })
  await press(worker, '保存')
  await expect(about(worker, '简小峰')).toContainText('待处理')

  const director = await phoneOf('director')
  await follow(director, '陈建国上报了简小峰的异常情况，请处理')
  await fill(director, { 处理建议: '请社区民警陪同就医' })
  await press(director, '保存')
  await expect(told(director)).toHaveText('处理成功!!')

  const police = await phoneOf('police')
  const refuse = (route: Route) => route.fulfill({ json: { code: 1, msg: '系统繁忙', data: null } })
  // A digit must follow the slash, so a path ending in /12 is refused and one ending in /page is
  // not. Only the first such request fails.
  await police.route(/dxwwkeypersonnel\/\d/, refuse, { times: 1 })
  await follow(police, '简小峰的异常情况有了处理建议，请配合落实')
  // The advice must be readable although the person's own data was refused. 重新加载 then fetches
  // these, and the address appears.
  await expect(police.getByText('请社区民警陪同就医')).toBeVisible()
  await press(police, '重新加载')
  await expect(police.getByText('柳荫花园->2号楼->2-303')).toBeVisible()

  await reopen(director)
  await follow(director, '简小峰的异常情况已处理，落实后请评审')
  await expect(director.getByText('请社区民警陪同就医')).toBeVisible()
  await fill(director, { 评审建议: '处置及时', 加扣分: '2' })
  await press(director, '保存')
  await expect(told(director)).toHaveText('评审成功!!')

  await reopen(worker)
  await follow(worker, '您上报的简小峰异常情况已评审')
  await expect(worker.getByText('处置及时')).toBeVisible()
})

test("what is reported on a person's page stands in their log, and only the one chosen for it can judge it", async ({
  phoneOf,
  address,
}) => {
  const worker = await phoneOf('worker')
  await go(worker, '更多应用', '异常报告', '魏长河')
  await press(worker, '添加重点人员异常报告')
  await fill(worker, { 情况说明: '准备去外地，没有请假' })
  await press(worker, '保存')
  await worker.getByRole('tab', { name: '日志记录' }).tap()
  await expect(cards(worker).first()).toContainText('准备去外地，没有请假')
  await worker.getByRole('tab', { name: '基本信息' }).tap()
  await expect(worker.getByText('脱管级别')).toBeVisible()

  const official = await phoneOf('official')
  await go(official, '更多应用', '异常报告')
  // A list given to toHaveText fixes number and order, so any further button on the card, such as
  // one for handling the report, would fail here.
  await expect(about(official, '魏长河').getByRole('button')).toHaveText(['魏长河', '删除', '查看详情'])
  const base = 'citydata/dxwwerrorreport'
  const { data } = await callAs(worker, address, 'worker', 'GET', `${base}/page`)
  // Relies on the list starting with the report that was saved last.
  const { id } = (data as { records: { id: number }[] }).records[0]!
  // Opens the handling page by its address, which the list did not offer to this account. Waiting
  // for the report's text first makes the missing 保存 count for something.
  await official.goto(`${address}/#/views/citydata/socialSafetyCtrl/errorReport/reportSH?id=${id}&flag=处理`)
  await expect(official.getByText('准备去外地，没有请假')).toBeVisible()
  await expect(official.getByRole('button', { name: '保存' })).toHaveCount(0)
  for (const username of ['worker', 'official']) {
    const handled = { id, status: '已处理', psState: '待评审', clContent: '我自己处理' }
    // Neither the writer nor the uninvolved official may mark the report as handled. Code 1 is the
    // server's refusal, whatever the page displays.
    expect((await callAs(official, address, username, 'PUT', base, handled)).code).toBe(1)
  }

  await reopen(official)
  await go(official, '更多应用', '异常报告')
  await about(official, '魏长河').getByRole('button', { name: '删除' }).tap()
  await press(official, '确认')
  await reopen(worker)
  await follow(worker, '王立群删除了魏长河的异常报告')
  await expect(about(worker, '魏长河')).not.toContainText('准备去外地')
})

test('a work report begins with the person and what is owed to them, and is judged', async ({ phoneOf }) => {
  let official = await phoneOf('official')
  await go(official, '更多应用', '工作报告')
  await press(official, '新增')
  await press(official, '保存')
  await expect(official.getByRole('alert').filter({ hasText: '请选择重点人员!!' }).first()).toBeVisible()
  // Reads the variable official at each call, so after killApp has replaced the page the same
  // helper works on the new one.
  const choose = async (name: string, detail: string) => {
    await official.getByLabel('包保人员').tap()
    await search(official, name)
    await expect(cards(official)).toHaveCount(1)
    await press(official, '选择')
    await expect(official.getByLabel('工作详情')).toHaveValue(detail)
  }
  await choose('莫志强', '上门走访，了解家庭和就业情况。')
  official = await killApp(official)
  // Before the app ended, the detail held the text proposed for the first person. Nobody typed it,
  // so choosing another person must replace it, even in a restored form.
  await choose('贺兰英', '听取社区汇报，研究解决困难。')
  await fill(official, { 工作详情: '家里没有人' })
  // Typed words belong to the writer: from here on, changing the person leaves the detail alone,
  // in both directions.
  await choose('莫志强', '家里没有人')
  await choose('贺兰英', '家里没有人')
  await press(official, '保存')
  await expect(about(official, '贺兰英')).toContainText('待评审')

  const director = await phoneOf('director')
  await follow(director, '王立群提交了贺兰英的工作报告，请审核')
  await fill(director, { 评审意见: '走访及时', 加扣分: '0' })
  await press(director, '保存')
  await expect(told(director)).toHaveText('审核成功!!')
  await reopen(director)
  // The same message is opened a second time. It now leads to the finished judgement, and 保存 is
  // gone so that it cannot be given twice.
  await follow(director, '王立群提交了贺兰英的工作报告，请审核')
  await expect(director.getByText('走访及时')).toBeVisible()
  await expect(director.getByRole('button', { name: '保存' })).toHaveCount(0)

  await reopen(official)
  await follow(official, '您提交的贺兰英工作报告已审核')
  await expect(official.getByText('走访及时')).toBeVisible()
})
