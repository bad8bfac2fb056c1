/*
 * Works forms by touch and keyboard and checks which errors show, what stays in sight when the
 * screen gets shorter, and what outlasts the back key. Each test opens its own page and depends on
 * no other. Most steps count on expectations that retry until the page has settled; positions on
 * the screen are measured first and then used as plain numbers.
 */
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

test('a form is filled in by touch, and says under each field what is missing', async ({ page, open }) => {
  await open('views/core/demo/index?part=text')
  // Covers the whole page, while the form below is picked by its heading; an error in another form
  // would upset the counts.
  const errors = page.locator('.form-item-error')
  const form = page.locator('.v-form').filter({ has: page.getByRole('heading', { name: '文字与数字' }) })
  await form.getByRole('button', { name: '提交' }).tap()
  // A list given to toHaveText fixes both number and order: exactly these four errors, from top to
  // bottom.
  await expect(errors).toHaveText(['请填写输入框', '请填写中文姓名', '请填写文本框', '请填写计数器'])
  await expect(form.getByLabel('输入框')).toBeInViewport()

  await form.getByLabel('输入框').fill('一号楼')
  // The error goes as soon as its field is filled, without another 提交: four become three.
  await expect(errors).toHaveCount(3)

  // Letters that a pinyin keyboard shows on the way to a character are no name yet.
  const keyboard = await page.context().newCDPSession(page)
  await form.getByLabel('中文姓名').tap()
  // Leaves 'zhang' as an unfinished composition, so the name's error must stay and the count
  // remain 3. The insertText that follows commits 张 in its place, and two errors are left.
  await keyboard.send('Input.imeSetComposition', { text: 'zhang', selectionStart: 5, selectionEnd: 5 })
  await expect(form.getByLabel('中文姓名')).toHaveValue('zhang')
  await expect(errors).toHaveCount(3)
  await keyboard.send('Input.insertText', { text: '张' })
  await expect(form.getByLabel('中文姓名')).toHaveValue('张')
  await expect(errors).toHaveText(['请填写文本框', '请填写计数器'])

  await form.getByLabel('文本框').fill('无')
  await form.getByRole('button', { name: '增加' }).tap()
  await expect(errors).toHaveCount(0)
  await form.getByRole('button', { name: '提交' }).tap()
  await expect(told(page)).toContainText('校验成功')
})

test('the field that is typed in stays in sight above the keyboard', async ({ page, open }) => {
  await open('views/core/demo/index?part=text')
  const size = page.viewportSize()!
  const field = page.getByLabel('金额')
  await field.tap()
  // Takes 300 pixels off the height, as a keyboard would, after the field has got the focus.
  await page.setViewportSize({ ...size, height: size.height - 300 })
  const isOnTop = (input: Element) => {
    const { x, y, width, height } = input.getBoundingClientRect()
    // The point lies in the middle of the input's lower edge. With y 100 and height 40 it is at
    // 140, just past the input, so the surrounding .form-item must be found there. A bar lying
    // over it, or a point outside the viewport, gives another element or null.
    return document.elementFromPoint(x + width / 2, y + height) === input.closest('.form-item')
  }
  await expect.poll(() => field.evaluate(isOnTop)).toBe(true)
})

test('a long address shows whole while it is typed, above the bar at the foot', async ({ page, open, signInAs }) => {
  await signInAs('worker')
  await open('views/citydata/sljj/addDialog')
  const address = page.getByLabel('家庭居住地址')
  await address.tap()
  await page.setViewportSize({ width: 360, height: 400 })
  // 34 characters four times make 136, too many for one line at a width of 360.
  await page.keyboard.insertText('柳荫街道杨柳社区中心街32号便民服务中心综合办公室第二分理处三楼东侧'.repeat(4))
  const foot = (await page.locator('.page-footer-bar:visible').boundingBox())!
  // True if the text is cut off inside the field or the field reaches below the top of the bar. It
  // runs in the browser and can't see foot, so the number is handed over.
  const hidden = (field: Element, top: number) =>
    field.scrollHeight > field.clientHeight || field.getBoundingClientRect().bottom > top
  await expect.poll(() => address.evaluate(hidden, foot.y)).toBe(false)
  await page.keyboard.press('Enter')
  // Without the m flag, $ matches at the very end only, so a line break added by Enter would fail
  // here.
  await expect(address).toHaveValue(/东侧$/)
  // The return key leads on, from names and addresses too.
  await page.getByLabel('姓名').press('Enter')
  await expect(page.getByLabel('身份证号')).toBeFocused()
})

