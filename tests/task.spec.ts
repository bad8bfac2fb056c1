/*
 * Follows one task from creation to assessment, with a single page signed in by turns as the
 * official who gives it, the director and the worker. Between steps callAs changes the same task
 * through the API, so the open page holds outdated data and must cope with what somebody else did.
 * The steps build on each other: the id is read after publishing, the new leader is settled before
 * the worker reports, and the assessment follows the report of 100%.
 */
import { userOf } from '../server/city/people'
import type { PageResult } from '../server/core/table'
import type { WorkTask } from '../src/api/core/dxtask'
import { fill, press, search } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

test('a task is given, urged, handed on, done and assessed', async ({ page, address, signInAs, open }) => {
  test.slow()
  const name = '清扫楼道积水'
  const card = page.locator('.task-card:visible', { hasText: name })
  const sheet = page.locator('.form-popup:visible')
  // Changes the account on the same page and opens the task's details from the list. The locators
  // above are looked up anew at each use, so card and sheet fit whatever page is open then.
  async function openAs(username: string) {
    await signInAs(username)
    await open('views/core/task/list')
    await search(page, name)
    await card.getByRole('button', { name: '查看详情' }).tap()
  }
  const urge = async (remark: string) => {
    await press(page, '任务催办')
    await sheet.getByLabel('催办备注').fill(remark)
    await press(page, '确认催办')
  }

  await signInAs('official')
  await open('views/core/task/list')
  await page.getByRole('button', { name: '新增' }).tap()
  await fill(page, { 任务名称: name, 任务类型: ['常规任务'] })
  await press(page, '发布任务')
  await expect(page.getByText('请填写负责人').first()).toBeVisible()
  await page.getByLabel('负责人').tap()
  await page.getByRole('tab', { name: '按人员' }).tap()
  await page.getByPlaceholder('输入姓名', { exact: true }).fill('刘淑芬')
  await page.getByRole('option', { name: /刘淑芬/ }).tap()
  await press(page, '保存')
  await page.getByLabel('任务分值').fill('8')
  await press(page, '发布任务')
  await expect(card).toContainText('0%')
  await card.getByRole('button', { name: '查看详情' }).tap()
  await urge('今天要下雪')
  await expect(page.getByText('已催办', { exact: true })).toBeVisible()

  // Its leader hands it on meanwhile.
  const { data } = await callAs(page, address, 'official', 'GET', `core/dxtask/page?taskName=${name}`)
  const [{ id }] = (data as PageResult<WorkTask>).records as [WorkTask]
  const police = { id, leaderUserId: userOf('police'), keyWord: '不在辖区' }
  await callAs(page, address, 'director', 'PUT', 'core/dxtask/zhuanban', police)
  await press(page, '任务转办')
  await press(page, '确认转办')
  await expect(sheet.getByText('请选择新的负责人')).toBeVisible()
  await sheet.getByLabel('负责人').tap()
  await page.getByRole('tab', { name: '按人员' }).tap()
  await page.getByPlaceholder('输入姓名', { exact: true }).fill('陈建国')
  await page.getByRole('option', { name: /陈建国/ }).tap()
  await press(page, '保存')
  await sheet.getByLabel('转办备注').fill('由网格员负责')
  await press(page, '确认转办')
  // The first confirmation meets the change made by the director and just names the present
  // leader. The second, with the same choice, goes through and closes the sheet.
  await expect(told(page)).toContainText('任务已转给高峰')
  await press(page, '确认转办')
  await expect(sheet).toHaveCount(0)
  await openAs('director')
  await expect(page.getByText('陈建国')).toBeVisible()
  await expect(page.getByRole('button', { name: '任务转办' })).toHaveCount(0)

  await openAs('worker')
  await expect(page.locator('.progress-ring:visible')).toHaveText('0%')
  // Reported from another phone meanwhile.
  await callAs(page, address, 'worker', 'PUT', 'core/dxtask/jindu', { id, taskProgress: 45, keyWord: '扫了一半' })
  await press(page, '进度更新')
  // The ring said 0% before the sheet was opened, so 45% shows that opening it takes in the newer
  // report.
  await expect(page.locator('.progress-ring:visible')).toHaveText('45%')
  const slider = sheet.locator('.van-slider')
  await slider.tap({ position: { x: 1, y: 2 } })
  await expect(page.locator('.progress-ring:visible')).toHaveText('0%')
  await press(page, '取消')
  await callAs(page, address, 'worker', 'PUT', 'core/dxtask/jindu', { id, taskProgress: 60, keyWord: '快了' })
  await press(page, '进度更新')
  // What was chosen on the slider outlives closing the sheet: 0% stays although 60% has been
  // reported. Confirming is then answered with the newer value, which replaces the choice.
  await expect(page.locator('.progress-ring:visible')).toHaveText('0%')
  await sheet.getByLabel('备注').fill('还在清扫')
  await press(page, '确认更新')
  await expect(told(page)).toContainText('同事已更新到60%')
  await expect(page.locator('.progress-ring:visible')).toHaveText('60%')
  // Emptied so that the confirmation at 100% meets the check for a missing remark.
  await sheet.getByLabel('备注').fill('')
  const { x, y, width } = (await slider.boundingBox())!
  // The position counts from the slider's own corner, so 0.95 of its width gives 95%: at 300
  // pixels, 285. The tap below uses page coordinates instead and lands 14 pixels beyond the right
  // end, which has to count as 100%.
  await slider.tap({ position: { x: width * 0.95, y: 2 } })
  await expect(page.locator('.progress-ring:visible')).toHaveText('95%')
  await page.touchscreen.tap(x + width + 14, y)
  await expect(page.locator('.progress-ring:visible')).toHaveText('100%')
  await press(page, '确认更新')
  await expect(sheet.getByText('请填写备注')).toBeVisible()
  await sheet.getByLabel('备注').fill('已清扫')
  await press(page, '确认更新')
  await expect(page.getByText('待考核')).toBeVisible()
  await expect(page.getByRole('button', { name: '进度更新' })).toHaveCount(0)

  await openAs('official')
  await expect(page.locator('.progress-ring:visible')).toHaveText('100%')
  await press(page, '考核')
  await sheet.getByLabel('评价').fill('很及时')
  await press(page, '确认考核')
  await expect(page.getByText('已完成')).toBeVisible()
  await expect(page.locator('.page-footer:visible')).toHaveCount(0)
  await page.getByRole('tab', { name: '评分标准' }).tap()
  await expect(page.getByText('很及时')).toBeVisible()
})
