/*
 * Takes applications for legal aid from draft to closed case, with attention to what happens when
 * pages are out of date or the server refuses. The first test keeps three phones on one case, so a
 * change on one meets pages loaded before it. The other two work on one page and check that
 * entries survive a refusal, that abandoned changes are dropped and that a repeated sending leaves
 * a single application.
 */
import { cards, fill, follow, go, press, pressTwice, reopen } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const folder = 'views/cityservice/legalservice/assistance'

test('an approved case gets another office and is closed, of which the applicant hears', async ({
  phoneOf,
  address,
}) => {
  const lawyer = await phoneOf('lawyer')
  // A second phone for the same account. It opens the case before the office is changed and is not
  // refreshed, so it later submits from an old view.
  const colleague = await phoneOf('lawyer')
  const applicant = await phoneOf('resident')
  // The first item of a row is the phone, the rest are the names to tap on the way to the list.
  for (const [phone, ...way] of [
    [applicant, '更多应用', '我的法律援助'],
    [lawyer, '援助审核'],
    [colleague, '援助审核'],
  ] as const) {
    await go(phone, ...way)
    await cards(phone)
      .filter({ hasText: /财政资金.*审核通过/ })
      .tap()
  }
  await expect(applicant.getByText('柳荫街3号')).toBeVisible()
  // What a closed sheet held is not saved with the next one.
  await press(lawyer, '指派')
  await lawyer.getByRole('radio', { name: '指派完成' }).tap()
  await press(lawyer, '取消')
  await press(lawyer, '法援点修改')
  await press(lawyer, '修改')
  // Pressing 修改 without a choice is refused and leaves the sheet open, so the office can be filled
  // in straight after.
  await expect(told(lawyer)).toHaveText('请选择法律援助点')
  await fill(lawyer, { 单位名称: ['石桥镇法律援助工作站'] })
  await press(lawyer, '修改')
  // The sheet closes once the change is accepted. The steps on the other phones depend on that.
  await expect(lawyer.getByRole('dialog')).toBeHidden()
  await expect(lawyer.getByText('石桥镇政府一楼').filter({ visible: true })).toBeVisible()
  // Who comes back to the app isn't sent to the old one.
  await applicant.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(applicant.getByText('石桥镇政府一楼')).toBeVisible()
  // Nor is that office undone by a colleague who still sees the old one.
  await press(colleague, '指派')
  await colleague.getByRole('radio', { name: '指派完成' }).tap()
  await press(colleague, '提交')
  await expect(cards(colleague).filter({ hasText: /财政资金.*已办结/ })).toBeVisible()
  // Nobody is asked to come on a day that has passed.
  await cards(colleague)
    .filter({ hasText: /彩票公益金.*已办结/ })
    .tap()
  await expect(colleague.getByText('预约日期：')).toBeVisible()

  await reopen(applicant)
  // Set after reopen, so that starting the app is over before the refusal is armed and opening the
  // case is what meets it.
  await lawyer.request.post(`${address}/api/test/disturb`, {
    data: { path: 'cityservice/legalserviceassistance/', msg: '忙' },
  })
  // The message has to name the new office, although the phone that closed the case had loaded the
  // old one. The date is left open in the pattern.
  await follow(applicant, /已完成指派，请于.*到石桥镇法律援助工作站（石桥镇政府一楼）办理/)
  // The notice is the general text followed directly by the server's own message, 忙. Opening the
  // details once more then succeeds.
  await expect(told(applicant)).toHaveText('系统错误！请联系管理员处理忙')
  await go(applicant, '查看详情')
  await expect(applicant.getByText('已办结', { exact: true })).toBeVisible()
  await expect(applicant.getByText('石桥镇政府一楼', { exact: true })).toBeVisible()
  await expect(applicant.getByText('前台办理')).toBeVisible()
})

test('a draft keeps its own category, and nothing is lost to a refusal', async ({ page, open, signInAs, address }) => {
  const refuse = (method: string, msg: string) =>
    page.request.post(`${address}/api/test/disturb`, {
      data: { path: 'cityservice/legalserviceassistance', method, msg },
    })
  const toast = told(page)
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
  // A draft already exists on the server, so submitting it is a PUT. After the refusal the new
  // category must still be on the page.
  await refuse('PUT', '忙')
  await press(page, '提交')
  await expect(toast).toHaveText('忙')
  await show('家庭暴力受害人')
  await press(page, '返回')
  await press(page, '确认')

  await cards(page).filter({ hasText: '退回补充' }).tap()
  await page.getByLabel('特定申请人类别').tap()
  // This application has its own category. The one chosen a moment ago in the draft must not
  // appear here.
  await expect(chosen).toHaveText('残疾人、老年人无固定生活来源的')
  await press(page, '下一步')
  await show('残疾人、老年人无固定生活来源的')
  await fill(page, { 联系电话: '1380000' })
  await press(page, '提交')
  await expect(toast).toHaveText('手机号不正确')
  await press(page, '返回')
  await press(page, '确认')
  await draft.tap()
  // The change to the draft was refused and then abandoned, so the category it had at the
  // beginning is back, and not that of the application visited in between.
  await show('农民工请求支付劳动报酬或者请求工伤赔偿的')
})

test('what was saved while the line broke off is then sent, once', async ({ page, open, signInAs }) => {
  const data = { name: '孙大爷', idcard: '153002199001010016', tel: '13800000004', attachments: '[]' }
  await signInAs('refused')
  await open(`${folder}/acceptancerange/dataconfirmation?data=${encodeURIComponent(JSON.stringify(data))}`)
  let button = '保存'
  // The button's name is read at each press, so once the last function has run, the same step
  // presses 提交 instead of 保存.
  await pressTwice(
    page,
    /legalserviceassistance\?/,
    () => press(page, button),
    async () => (button = '提交'),
  )
  await expect(page.getByText('已提交')).toBeVisible()
  await open(`${folder}/myassistance/index`)
  // A list with one pattern demands exactly one card, so saving and then submitting must not leave
  // two applications.
  await expect(cards(page)).toHaveText([/预约中/])
})
