/*
 * These browser tests drive the attachment field and the single file picker of a demo page while
 * uploads hang, fail or are refused. The first follows one field through a lost upload, a
 * recording, a refusal, two reloads and a save, then opens the form again to read back what was
 * stored. Faults come either from `page.route` inside the browser or from the server's `disturb`
 * call, and each must be set up before the file is chosen.
 */
import type { Locator, Page } from '@playwright/test'
import { speak } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const photo = 'public/static/qor-image-upload/play.png'
const letter = { name: '情况说明.txt', mimeType: 'text/plain', buffer: Buffer.from('路灯已经坏了三天') }

async function attach(page: Page, field: Locator, files: string | typeof letter) {
  // The wait starts before the tap, as the chooser event can fire during the tap and would then be
  // missed.
  const chooser = page.waitForEvent('filechooser')
  await field.getByRole('button', { name: '添加' }).click()
  await (await chooser).setFiles(files)
}

test.use({ permissions: ['microphone'] })

test('a photo, a document and a voice note are attached, saved and found again', async ({
  page,
  open,
  address,
  signInAs,
}) => {
  await signInAs('resident')
  const openForm = async () => {
    await open('views/core/demo/index?part=files')
    return page.locator('.form-item', { hasText: '附件' }).first()
  }
  // `field` is read at each call, so this may stand before its declaration and follows the
  // reassignment after the save.
  const stored = (name: string) => field.getByRole('button', { name })
  const submit = () =>
    page.locator('.v-form', { has: field }).getByRole('button', { name: '提交' }).dispatchEvent('click')
  let field = await openForm()

  let arrive = () => {}
  const arriving = new Promise<void>((resolve) => (arrive = resolve))
  // The first upload hangs until `arrive()` and then fails, which keeps it unfinished while the
  // test tries to leave. With `times: 1` the retry reaches the server.
  await page.route('**/admin/sys-file/upload', (route) => arriving.then(() => route.abort()), { times: 1 })
  await attach(page, field, photo)
  await expect(stored('play.png')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('附件还没有上传完，确定离开吗？')).toBeVisible()
  await page.getByRole('button', { name: '取消' }).tap()
  arrive()
  await expect(stored('play.png')).toContainText('重新上传')
  // Nobody taps to retry: the event alone has to send the failed photo again, which the count of 0
  // states below confirms.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await field.getByRole('button', { name: '语音' }).click()
  await speak(page, 1)
  await expect(stored('voice.mp3')).toContainText('00:01')
  await expect(field.locator('.file-tile-state')).toHaveCount(0)

  await page.request.post(`${address}/api/test/disturb`, { data: { path: 'admin/sys-file/upload', msg: '磁盘已满' } })
  await attach(page, field, letter)
  await expect(stored(letter.name)).toContainText('磁盘已满')
  await submit()
  await expect(told(page)).toContainText('有附件上传失败，请重试或删除')
  // The phone ends the app twice, the second time before anything is stored: it goes on with the file at the next start.
  await page.addInitScript(() => (Cache.prototype.put = () => new Promise(() => {})))
  // A handler that does nothing leaves the request open, so the second reload cuts off an upload
  // under way. The one after it gets through.
  await page.route('**/admin/sys-file/upload', () => undefined, { times: 1 })
  await page.reload()
  await expect(stored(letter.name)).toBeVisible()
  await page.reload()
  await expect(stored(letter.name)).toBeVisible()
  await expect(field.locator('.file-tile-state')).toHaveCount(0)

  await submit()
  await expect(told(page)).toContainText('校验成功')

  field = await openForm()
  await stored(letter.name).click()
  await expect(page.frameLocator('.web-view iframe').getByText('路灯已经坏了三天')).toBeVisible()
  await page.goBack()
  await stored('voice.mp3').click()
  // The duration is NaN until the sound's metadata has loaded, hence the polling.
  await expect
    .poll(() => page.locator('audio').evaluate((sound: HTMLAudioElement) => sound.duration))
    .toBeGreaterThan(1)
  await page.goBack()

  await field.getByRole('button', { name: '删除' }).first().click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(stored('play.png')).toHaveCount(0)
  // Photo, letter and recording make three tiles; one deleted leaves two.
  await expect(field.locator('.file-tile')).toHaveCount(2)
})

test('a file that the server refuses can be chosen anew', async ({ page, open, address, signInAs }) => {
  await signInAs('resident')
  await open('views/core/demo/index?part=files')
  await page.getByText('选择一个文件').tap()
  const sheet = page.frameLocator('.web-view iframe')
  const choose = async () => {
    const chooser = page.waitForEvent('filechooser')
    await sheet.getByRole('button', { name: '选择' }).tap()
    await (await chooser).setFiles(letter)
  }
  await page.request.post(`${address}/api/test/disturb`, { data: { path: 'admin/sys-file/upload', msg: '磁盘已满' } })
  await choose()
  await expect(sheet.getByText('磁盘已满')).toBeVisible()
  // The server's refusal is spent by the first attempt, so the same file must now pass.
  await choose()
  await expect(page.getByText('下载并打开')).toBeVisible()
})

test('after a night with the app open files are still taken', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  // The wait is set up before opening, and the token is spoilt only once this answer is in.
  const refreshed = page.waitForResponse('**/admin/user/info')
  await open('views/core/demo/index?part=files')
  await refreshed
  const night = () =>
    page.evaluate(() => {
      type User = { state: { value: { user: { accessToken: string } } } }
      const root = document.querySelector('#app') as unknown as {
        __vue_app__: { config: { globalProperties: { $pinia: User } } }
      }
      root.__vue_app__.config.globalProperties.$pinia.state.value.user.accessToken = 'has run out'
    })
  await night()
  const field = page.locator('.form-item', { hasText: '附件' }).first()
  await attach(page, field, photo)
  // An exact name rules out a tile that still carries a state such as 重新上传.
  await expect(field.getByRole('button', { name: 'play.png', exact: true })).toBeVisible()

  // The first upload may have renewed the token, so it is spoilt again for the picker in the
  // frame.
  await night()
  await page.getByText('选择一个文件').tap()
  const chooser = page.waitForEvent('filechooser')
  await page.frameLocator('.web-view iframe').getByRole('button', { name: '选择' }).tap()
  await (await chooser).setFiles(letter)
  await expect(page.getByText('下载并打开')).toBeVisible()
})
