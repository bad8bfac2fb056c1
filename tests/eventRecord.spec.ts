/*
 * Checks three forms that record something directly: an event that is already settled, a
 * mediator's daily check-in and an urgent report. Two of them are submitted incomplete on purpose,
 * and the refusal names what has to be filled in next. Every test ends with a call to the server's
 * reset, so that a repeated run doesn't meet the records of the last.
 */
import { attach, fill, press } from './support/form'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const pages = 'views/cityservice/event'

test.use({ geolocation: { longitude: 121.003, latitude: 43.002 }, permissions: ['geolocation'] })

test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

test('staff record what is done already, with the photos that they kept', async ({ page, signInAs, open }) => {
  await signInAs('worker')
  await open(`${pages}/eventinfo/event-form/form?workflowCode=event_mssx&viewMode=false`)
  await expect(page.getByLabel('区域')).toHaveText(/杨柳社区/)
  await page.getByLabel('事件类别').tap()
  await page.getByText('市政设施').tap()
  await page.getByLabel('发生时间').tap()
  await press(page, '确定')
  // 姓名 and 情况简述 are left out and 138 is too short: the missing name is reported first, the number
  // only once both are filled in.
  await fill(page, { 发生地点: '三号楼', 联系方式: '138', 处理结果: '已修好' })
  await press(page, '提交')
  await expect(page.getByText('请输入姓名').first()).toBeVisible()
  await fill(page, { 姓名: '张三', 情况简述: '单元门坏了' })
  await press(page, '提交')
  await expect(page.getByText('请输入正确联系方式').first()).toBeVisible()
  await fill(page, { 联系方式: '13800000099' })
  const remove = page.getByRole('button', { name: '删除' })
  for (const count of [1, 2, 3]) {
    await attach(page)
    await expect(remove).toHaveCount(count)
  }
  await remove.nth(1).tap()
  await press(page, '确定')
  await expect(remove).toHaveCount(2)
  // Listens before the tap so that the request can't be missed. The question mark keeps out longer
  // paths that begin with eventinfo.
  const sent = page.waitForRequest((request) => request.method() === 'POST' && request.url().includes('/eventinfo?'))
  await press(page, '提交')
  const record = (await sent).postDataJSON()
  expect(record).toMatchObject({ mainType: '已办结', typeModel: '民生事项', typeName: '市政设施' })
  // The attachments are a JSON text inside the JSON body, hence the second parse: three were
  // added, one removed, two remain.
  expect(JSON.parse(record.attachments)).toHaveLength(2)
  await expect(told(page)).toContainText('事件录入完成')
})

test('a mediator checks in once a day', async ({ page, signInAs, open }) => {
  await signInAs('mediator')
  // The same entry is sent twice: the first is accepted, the second is told that today's is done.
  for (const answer of ['打卡成功', '今日已完成打卡']) {
    await open(`${pages}/eventinfo/eventDailyRecord/eventDailyRecord`)
    await fill(page, { 日常描述: '今日无事件上报' })
    await press(page, '提交')
    await expect(told(page)).toContainText(answer)
  }
})

test('an urgent report needs a place and a picture', async ({ page, signInAs, open }) => {
  await signInAs('resident')
  await open(`${pages}/eventurgent/eventurgent-form`)
  await expect(page.getByLabel('姓名')).toHaveValue('林晓雯')
  await press(page, '提交')
  await expect(told(page)).toHaveText('请填写事件描述')
  await fill(page, { 情况描述: '燃气泄漏' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('请选择事件地点')
  await page.getByLabel('地址').tap()
  // Waits until the map shows the address of the position; only then is the point confirmed.
  await expect(page.frameLocator('iframe:visible').locator('.address dd')).toHaveText(/人民路/)
  await page.locator('.point-picker').getByRole('button').tap()
  await press(page, '提交')
  await expect(told(page)).toHaveText('请上传附件')
  await page.getByRole('button', { name: '添加' }).tap()
  const choosing = page.waitForEvent('filechooser')
  await page.getByText('相册').tap()
  await (await choosing).setFiles('server/features/pictures/sample/lamp.jpg')
  await expect(told(page)).toHaveText('上传成功')
  await press(page, '提交')
  await expect(told(page)).toHaveText('紧急事件上报完成！')
})
