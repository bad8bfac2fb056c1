import { press } from './support/form'
import { expect, test } from './support/test'

const apply = 'views/core/workflow/workflowYwMain/workflowApply'
const toDo = 'views/core/workflow/workflowList/workflowDb'

test('an application is sent back, mended, settled, refused by its applicant and at last revoked', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  const sheet = page.locator('.next-dialog:visible')
  const send = () => sheet.locator('.next-dialog-send').tap()
  const handle = async (name: string, list = toDo) => {
    await signInAs(name)
    await open(list)
    await page.locator('.record-card', { hasText: '花坛护栏倒了' }).tap()
  }

  await signInAs('resident')
  await open(`${apply}?type=create&code=gzsp_szss`)
  await page.getByLabel('事项').fill('花坛护栏倒了')
  await press(page, '提交')
  await sheet.getByPlaceholder('查找办理人员').fill('陈建国')
  await sheet.getByRole('radio', { name: /陈建国/ }).tap()
  await press(page, '取消')
  await expect(page.getByText('还没有提交')).toBeVisible()
  await page.reload()
  await expect(page.getByLabel('事项')).toHaveValue('花坛护栏倒了')
  await press(page, '提交')
  await sheet.getByRole('radio', { name: /陈建国/ }).tap()
  await send()
  await expect(page.getByRole('button', { name: '提交' })).toHaveCount(0)

  await handle('worker')
  await press(page, '退回')
  await sheet.getByRole('radio', { name: /【登记】林晓雯/ }).tap()
  await sheet.getByPlaceholder('退回意见').fill('请写明在哪个小区')
  await send()
  await expect(page.getByText('登记(退回)')).toBeVisible()

  await handle('resident')
  await expect(page.getByText('请写明在哪个小区')).toBeVisible()
  await page.getByLabel('情况说明').fill('杨柳社区南门')
  await press(page, '提交')
  await sheet.getByRole('radio', { name: /陈建国/ }).tap()
  await send()

  await handle('worker')
  await expect(page.getByText('杨柳社区南门')).toBeVisible()
  await press(page, '办理完成')
  await send()

  await handle('resident')
  await press(page, '评价')
  await expect(sheet.getByRole('radio').first()).toBeChecked()
  await expect(sheet.getByText('传递至')).toHaveCount(0)
  await sheet.getByRole('radio', { name: '不满意' }).tap()
  await sheet.getByRole('radio', { name: /陈建国/ }).tap()
  await send()

  await handle('worker')
  await press(page, '撤销')
  await page.getByPlaceholder(/请填写原因/).fill('已由物业修好')
  await press(page, '确认')
  await expect(page.getByText('已由物业修好')).toBeVisible()
  await handle('resident', 'views/core/workflow/workflowList/myStartList')
  await expect(page.getByText('已由物业修好')).toBeVisible()
})
