/*
 * Checks what becomes of entered text and files when something else happens at the same time: an
 * upload that is still running, a colleague who changes or deletes the record, or a page that
 * loads its data again. Each test creates that moment itself, by holding requests back, by writing
 * to the server past the page, or by delaying a reply. The interfering step has to come between
 * the entry and the submission or check, so the order of the lines is the test.
 */
import { attach, cards, fill, killApp, nextMonth, picture, press } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const legal = 'views/cityservice/legalservice'
test('nothing leaves a form before its files are there', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  // One function for each request being held. Calling it lets that request continue.
  const held: (() => void)[] = []
  const hold = (address: RegExp) =>
    page.route(address, async (route) => {
      await new Promise<void>((resolve) => held.push(resolve))
      await route.continue()
    })
  // splice(0) empties the list while handing out its contents, so the function can be used again
  // for the second form without releasing old requests twice.
  const letGo = () => held.splice(0).forEach((go) => go())

  await open(`${legal}/assistance/acceptancerange/uploaddata`)
  // This file goes through before anything is held, so the form has one finished and one
  // unfinished file when the next step is refused.
  await attach(page)
  await hold(/sys-file\/upload/)
  await attach(page, false)
  await press(page, '下一步')
  await expect(told(page)).toHaveText('附件还在上传，请稍候')
  letGo()
  await expect(page.locator('.file-tile-state')).toHaveCount(0)
  await press(page, '下一步')
  await expect(page.getByText('法律援助资料确认')).toBeVisible()
  // Both files have the same name, and the second must not replace the first.
  await expect(page.getByText('现场.png').filter({ visible: true })).toHaveCount(2)

  // What is sent goes out by itself with the last of its files.
  await page.unrouteAll()
  await open(`${legal}/consule/iwantconsule`)
  await fill(page, { 简要案情: '房东不退押金，合同里写明退房后七天内归还，应该怎么办？' })
  await hold(/sys-file\/upload/)
  await attach(page, false)
  await press(page, '提交')
  await expect(page.getByText('附件上传后自动提交')).toBeVisible()
  letGo()
  await expect(told(page)).toHaveText('添加成功')
})

test('who comes too late is shown what has become of the record', async ({ page, open, signInAs, address }) => {
  await signInAs('director')
  await open(`${legal}/disputemediation/work/appointment/zhipaiyuyue`)
  // Listening starts before the tap so that the reply can't be missed. The pattern wants an
  // address that ends in a digit and has no query, which is a single record and not the list.
  const loaded = page.waitForResponse(/legalservicedisputemediation\/[^?]*\d$/)
  await cards(page).first().tap()
  const { id } = (await (await loaded).json()).data
  await nextMonth(page, '办理时间')
  await fill(page, { 办理地址: '社区调解室' })
  await page.getByLabel('调解员').filter({ visible: true }).tap()
  await cards(page).filter({ hasText: '吴国栋' }).tap()
  const token = await page.evaluate(() => localStorage.getItem('AccessToken'))
  // Changes the state on the server past the open page, which still shows the record as it was.
  await page.request.put(`${address}/api/cityservice/legalservicedisputemediation`, {
    data: { id, state: 3, unqualified: '不属于本社区' },
    headers: { Authorization: `Bearer ${token}` },
  })
  await press(page, '提交')
  await press(page, '确认')
  await expect(told(page)).toHaveText('该记录的状态已改变，请返回后重新打开')
  await expect(page.getByText('不属于本社区')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' })).toBeHidden()
  // What was typed stays readable beside the new state, although it can no longer be submitted.
  await expect(page.getByText('社区调解室')).toBeVisible()
})

test('what was written of a record that a colleague has deleted can be read after a restart', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  const schools = 'halvet/dxhvxuexiao'
  // The test makes its own school, so deleting it takes nothing from the sample data.
  const { data } = await callAs(page, address, 'worker', 'POST', schools, { xuexiaoName: '柳荫小学' })
  const { id } = data as { id: number }
  await signInAs('official')
  await open(`views/halvet/school/schoolEdit?id=${id}`)
  await fill(page, { 学校名称: '柳荫第二小学' })
  // The deletion comes after the change was typed and before it was saved; the restarted app must
  // still show the new name.
  await callAs(page, address, 'worker', 'DELETE', `${schools}/${id}`)
  await expect((await killApp(page)).getByText('柳荫第二小学')).toBeVisible()
})

test('what is entered while a page loads anew stays', async ({ page, open, signInAs, address }) => {
  // Fires the event by which a browser reports that a page was hidden or shown again, without
  // really leaving the page.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  const loadsAnew = () => page.waitForResponse(/getByUserId/)
  await signInAs('resident')
  await open('views/xinyong/index')
  const company = page.getByLabel(/^单位/)
  await company.waitFor()

  const path = 'xinyong/dxaction/getByUserId'
  // The reply is held back for a second, so that the typing below falls between the request and
  // its answer.
  await page.request.post(`${address}/api/test/disturb`, { data: { path, delay: 1000 } })
  const slow = loadsAnew()
  await comeBack()
  await company.fill('东门小学')
  await slow
  // The reply has arrived, but the page needs a moment to apply it; checking at once could miss an
  // overwritten field.
  await page.waitForTimeout(100)
  await expect(company).toHaveValue('东门小学')
  await company.fill('')

  // The camera leads out of the app and back.
  const choosing = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加' }).first().tap()
  await page.getByText('从手机相册选择').tap()
  const meanwhile = loadsAnew()
  await comeBack()
  await meanwhile
  // The reload has ended while the file chooser was open, and the photo must still land in the
  // form on screen.
  await (await choosing).setFiles(picture)
  const photo = page.locator('.file-tile')
  await expect(photo).toHaveCount(1)
  await expect(page.locator('.file-tile-ring')).toHaveCount(0)
  await comeBack()
  // Nothing signals that a photo was not removed, so the test waits half a second before it counts
  // again.
  await page.waitForTimeout(500)
  await expect(photo).toHaveCount(1)
})
