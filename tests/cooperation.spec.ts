/*
 * Plays jobs that pass between residents, police and community workers, with each role on a phone
 * of its own. What one side does in its form has to turn up at the other side, where follow looks
 * for the text announcing it. Steps that need no screen, and attempts that a role must be denied,
 * go to the server through callAs. A voice note is spoken by speakOffline, which leaves it
 * uploaded but the form unsent, so the caller still has to submit; listen then plays it at the
 * receiving end.
 */
import type { Page } from '@playwright/test'
import { cards, fill, follow, go, press, reopen, speak } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

test.use({ geolocation: { longitude: 121.0003, latitude: 43.0012 }, permissions: ['geolocation', 'microphone'] })

/** The id of the record that somebody's list begins with. */
async function newest(page: Page, address: string, username: string, list: string) {
  // The id is the first that this user gets to see, so a test calls it right after the record was
  // made. With an empty list, reading id throws and ends the test.
  const { data } = await callAs(page, address, username, 'GET', list)
  return (data as { records: { id: number }[] }).records[0]!.id
}

/**
 * Looked up anew at each use, so it also finds a bubble that has replaced another. Two visible
 * bubbles would break the checks below, as they expect exactly one.
 */
const note = (page: Page) => page.locator('.voice-bubble:visible')

/** A voice note that gets lost on the way: the form waits for it until it is sent again. */
async function speakOffline(page: Page, submit: string) {
  const uploads = '**/sys-file/upload*'
  await page.route(uploads, (route) => route.abort())
  await press(page, '语音录制')
  await speak(page, 1)
  await expect(note(page)).toContainText('上传失败，点击重试')
  // Said anew, it takes the place of the one that is still to be sent.
  await press(page, '语音录制')
  await speak(page, 2)
  // The second recording is longer on purpose: 00:02 instead of 00:01 tells that the first one is
  // gone.
  await expect(note(page)).toHaveText(/上传失败，点击重试\s*00:02/)
  await press(page, submit)
  await expect(told(page)).toHaveText('有附件上传失败，请重试或删除')
  // The block has to go before the tap, or the retry would be aborted as well. Afterwards the text
  // is compared whole, so nothing of the failure message may remain beside 00:02.
  await page.unroute(uploads)
  await note(page).tap()
  await expect(note(page)).toHaveText('00:02')
}

async function listen(page: Page) {
  await note(page).tap()
  await expect(note(page)).toHaveClass(/playing/)
}

test('the police hear what a resident has to say, and the resident what came of it', async ({ phoneOf, address }) => {
  test.slow()
  const resident = await phoneOf('resident')
  await go(resident, '更多应用', '情报信息')
  await press(resident, '新增')
  await fill(resident, { 情报信息类型: ['安全隐患'], 上报内容: '地下室堆放了很多油桶' })
  await press(resident, '提交')
  await expect(resident.getByRole('alert').filter({ hasText: '请填写上报地址' }).first()).toBeVisible()
  await resident.getByRole('button', { name: '上报地址' }).tap()
  // The address comes from the map in the frame after a while. Waiting for its ending keeps the
  // tap below from confirming a point without one.
  await expect(resident.frameLocator('iframe:visible').locator('.address dd')).toHaveText(/号$/)
  await resident.locator('.point-picker').getByRole('button').tap()
  // Officers go with their station.
  await fill(resident, { 管理民警: ['高峰'], 上报部门: ['望湖派出所'] })
  // Choosing another station has emptied the officer, who is not chosen again: the report goes
  // through without one.
  await expect(resident.getByRole('button', { name: '管理民警' })).toHaveText(/请选择/)
  await fill(resident, { 上报部门: ['柳荫派出所'] })
  await speakOffline(resident, '提交')
  await press(resident, '提交')
  await expect(cards(resident).first()).toContainText('未核查')

  const neighbour = await phoneOf('neighbour')
  await go(neighbour, '更多应用', '情报信息')
  // Means something only now that the report exists: before, the list would be empty for anyone.
  await expect(neighbour.getByText('列表为空')).toBeVisible()

  const police = await phoneOf('police')
  await follow(police, '林晓雯上报了“安全隐患”')
  await expect(police.getByText('地下室堆放了很多油桶')).toBeVisible()
  await listen(police)
  const id = await newest(police, address, 'police', 'citydata/dxqingbaoinfo/appPage')
  const verdict = { id, infoStatus: '1', validStatus: 1, backReason: '已清理' }
  // Both calls send the same verdict and differ in the user alone. The resident tries first, so
  // that the refusal can't be due to a report that is already verified.
  expect((await callAs(police, address, 'resident', 'PUT', 'citydata/dxqingbaoinfo', verdict)).code).toBe(1)
  expect((await callAs(police, address, 'police', 'PUT', 'citydata/dxqingbaoinfo', verdict)).code).toBe(0)

  await reopen(resident)
  await follow(resident, '您上报的“安全隐患”已核查')
  await expect(resident.getByText('已清理')).toBeVisible()
})

