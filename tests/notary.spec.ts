/*
 * Follows applications to a notary from the first form to the office's answer. The resident works
 * through the pages, while the office's decisions are sent as calls by another account, since they
 * only matter here for what the resident sees next. The long test passes the same guide three
 * times: for a new application, for its draft and after it was sent back. The short one covers a
 * registration that is refused.
 */
import type { Page } from '@playwright/test'
import { attach, fill, press, pressTwice } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'

const folder = 'views/cityservice/legalservice/gongzhengfuwu'
const base = 'cityservice/legalservicenotarization'
const pictures = (page: Page) => page.locator('.v-files:visible .file-tile')
/**
 * Relies on the server listing the newest record first, and throws if there is none.
 */
async function newest(page: Page, address: string) {
  const { data } = await callAs(page, address, 'resident', 'GET', `${base}/page`)
  return (data as { records: { id: number }[] }).records[0]!.id
}

test('a birth certificate on its way to approval', { tag: '@loose' }, async ({ page, address, signInAs, open }) => {
  // Triples the time limit, which three rounds through the guide need.
  test.slow()
  const office = (body: object) => callAs(page, address, 'staff38', 'PUT', base, body)
  // Goes from the details to the page for materials. A caller may replace the first step, which
  // otherwise is a plain press of 下一步.
  const toMaterials = async (register = () => press(page, '下一步')) => {
    await register()
    await page.getByRole('button', { name: '出生公证' }).first().tap()
    // Each of these pages has a button of the same name, so its own content is awaited first.
    // Otherwise a quick press could hit the page before.
    for (const shown of [page.getByText('审查内容'), page.getByLabel('放大流程图'), page.getByText('快递邮寄方式')]) {
      await shown.waitFor()
      await press(page, '下一步')
    }
    // Without the template one goes on, too.
    await page.route(/chushengzhengming/, (route) => route.abort(), { times: 1 })
    await press(page, '下载')
    await expect(page.getByRole('button', { name: '下一步' })).toBeVisible()
    // Waiting starts before the press, or the event could be missed.
    const download = page.waitForEvent('download')
    await press(page, '下载')
    expect((await download).suggestedFilename()).toBe('chushengzhengming.docx')
    await expect(page.getByText('已保存至 /storage/emulated/0/Download/chushengzhengming.docx')).toBeVisible()
    await press(page, '下一步')
    await expect(page.getByRole('button', { name: '添加' })).toBeVisible()
  }

  await signInAs('resident')
  await open(`${folder}/index`)
  await page.getByText('现场申请').tap()
  await press(page, '确定')
  await expect(page.getByLabel('申请姓名')).toHaveValue('林晓雯')
  await press(page, '下一步')
  await expect(page.getByText('请输入公证事项详细说明').first()).toBeVisible()
  await fill(page, { 事项说明: '孩子出国' })
  // The row is later found by this longer text, so the corrected wording must be the one that was
  // stored.
  const correct = () => fill(page, { 事项说明: '孩子出国读书需要' })
  await toMaterials(() => pressTwice(page, /editGongZhengInfo/, () => press(page, '下一步'), correct))
  // Without a file the step is refused.
  await press(page, '下一步')
  await expect(page.getByText('请上传相关资料').first()).toBeVisible()
  // Breaks one upload: the picture stays on the page and offers another try.
  await page.route(/sys-file\/upload/, (route) => route.abort(), { times: 1 })
  await attach(page, false, '从手机相册选择')
  await expect(pictures(page)).toContainText('重新上传')

  // Nothing is lost back and forth, nor when the phone closes the app.
  await press(page, '上一步')
  await expect(page.getByText('当事人到公证处前台领取')).toBeVisible()
  await press(page, '下一步')
  await expect(pictures(page)).toHaveCount(1)
  // The tile carries no state any more, so nothing is left of the failed upload.
  await expect(page.locator('.file-tile-state:visible')).toHaveCount(0)
  await page.reload()
  await expect(pictures(page)).toHaveCount(1)
  await press(page, '下一步')
  await press(page, '保存')

  const row = page.locator('.record-card:visible', { hasText: '孩子出国读书需要' })
  await expect(row).toContainText('草稿')
  await row.tap()
  // A draft starts at the details again, and its picture must still be there at the end of the
  // guide.
  await toMaterials()
  await expect(pictures(page)).toHaveCount(1)
  await press(page, '下一步')
  await press(page, '提交')
  await press(page, '确认')
  await expect(page.getByText('已提交，请等候审核！')).toBeVisible()

  // Read after submitting. The application keeps this id when it is sent back, so it serves for
  // the approval as well.
  const id = await newest(page, address)
  // This state returns the application with its reason, which the resident then reads. The reply
  // is checked because a refused call would otherwise show up only later.
  expect(await office({ id, applyState: 5, reason: '出生医学证明不清楚' })).toMatchObject({ code: 0 })
  await open(`${folder}/wodegongzheng`)
  await row.tap()
  await expect(page.getByText('退回原因：出生医学证明不清楚')).toBeVisible()
  await press(page, '补充资料')
  await toMaterials()
  await attach(page, true, '从手机相册选择')
  await press(page, '下一步')
  await press(page, '提交')
  await press(page, '确认')
  await expect(page.getByText('已提交，请等候审核！')).toBeVisible()

  expect(await office({ id, applyState: 6 })).toMatchObject({ code: 0 })
  await open('pages/msg/index')
  await page.getByText('您的公证预约审核通过').tap()
  await page.getByText('查阅办理').last().tap()
  await expect(page.getByText(/预约编号：YY\d+/)).toBeVisible()
})

test('a registration waits for the office, which may refuse it', async ({ page, address, signInAs, open }) => {
  await signInAs('resident')
  await open(`${folder}/gongzhengyuyue`)
  await press(page, '确定')
  // The number is too short to be accepted, so the form stays open for the correction below.
  await fill(page, { 事项说明: '房屋赠与', 联系电话: '0475-1' })
  await press(page, '提交')
  await expect(page.getByText('联系电话格式不正确').first()).toBeVisible()
  await fill(page, { 联系电话: '13800000002' })
  await press(page, '提交')
  await expect(page.getByText('登记信息审核中')).toBeVisible()
  // While one registration waits, no second one can be started.
  await expect(page.getByRole('button', { name: '预约申请' })).toHaveCount(0)

  const id = await newest(page, address)
  // The refusal happens past the page, which learns of it by the reload.
  await callAs(page, address, 'staff38', 'PUT', base, { id, applyState: 2, reason: '请先办理产权登记' })
  await page.reload()
  await expect(page.getByText('请先办理产权登记')).toBeVisible()
  await press(page, '返回')
  await expect(page.getByText('在线预约')).toBeVisible()
})
