import { attach, cards, fill, nextMonth, press } from './support/form.ts'
import { expect, test } from './support/test.ts'

const folder = 'views/cityservice/legalservice/assistance'

test('aid is applied for, supplemented, approved and closed, with a notice at each step', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  test.slow()
  const first = cards(page).first()
  async function review() {
    await signInAs('lawyer')
    await open(`${folder}/myassistance/workIndex`)
    await first.tap()
  }
  async function openNotice(text: string) {
    await signInAs('resident')
    await open('pages/msg/index')
    await page.getByText(text).tap()
    await page.getByText('查看详情').last().tap()
  }

  const goOn = async (button: string, title: string) => {
    await press(page, button)
    await page.getByRole('heading', { name: title, exact: true }).filter({ visible: true }).waitFor()
  }

  await signInAs('resident')
  await open(`${folder}/index`)
  await press(page, '确定')
  await page.getByText('申请法律援助预约', { exact: true }).tap()
  await press(page, '确定')
  await press(page, '下一步')
  await expect(page.getByRole('alert').filter({ hasText: '请选择补助类别' }).first()).toBeVisible()
  await fill(page, { 补助类别: ['彩票公益金补助项目'] })
  await goOn('下一步', '特定人员类别选择')
  await page.getByRole('radio', { name: '家庭暴力受害人' }).tap()
  await expect(page.getByRole('dialog')).toContainText('治安处罚决定书')
  await press(page, '确定')
  await goOn('下一步', '上传资料')
  await press(page, '下一步')
  await expect(page.getByRole('alert').filter({ hasText: '请上传资料' }).first()).toBeVisible()
  await attach(page)
  // What was entered outlasts the way back and a reload.
  await goOn('返回', '特定人员类别选择')
  await expect(page.getByRole('radio', { name: '家庭暴力受害人' })).toBeChecked()
  await goOn('下一步', '上传资料')
  await page.reload()
  await goOn('下一步', '法律援助资料确认')
  await expect(page.getByText('1.现场.png')).toBeVisible()
  await press(page, '提交')
  await expect(page.getByText('已提交，请等侯审核！')).toBeVisible()
  await page.goBack()
  await expect(page.locator('.tab-bar')).toBeVisible()

  await review()
  await fill(page, { 审核内容: '请补充户口本' })
  await press(page, '退回补充')
  await expect(first).toContainText('退回补充')

  await openNotice('您的法律援助申请需要补充材料')
  await expect(page.getByText('请补充户口本', { exact: true })).toBeVisible()
  await attach(page)
  await press(page, '提交')

  await review()
  await press(page, '审核通过')
  await expect(page.getByRole('alert').filter({ hasText: '请选择法律援助点' }).first()).toBeVisible()
  await fill(page, { 审核内容: '材料齐全', 单位名称: ['澜川市法律援助中心'] })
  await nextMonth(page, '预约日期')
  await press(page, '审核通过')
  await expect(first).toContainText('审核通过')

  // What a closed sheet held is not saved with the next one.
  await first.tap()
  await press(page, '指派')
  await page.getByRole('radio', { name: '指派完成' }).tap()
  await press(page, '取消')
  await press(page, '法援点修改')
  await press(page, '修改')
  await expect(page.locator('.feedback-toast')).toHaveText('请选择法律援助点')
  await fill(page, { 单位名称: ['柳荫街道法律援助工作站'] })
  await press(page, '修改')
  await expect(page.getByText('柳荫街3号')).toBeVisible()
  await press(page, '返回')
  await expect(first).toContainText('审核通过')
  await first.tap()
  await press(page, '指派')
  await page.getByRole('radio', { name: '指派完成' }).tap()
  await press(page, '提交')
  await expect(first).toContainText('已办结')

  await page.request.post(`${address}/api/test/disturb`, {
    data: { path: 'cityservice/legalserviceassistance/', msg: '忙' },
  })
  await openNotice('您的法律援助已指派完成，现已办结')
  await expect(page.locator('.feedback-toast')).toHaveText('系统错误！请联系管理员处理忙')
  await page.getByText('查看详情').last().tap()
  await expect(page.getByText('已办结', { exact: true })).toBeVisible()
  await expect(page.getByText('柳荫街3号')).toBeVisible()
})

test('a draft keeps its own category, and nothing is lost to a refusal', async ({ page, open, signInAs, address }) => {
  const refuse = (method: string, msg: string) =>
    page.request.post(`${address}/api/test/disturb`, {
      data: { path: 'cityservice/legalserviceassistance', method, msg },
    })
  const toast = page.locator('.feedback-toast')
  const chosen = page.getByRole('radio', { checked: true }).filter({ visible: true })
  const show = (text: string) => expect(page.getByText(text).filter({ visible: true })).toBeVisible()

  await signInAs('resident')
  await open(`${folder}/myassistance/index`)
  const draft = cards(page).filter({ hasText: '草稿' })
  await draft.tap()
  await page.getByLabel('特定人群').tap()
  await expect(chosen).toHaveText('农民工请求支付劳动报酬或者请求工伤赔偿的')
  await page.getByRole('radio', { name: '家庭暴力受害人' }).tap()
  await press(page, '确定')
  await press(page, '下一步')
  await show('家庭暴力受害人')
  await refuse('PUT', '忙')
  await press(page, '提交')
  await expect(toast).toHaveText('忙')
  await show('家庭暴力受害人')
  await press(page, '返回')
  await press(page, '确认')

  await cards(page).filter({ hasText: '退回补充' }).tap()
  await page.getByLabel('特定申请人类别').tap()
  await expect(chosen).toHaveText('残疾人、老年人无固定生活来源的')
  await press(page, '下一步')
  await show('残疾人、老年人无固定生活来源的')
  await press(page, '返回')
  await draft.tap()
  await show('农民工请求支付劳动报酬或者请求工伤赔偿的')
})
