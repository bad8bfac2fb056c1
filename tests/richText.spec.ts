/*
 * Checks that formatted text survives a trip through the editor and that pictures reach it. The
 * first test needs no app page: it bundles the format code with a bare editor, runs it in the
 * browser and compares the resulting strings. The other two drive the app itself and share one
 * helper that picks a picture, one with a failed upload, one with a reload in the middle of an
 * upload.
 */
import type { Page } from '@playwright/test'
import { bundle } from './support/bundle'
import { expect, test } from './support/test'

/**
 * Each string must come back from the editor character for character, so attribute order and the
 * spelling of colours count as well. Within the last test a local function of the same name hides
 * this list.
 */
const kept = [
  '<h2>标题</h2><p style="text-align: center"><strong>粗</strong><em>斜</em><ins>线</ins></p><hr><p>末</p>',
  '<p>一</p><p><br></p><p>二<br>三</p>',
  '<p style="text-indent: 2em"><span style="color: red">红</span>H<sub>2</sub>O<font color="#00f">蓝</font></p>',
  '<table><tbody><tr><td style="color: red">甲</td><td>乙</td></tr></tbody></table><p>后</p>',
  '<p><img src="https://a.example/a.png" alt="图片" style="width: 50%"></p><video src="https://a.example/a.mp4"></video>',
]
/**
 * Keys go in, values are what must come out. For example, the div with right-aligned underlined
 * text becomes a paragraph with ins, its trailing br dropped, and a lone empty paragraph becomes
 * the empty string.
 */
const changed = {
  '<p onclick="x()">好<img src="x" onerror="x()"><script>x()</script></p>': '<p>好<img src="x" alt=""></p>',
  '<a href="javascript:x()">点</a><iframe src="https://a.example"></iframe>':
    '<p>点<a rel="noopener noreferrer" href="https://a.example" target="_blank">观看视频</a></p>',
  '<table><tbody><tr><td onclick="x()">甲</td></tr></tbody></table>':
    '<table><tbody><tr><td>甲</td></tr></tbody></table>',
  '<div style="text-align: right"><u>线</u><br></div>': '<p style="text-align: right"><ins>线</ins></p>',
  '<p>末</p><p></p><p><br></p>': '<p>末</p>',
  '<p></p>': '',
}

async function choosePicture(page: Page) {
  await page.getByRole('button', { name: '图片' }).tap()
  // Waiting starts before the tap that opens the chooser; started afterwards, it could miss the
  // event and hang.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从手机相册选择').tap()
  await (await chooser).setFiles('public/static/qor-image-upload/play.png')
}

test('a text keeps what it came with, but nothing that runs', async ({ page }) => {
  // What this small module exports is reached in the page as window.bundled, which the call below
  // depends on.
  const script = await bundle(`
    import { Editor } from '@tiptap/vue-3'
    import { extensions, readHtml, storedHtml } from '@/components/rich-text/parts/format'
    export const edit = (html) => storedHtml(new Editor({ extensions, content: readHtml(html) }).getHTML())
  `)
  await page.addScriptTag({ content: script })
  type Bundled = { bundled: { edit: (html: string) => string } }
  const edit = (html: string) => page.evaluate((text) => (window as unknown as Bundled).bundled.edit(text), html)
  for (const html of kept) expect(await edit(html)).toBe(html)
  for (const [html, stored] of Object.entries(changed)) expect(await edit(html)).toBe(stored)
})

test('a text gets a line and a picture, and the way back takes them along', async ({
  page,
  open,
  address,
  signInAs,
}) => {
  await signInAs('resident')
  await open('views/core/demo/index?part=richText')
  await page.getByText('点击编辑').tap()
  const text = page.getByRole('textbox', { name: '请输入内容' })
  await text.getByText('请各位居民').tap()
  await page.keyboard.press('End')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: '加粗' }).tap()
  await page.keyboard.type('请带好身份证')

  // The upload has to fail once for the retry button to appear; the tap on it must then succeed
  // with the same picture.
  await page.request.post(`${address}/api/test/disturb`, { data: { path: 'admin/sys-file/upload', msg: '磁盘已满' } })
  await choosePicture(page)
  await page.getByText('重新上传').tap()
  await expect(text.getByAltText('图片')).toBeVisible()

  // Going back is what hands the text over: no save button is pressed before the page is checked
  // for the new line.
  await page.goBack()
  await expect(text).toBeHidden()
  await expect(page.locator('.clean-html strong').last()).toHaveText('请带好身份证')
  await expect(page.locator('.clean-html').getByAltText('图片')).toHaveJSProperty('complete', true)
})

test('a picture that was on its way when the phone ended the app gets into the text', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('resident')
  await open('views/core/demo/index?part=server')
  const form = page.getByText('困难家庭帮扶申请')
  await form.tap()
  await page.locator('.form-item', { hasText: '详细情况' }).getByRole('button').tap()
  const text = page.locator('[contenteditable=true]')
  await text.fill('去年冬天')
  // The handler neither answers nor continues the request, so the upload stays pending. With times
  // set to 1, a later upload passes through untouched.
  await page.route('**/admin/sys-file/upload', () => undefined, { times: 1 })
  await choosePicture(page)
  const kept = () => page.evaluate(async () => (await (await caches.open('kept-files')).keys()).length)
  // The file must be in the cache before the reload, or nothing would be left to resume from. The
  // count returns to 0 once the picture is in the text.
  await expect.poll(kept).toBe(1)
  await page.reload()
  await form.tap()
  await expect(text.getByAltText('图片')).toBeVisible()
  await expect(text).toHaveText('去年冬天')
  await expect.poll(kept).toBe(0)
})