test('a form in steps checks each of them, and the back key keeps what was typed', async ({ page, open }) => {
  await open('views/core/demo/index?part=steps')
  const press = (name: string) => page.getByRole('button', { name }).tap()
  await page.getByLabel('联系方式').waitFor()
  await press('下一步')
  await expect(page.getByText('请填写来访人姓名')).toHaveCount(2)
  await page.getByLabel('姓名').fill('张三')
  await page.getByLabel('联系方式').fill('138')
  await press('下一步')
  await expect(page.locator('.form-item-error')).toHaveText('手机号码有误，请重填')
  // The number may be left out but not be wrong: '138' is refused, an empty field lets the step
  // pass.
  await page.getByLabel('联系方式').fill('')
  await press('下一步')

  await page.getByLabel('事由').fill('办理居住证')
  await page.goBack()
  await expect(page.getByLabel('姓名')).toHaveValue('张三')
  // The second half of a double tap doesn't send what has only just come up.
  const { x, y, width } = (await page.getByRole('button', { name: '下一步' }).boundingBox())!
  // Taps a spot instead of a button, because 下一步 may be gone by the second tap, which must then
  // land on whatever has come up there.
  const tap = () => page.touchscreen.tap(x + width - 40, y + 20)
  await expect(page.locator('.shield.of-foot')).toBeHidden()
  await Promise.all([tap(), tap()])
  await expect(page.getByLabel('事由')).toHaveValue('办理居住证')
  // An empty message shows that the second tap has not submitted the form.
  await expect(told(page)).toHaveText('')
  await press('提交')
  await expect(told(page)).toContainText('校验成功')
})

test('a birthday is turned to on the wheels; the back key closes them and keeps the page', async ({ page, open }) => {
  await open('views/core/demo/index?part=date')
  const birthday = page.getByLabel('出生日期').first()
  await birthday.tap()
  await page.getByRole('button', { name: '1950年代' }).tap()
  await page.getByRole('button', { name: '1955' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  // Only decade and year were chosen; month and day stand at 01-01.
  await expect(birthday).toHaveText('1955-01-01')
  await birthday.tap()
  await expect(page.getByRole('button', { name: '确定' })).toBeInViewport()
  await page.goBack()
  await expect(page.getByRole('button', { name: '确定' })).toBeHidden()
  await expect(birthday).toHaveText('1955-01-01')
})

test('the page with all controls shows its record, takes a place from the map, and says what fails', async ({
  page,
  open,
}) => {
  await open('views/core/demo/index')
  await page.getByRole('button', { name: '提交' }).tap()
  await expect(told(page)).toContainText('校验失败')
  await page.getByLabel('输入框').fill('一号楼')
  await page.getByRole('button', { name: '上报地址' }).tap()
  const map = page.frameLocator('iframe:visible')
  await expect(map.locator('.leaflet-tile-loaded').first()).toBeVisible()
  await map.locator('.leaflet-container').tap()
  // Waits for at least one Chinese character, so that 确定 isn't tapped before the address has
  // arrived.
  await expect(map.locator('.address dd')).toHaveText(/\p{Script=Han}/u)
  await page.locator('.point-picker').getByRole('button', { name: '确定' }).tap()
  // The address depends on the spot tapped, so the pattern asks only for two characters or more.
  await expect(page.getByText('数据显示')).toContainText(
    /"vBuMen":74,"vInput":"一号楼","lon":.+"lat":.+"address":"..+"/,
  )
})
