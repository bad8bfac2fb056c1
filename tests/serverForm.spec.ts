/*
 * Fills in forms whose fields are defined by data, and compares what is sent with what is shown
 * afterwards. The helpers find a field by its label and act within it; saving returns the record
 * taken from the outgoing request. The long test carries that record through three stages: a
 * resident fills it in, a worker reads it, and the resident opens and saves it again unchanged.
 * The short one does the same on a small scale with a faulty definition.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test } from './support/test'

/**
 * The label must match in full, including the star of a required field: '申请人*' while filling in,
 * '申请人' when staff read the record.
 */
const item = (page: Page, label: string) =>
  page.locator('.form-item').filter({ has: page.getByText(label, { exact: true }) })
const row = (page: Page, label: string) => item(page, label).locator('.form-item-row')
const press = (scope: Page | Locator, name: string) =>
  scope.getByRole('button', { name, exact: true }).filter({ visible: true }).tap()
const option = (page: Page, name: string) =>
  page.getByRole('option', { name, exact: true }).filter({ visible: true }).tap()

/**
 * The file's content is just its own name as bytes. Waiting for the name and for the status to
 * vanish keeps a following save from overtaking the upload.
 */
async function attach(page: Page, label: string, name: string) {
  const chooser = page.waitForEvent('filechooser')
  await item(page, label).getByRole('button', { name: '添加' }).tap()
  await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: Buffer.from(name) })
  await expect(item(page, label).getByRole('button', { name, exact: true })).toBeVisible()
  await expect(item(page, label).getByRole('status')).toHaveCount(0)
}

async function choosePlace(page: Page) {
  await row(page, '住址位置').tap()
  const map = page.frameLocator('iframe:visible')
  // The tap waits for a loaded tile, so that it lands on a map that is ready.
  await expect(map.locator('.leaflet-tile-loaded').first()).toBeVisible()
  await map.locator('.leaflet-container').tap()
  // Confirming waits until the address holds at least one Chinese character, as it is filled in
  // after the tap. The u flag is required for the script class.
  await expect(map.locator('.address dd')).toHaveText(/\p{Script=Han}/u)
  await press(page.locator('.point-picker'), '确定')
}

/** Saves the open form; answers what was stored. */
async function save(page: Page) {
  // Listening starts before the button is pressed, or a quick request could be missed.
  const sent = page.waitForRequest((request) => request.url().includes('serverformrecord?'))
  await press(page, '保存')
  // The record is a JSON string inside a JSON body, so it is parsed a second time before it is
  // returned.
  const { appInfo } = (await sent).postDataJSON()
  await expect(page.getByText('已填写')).toBeVisible()
  return JSON.parse(appInfo) as Record<string, unknown>
}

