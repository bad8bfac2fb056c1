/*
 * Plays fire safety cases through with several roles, each on a page of its own from phoneOf, and
 * checks that what one role sends reaches the next. A record is opened from its card or followed
 * from a message, its form is filled in, and pass sends it on through the dialog. Each step builds
 * on the state the one before has left on the server, so the order within a test matters.
 */
import type { Page } from '@playwright/test'
import { cards, fill, follow, go, nextYear, press, reopen } from './support/form'
import { expect, test } from './support/test'
import { told } from './support/view'

/**
 * A locator is looked up afresh at each use, so one made before the list is open still finds the
 * card after its status has changed.
 */
const about = (page: Page, name: string) => cards(page).filter({ hasText: name }).first()

/** Sends a step on to whoever is chosen, or with a decision. */
async function pass(page: Page, button: string, choice?: string | RegExp, opinion = '') {
  await press(page, button)
  const sheet = page.locator('.next-dialog:visible')
  if (choice) await sheet.getByText(choice).tap()
  if (opinion) await sheet.getByPlaceholder('签批意见').fill(opinion)
  await sheet.locator('.next-dialog-send').tap()
  // Counts visible dialogs only, so one that is merely hidden passes too. Without this wait a
  // goBack straight after could meet a dialog that is still open.
  await expect(sheet).toHaveCount(0)
}

test('a unit that is handed over can no longer be changed, until the fire brigade declines', async ({
  phoneOf,
  address,
}) => {
  test.slow()
  const police = await phoneOf('police')
  const offered = police.locator('.feedback-sheet button')
  const unit = about(police, '柳荫农贸市场')
  await go(police, '消防单位')
  await unit.tap()
  await expect(offered).toContainText(['查看详情', '修改信息', '删除信息', '移交消防'])
  await offered.filter({ hasText: '移交消防' }).tap()
  // Posted before 确认 is pressed, so that it is in place for the requests that follow.
  const refusal = { path: 'citydata/dxjdrhdwgl', method: 'PUT', msg: '数据库繁忙' }
  await police.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(police, '确认')
  await fill(police, { 移交原因: '通道长期被占' })
  await pass(police, '移交', /王立群/)
  await police.goBack()
  await expect(unit).toContainText('移交中')
  await unit.tap()
  await expect(offered).toContainText(['查看详情', '移交消防'])
  await offered.filter({ hasText: '移交消防' }).tap()
  await expect(police.getByText('通道长期被占')).toBeVisible()

  const brigade = await phoneOf('official')
  await follow(brigade, '柳荫农贸市场移交消防大队，请办理“消防大队接收”')
  // The choice is matched as part of a text: '不同意' is definite, while '同意' would match '不同意' as
  // well.
  await pass(brigade, '提交', '不同意', '不在管辖范围')

  await reopen(police)
  await follow(police, '柳荫农贸市场移交消防大队，已办结：【不同意】')
  await expect(police.getByText('通道长期被占')).toBeVisible()
  await reopen(police)
  await go(police, '消防单位')
  await expect(unit).toContainText('未接收')
  await unit.tap()
  await expect(offered).toContainText(['查看详情', '修改信息', '删除信息', '移交消防'])
})

test('a hazard that is still there at the second look comes before the fire brigade', async ({ phoneOf }) => {
  test.slow()
  const worker = await phoneOf('worker')
  await go(worker, '更多应用', '负责单位')
  await press(worker, '排查')
  await expect(cards(worker)).toHaveCount(1)
  await press(worker, '登记')
  await fill(worker, { 检查单位: ['好邻居超市杨柳店'] })
  await worker.getByRole('radio', { name: '有隐患' }).tap()
  await fill(worker, { 发现隐患描述: '灭火器过期' })
  await nextYear(worker, '整改到期时间')
  await pass(worker, '提交')
  // Sending leaves the worker on the record, now with the fields of the second look; hence the
  // goBack to reach the list.
  await expect(worker.getByText('复查结果')).toBeVisible()
  await expect(worker.getByText('办理时限：')).toBeVisible()
  await worker.goBack()
  const inspection = about(worker, '好邻居超市杨柳店')
  await expect(inspection).toContainText('检查状态：未复查')
  await inspection.tap()
  // The answer decides the way on: 未整改 needs a person to send to, 已整改 further down is sent without
  // one.
  await worker.getByRole('radio', { name: '未整改' }).tap()
  await pass(worker, '提交', /王立群/)

  const brigade = await phoneOf('official')
  await follow(brigade, '好邻居超市杨柳店消防隐患排查，请办理“消防大队督办”')
  await press(brigade, '退回')
  await expect(brigade.getByRole('radio', { name: /复查/ })).toBeChecked()
  // Returning has a placeholder of its own, 退回意见, so pass, which looks for 签批意见, can't fill it in.
  await brigade.getByPlaceholder('退回意见').fill('三日内更换灭火器')
  await brigade.locator('.next-dialog-send:visible').tap()
  await expect(brigade.locator('.next-dialog:visible')).toHaveCount(0)

  await reopen(worker)
  await follow(worker, '三日内更换灭火器')
  await worker.getByRole('radio', { name: '已整改' }).tap()
  await pass(worker, '提交')
  await reopen(worker)
  await go(worker, '更多应用', '隐患排查')
  // The s flag lets the dot run across line breaks between the two states.
  await expect(inspection).toContainText(/流程状态：已办结.*检查状态：复查结束/s)

  await reopen(brigade)
  await follow(brigade, '好邻居超市杨柳店消防隐患排查，已办结')
  await expect(brigade.getByText('已整改')).toBeVisible()
})

test('the second look of a colleague is found among the tasks and taken over; what he was writing stays readable', async ({
  phoneOf,
}) => {
  const worker = await phoneOf('worker')
  await go(worker, '更多应用', '我的待办', '柳荫农贸市场消防隐患排查')
  await worker.getByRole('radio', { name: '已整改' }).tap()
  await press(worker, '提交')
  // The dialog stays open and unsent while the colleague takes the task over.
  await worker.getByPlaceholder('签批意见').fill('货物已经清走')

  const director = await phoneOf('director')
  await go(director, '更多应用', '我的待办')
  await expect(director.getByText('接收时间起')).toBeVisible()
  await go(director, '我的待办', '同事的待办')
  await go(director, '柳荫农贸市场消防隐患排查')
  await press(director, '接办')
  await press(director, '确认')
  await director.getByRole('radio', { name: '已整改' }).tap()
  await expect(director.getByRole('button', { name: '提交' })).toBeVisible()

  // Not done through pass, which would wait for the dialog to close: this sending is refused and
  // the opinion has to stay in view.
  await worker.locator('.next-dialog-send:visible').tap()
  await expect(told(worker)).toHaveText('该环节已由刘淑芬办理')
  await expect(worker.getByText('货物已经清走')).toBeVisible()
})