test('an instruction is accepted and answered once, and its publisher reads the answer', async ({
  phoneOf,
  address,
}) => {
  test.slow()
  // Quotes, &, % and # have meanings in URLs and HTML. The title is later sought as plain text on
  // both phones, so it has to pass through links and notices unchanged.
  const title = '今晚巡查“A&B”市场 100% #1'
  const police = await phoneOf('police')
  await callAs(police, address, 'police', 'POST', 'citydata/dxjdrhtask', {
    title,
    taskType: '4',
    taskContent: '<p>两人一组</p><img src=x onerror="document.title=1">',
    receivers: [5],
  })
  const worker = await phoneOf('worker')
  await follow(worker, title)
  await expect(worker.getByText('两人一组')).toBeVisible()
  await press(worker, '接收')
  await expect(told(worker)).toHaveText('接收成功')
  await press(worker, '反馈')
  await fill(worker, { 反馈内容: '已巡查<B>栋\n无异常' })

  // The same instruction on the tablet in the office.
  const tablet = await phoneOf('worker')
  // This form is opened while the instruction still counts as accepted, and has to stay open until
  // the worker's phone has answered. That makes its own answer come too late.
  await go(tablet, '更多应用', '任务指令')
  await expect(cards(tablet).first()).toContainText('已接收')
  await cards(tablet).first().getByRole('button', { name: '反馈' }).tap()
  await fill(tablet, { 反馈内容: '还没有去' })

  await press(worker, '提交')
  await expect(worker.getByText('已巡查<B>栋 无异常')).toBeVisible()
  await expect(worker.locator('.page-card:visible').first()).toContainText('已反馈')
  await press(tablet, '提交')
  await expect(told(tablet)).toHaveText('该记录的状态已改变，请返回后重新打开')
  await expect(tablet.getByLabel('反馈内容')).toHaveValue('还没有去')

  await reopen(police)
  await follow(police, `陈建国反馈了任务指令“${title}”`)
  // Read with innerText and compared with toBe, because Playwright's text matchers fold a line
  // break into a space, as in the worker's check above. Here the break itself must survive.
  expect(await police.getByText('已巡查').innerText()).toBe('已巡查<B>栋\n无异常')
})

test('a request is rated once the station has answered', { tag: '@loose' }, async ({ phoneOf, address }) => {
  test.slow()
  const resident = await phoneOf('resident')
  await go(resident, '更多应用', '警务服务')
  const first = cards(resident).first()
  // Waits for the older requests to load. The locator is resolved again later, when the new
  // request has taken the first place.
  await expect(first).toBeVisible()
  await press(resident, '添加')
  await fill(resident, {
    申请人身份: ['本地居民'],
    服务类型: ['求助帮扶'],
    接收部门: ['柳荫派出所'],
    服务内容: '帮忙找猫',
  })
  await speakOffline(resident, '服务申请')
  await press(resident, '服务申请')
  await press(resident, '确认')
  await expect(first).toContainText('受理中')
  // A list of texts fixes number and order of the buttons, so there is none for rating yet. The
  // server is asked for the same rule below, before the police answer.
  await expect(first.getByRole('button')).toHaveText(['详情', '删除'])

  const police = await phoneOf('police')
  await follow(police, '林晓雯申请了“求助帮扶”')
  await listen(police)
  const base = 'citydata/dxjdrhserviceinfo'
  const id = await newest(police, address, 'police', `${base}/page`)
  const rated = { id, serviceEvaluate: 1 }
  expect((await callAs(police, address, 'resident', 'POST', `${base}/serviceEvaluate`, rated)).code).toBe(1)
  // Signing comes first, then the answer. The replies aren't looked at here: the notice that the
  // resident follows shows that both went through.
  await callAs(police, address, 'police', 'PUT', base, { id, step: 1, serviceSign: 1 })
  await callAs(police, address, 'police', 'PUT', base, { id, step: 2, feedbackContent: '猫已找到' })

  await reopen(resident)
  await follow(resident, '您申请的“求助帮扶”已有反馈，请查看并评价')
  await expect(resident.getByText('猫已找到')).toBeVisible()
  await press(resident, '评价')
  await press(resident, '提交评价')
  await expect(resident.getByRole('alert').filter({ hasText: '请选择服务评价' }).first()).toBeVisible()
  await fill(resident, { 服务评价: ['不满意'] })
  await press(resident, '提交评价')
  await press(resident, '确认')
  await expect(told(resident)).toHaveText('服务信息评价成功!')
  await reopen(police)
  await follow(police, '林晓雯对“求助帮扶”的反馈不满意')
})
