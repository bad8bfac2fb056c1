import type { Page } from '@playwright/test'
import { expect, test } from './support/test.ts'
import { signIn } from './support/session.ts'
import { press } from './support/form.ts'

const badge = (page: Page) => page.locator('.tab-bar .van-badge')
const said = (page: Page) => page.locator('.chat-bubble')
const row = (page: Page, name: string) => page.locator('.session', { hasText: name })

async function say(page: Page, text: string) {
  await page.getByLabel('消息', { exact: true }).fill(text)
  await press(page, '发送')
}

async function hold(page: Page, text: string, operation: string) {
  const bubble = said(page).filter({ hasText: text })
  await bubble.dispatchEvent('pointerdown')
  await page.getByRole('button', { name: operation }).waitFor()
  await bubble.dispatchEvent('pointerup')
  await press(page, operation)
}

test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

test('two people write to each other, also when the line is lost for a while', async ({
  page: resident,
  browser,
  open,
  signInAs,
  address,
}) => {
  await signInAs('resident')
  await open('pages/msg/index')
  await expect(badge(resident)).toHaveText('3')

  const worker = await (await browser.newContext()).newPage()
  await signIn(worker, address, 'worker')
  await worker.goto(`${address}/#/pages/msg/index`)
  await row(worker, '林晓雯').click()
  await say(worker, '明天[emotion_003]<b>见</b>')
  await expect(row(resident, '陈建国')).toContainText('明天<b>见</b>')
  await expect(badge(resident)).toHaveText('4')

  await row(resident, '陈建国').tap()
  await expect(said(resident).last()).toHaveText('明天<b>见</b>')
  await say(resident, '好的')
  await expect(said(worker).last()).toHaveText('好的')

  await resident.request.post(`${address}/api/test/hangUp`, { data: { seconds: 2 } })
  for (const text of ['第一句', '第二句']) await say(worker, text)
  await say(resident, '第三句')
  for (const page of [resident, worker])
    await expect(said(page)).toContainText(['好的', '第一句', '第二句', '第三句'], { timeout: 15_000 })

  await hold(resident, '第三句', '撤回')
  for (const page of [resident, worker])
    await expect(page.locator('.chat-note').last()).toContainText('林晓雯撤回了一条消息')

  await hold(worker, '好的', '删除')
  await expect(said(worker).filter({ hasText: '好的' })).toHaveCount(0)
  await expect(said(resident)).toContainText(['好的', '第二句'])

  await resident.goBack()
  await expect(badge(resident)).toHaveText('2')
  await worker.context().close()
})

test('what could not be sent stays and is sent again, in its order', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  await open('pages/msg/index')
  await row(page, '陈建国').tap()
  await page.request.post(`${address}/api/test/disturb`, {
    data: { path: 'core/immsg/sendchat', msg: '发送太频繁', delay: 500 },
  })
  await say(page, '一')
  await say(page, '二')
  await expect(page.getByText('发送太频繁')).toBeVisible()
  await expect(said(page)).toContainText(['二', '一'])
  await page.goBack()
  await row(page, '陈建国').tap()
  await page.getByRole('button', { name: '重发' }).tap()
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(0)
  await expect(said(page)).toContainText(['二', '一'])
})