test('a form with every kind of field is filled in, stored, is read by staff, and comes back alike to be changed', async ({
  page,
  signInAs,
  open,
}) => {
  // Triples the time limit, as three sign-ins and many pickers follow.
  test.slow()
  await signInAs('resident')
  await open('views/core/demo/index?part=server')
  await page.getByText('困难家庭帮扶申请').tap()
  await expect(item(page, '申请人*').getByRole('textbox')).toHaveValue('林晓雯')

  // Saving too early must bring the missing field into view. The landlord's phone is not asked for
  // yet, because that field is called for once '租住' is chosen below.
  await press(page, '保存')
  await expect(item(page, '门牌号*').getByText('请填写门牌号')).toBeInViewport()
  await expect(page.getByText('请填写房东电话')).toHaveCount(0)

  await item(page, '门牌号*').getByRole('textbox').fill('3号楼2单元')
  await item(page, '月收入（元）*').getByRole('textbox').fill('1850.5')
  await page.getByRole('radio', { name: '租住' }).tap()
  await item(page, '房东电话*').getByRole('textbox').fill('13900000000')
  // Three boxes are tapped, but the stored list has two values and staff see '有慢性病' and '残疾': the
  // third tap must have no effect.
  for (const name of ['有慢性病', '残疾', '就医']) await page.getByRole('checkbox', { name }).tap()
  await row(page, '项目*').tap()
  await option(page, '大病救助')
  await row(page, '就业意向').tap()
  await option(page, '服务业')
  await option(page, '家政')
  for (const label of ['困难开始日期*', '方便上门的时间']) {
    await row(page, label).tap()
    await press(page, '确定')
  }
  await page.getByRole('switch').tap()
  await item(page, '紧急程度').locator('.van-slider').tap()
  // Counting starts at 0, so nth(3) is the fourth star and 4 is stored.
  await item(page, '对社区工作的评价').getByRole('radio').nth(3).tap()
  await item(page, '申请理由*').getByRole('textbox').fill('手术费用\n难以负担')
  await row(page, '详细情况').tap()
  await page.locator('[contenteditable=true]').fill('去年冬天开始住院')
  await press(page, '完成')
  await expect(item(page, '详细情况')).toContainText('去年冬天开始住院')
  await choosePlace(page)
  await row(page, '所属街道社区').tap()
  // Each level offers its options after the one above is chosen, so the order matters. The last
  // choice needs no confirmation, and staff later see the whole path joined by slashes.
  for (const name of ['湖滨区', '柳荫街道']) await option(page, name)
  await option(page, '杨柳社区')
  await row(page, '受理部门').tap()
  await option(page, '澜川市')
  await press(page, '确认')
  await attach(page, '证明材料*', '诊断证明.txt')
  await attach(page, '其他附件', '户口簿.txt')

  const stored = await save(page)
  // Keys not named here are ignored at this point; the comparison at the end of the test covers
  // the whole record. The typed '1850.5' must be stored as a number, and a chosen option is kept
  // twice, as its value and, under a key with a dollar sign, as its label.
  expect(stored).toMatchObject({
    avueFrom: true,
    name: '林晓雯',
    phoneOfUser: '13800000002',
    income: 1850.5,
    illnesses: ['3', '5'],
    project: 'B2',
    $project: '大病救助',
    standard: '自付部分的 70%',
    trade: ['S', '2'],
    $trade: '服务业|家政',
    since: expect.stringMatching(/^\d{4}-\d\d-\d\d 00:00:00$/),
    open: '1',
    stars: 4,
    place: expect.stringContaining('"lng"'),
    street: expect.stringMatching(/^\d+$/),
    $office2: '澜川市',
    photos: [{ label: '诊断证明.txt', value: expect.stringMatching(/^\/admin\/sys-file\//) }],
    files: [expect.objectContaining({ originName: '户口簿.txt' })],
  })

  await signInAs('worker')
  await open('views/core/demo/index?part=server')
  // Locators are looked up anew on each use, so this one serves again after the resident has
  // signed back in. It relies on the latest record being listed first.
  const newest = page.locator('.van-cell', { hasText: '林晓雯' }).first()
  await press(newest, '查看')
  for (const [label, text] of [
    ['申请人', '林晓雯'],
    ['家人健康状况', '有慢性病\n残疾'],
    ['就业意向', '家政'],
    ['详细情况', '去年冬天开始住院'],
    ['所属街道社区', '湖滨区/柳荫街道/杨柳社区'],
    ['受理部门', '澜川市'],
  ] as const)
    await expect(item(page, label)).toContainText(text)
  await expect(item(page, '证明材料').getByRole('button', { name: '诊断证明.txt' })).toBeVisible()
  await row(page, '住址位置').tap()
  await expect(page.frameLocator('iframe:visible').locator('.leaflet-marker-icon')).toHaveCount(1)
  await page.goBack()

  await signInAs('resident')
  await open('views/core/demo/index?part=server')
  await press(newest, '修改')
  // Waits until the stored department is shown, so that the form is not saved before its values
  // have arrived.
  await expect(item(page, '受理部门')).toContainText('澜川市')
  // Saving without a change must send an equal record: no field lost, added or turned into another
  // type.
  expect(await save(page)).toEqual(stored)
})

test('a broken definition shows what it can, says what it cannot, and runs nothing', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('resident')
  await open('views/core/demo/index?part=server')
  await page.getByText('设置有误的表单').tap()
  await expect(page.getByText('分隔', { exact: true })).toBeVisible()
  await expect(page.getByRole('textbox')).toHaveCount(2)
  await expect(page.getByText('加载失败，点击重试')).toBeVisible()
  await expect(page.getByText('暂时不能在手机上显示：类别、手写签名、没有字段名')).toBeVisible()
  await page.getByRole('textbox').first().fill('王芳')
  await page.getByRole('textbox').last().fill('1')
  // Looked at after the form has been drawn and filled in, so that code in the definition would
  // have had its chance to set the mark.
  expect(await page.evaluate(() => 'hacked' in window)).toBe(false)
  // The match covers the whole record: yes is sent as false although nobody touched it, and the
  // fields that could not be shown leave no keys.
  expect(await save(page)).toEqual({ avueFrom: true, name: '王芳', code: '1', yes: false })

  await page.getByText('无法读取的表单').tap()
  await expect(page.getByText('表单设置有误，暂时无法显示，请联系管理员')).toBeVisible()
})
