/*
 * Enters disputes for mediation in three ways: a resident applies through the whole form, a worker
 * registers one on site with its outcome, and a worker adds the outcome to one made by a direct
 * call. The form goes from the description over the parties to the organisation, and a step with
 * something missing holds the user back. The lists at the end of each test show what the server
 * has kept.
 */
import type { Page } from '@playwright/test'
import { attach, cards, fill, party, press, pressTwice } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const folder = 'views/cityservice/legalservice/disputemediation'
/**
 * The order of the visible buttons tells the sections apart, so callers pick one by its position.
 */
const add = (page: Page) => page.getByRole('button', { name: '添加' }).filter({ visible: true })

/** What was entered is not left behind without a question. */
async function leaveAndStay(page: Page) {
  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
  // Either wording of the question will do. Declining it keeps the form open, so the caller can go
  // on filling it in.
  await expect(page.getByText(/未提交的数据会丢失|还没有提交/)).toBeVisible()
  await press(page, '取消')
}

/**
 * The second parameter is named like the field's label so that the shorthand below passes it to
 * fill under that label.
 */
async function describe(page: Page, 纠纷描述: string) {
  await fill(page, { 纠纷类型: ['邻里纠纷'], 纠纷描述, 证据名称: '录像' })
  await attach(page)
}

test('the organisation that shows gets the application', { tag: '@loose' }, async ({ page, open, signInAs }) => {
  await signInAs('resident')
  // Stays blocked until unroute, so the first attempt to fill in one's own details fails and the
  // second works.
  await page.route(/memberByUserId/, (route) => route.abort())
  await open(`${folder}/people/index`)
  await page.getByText('申请调解').tap()
  // Nothing is entered yet, so nothing is asked.
  await expect(page.getByLabel('纠纷描述')).toBeVisible()
  await page.goBack()
  await page.getByText('申请调解').tap()
  await describe(page, '夜间装修噪音')
  await page.getByLabel('地图坐标').tap()
  const map = page.frameLocator('iframe:visible')
  // A map that has only just come up may miss a tap.
  await expect(async () => {
    await map.locator('.leaflet-container').tap()
    // The short timeout leads to another tap soon. Any Chinese character counts as an address, as
    // it doesn't matter which place lies in the middle.
    await expect(map.locator('.address dd')).toHaveText(/\p{Script=Han}/u, { timeout: 3000 })
  }).toPass()
  await page.locator('.point-picker').getByRole('button').tap()
  await press(page, '下一步')
  // The second press is refused because there is no applicant yet.
  await press(page, '下一步')
  await expect(told(page)).toHaveText('申请人至少一个')
  await add(page).first().tap()
  await press(page, '填入本人信息')
  await expect(told(page)).toHaveText('网络请求出错：连接不上服务器，请检查网络')
  await page.unroute(/memberByUserId/)
  await press(page, '填入本人信息')
  const name = page.getByLabel('姓名').filter({ visible: true })
  await expect(name).toHaveValue('林晓雯')
  // That counts as entered.
  await page.reload()
  await expect(name).toHaveValue('林晓雯')
  await fill(page, { 联系方式: '13800000003', 民族: ['汉族'], 人员类别: ['居民'] })
  await press(page, '确定')
  // Tapping the card opens the same person again, and the number ending in 3 gives way to the one
  // ending in 2.
  await cards(page).filter({ hasText: '林晓雯' }).tap()
  await fill(page, { 联系方式: '13800000002' })
  await press(page, '确定')
  await expect(cards(page).filter({ hasText: '林晓雯' })).toContainText('13800000002')
  await add(page).last().tap()
  // Digits and brackets don't pass as a person's name. Once the category is 单位 the complaint has
  // to go, without the name being typed again.
  await fill(page, { 姓名: '好邻居超市（2店）' })
  await leaveAndStay(page)
  await fill(page, { 人员类别: ['单位'] })
  await expect(page.getByText('姓名不符合规范')).toBeHidden()
  await press(page, '确定')
  // The question comes for the form as a whole too, not just for a party that is half entered.
  await leaveAndStay(page)
  await press(page, '下一步')

  // Of two organisations the one of the kind that shows gets the application.
  const organization = page.getByLabel('调解组织').filter({ visible: true })
  await organization.tap()
  await cards(page).filter({ hasText: '杨柳社区' }).tap()
  // Each kind keeps its own choice: 杨柳社区 belongs to the other kind, so submitting now finds
  // nothing chosen.
  await page.getByRole('radio', { name: '专业调解组织' }).tap()
  await press(page, '提交')
  await expect(told(page)).toHaveText('请选择调解单位')
  await organization.tap()
  await cards(page).filter({ hasText: '物业纠纷' }).tap()
  // Switching back brings up the first choice again, and that is the one to be submitted.
  await page.getByRole('radio', { name: '乡镇街道' }).tap()
  await expect(organization).toContainText('杨柳社区')
  await pressTwice(page, /legalservicedisputemediation\?/, () => press(page, '提交'))
  await expect(page.getByText('百姓说事点')).toBeVisible()

  await signInAs('official')
  await open(`${folder}/work/appointment/zhipaiyuyue`)
  // The official's list stays empty, while the director's below holds the application.
  await expect(page.getByText('列表为空')).toBeVisible()
  await signInAs('director')
  await open(`${folder}/work/appointment/zhipaiyuyue`)
  // More than one application may have this description, so the first is enough.
  await expect(cards(page).filter({ hasText: '夜间装修噪音' }).first()).toContainText('预约中')
})

test('a dispute registered on site gets its outcome at once', async ({ page, open, signInAs }) => {
  await signInAs('worker')
  await open(`${folder}/work/index`)
  await page.getByText('现场调解').tap()
  await describe(page, '晾衣绳占道')
  await press(page, '下一步')
  // The first and the third button get a party each; the second section may stay empty.
  for (const place of [0, 2]) {
    await add(page).nth(place).tap()
    await fill(page, party)
    await press(page, '确定')
  }
  await press(page, '下一步')
  // The worker has not chosen an organisation: it is filled in beforehand.
  await expect(page.getByLabel('调解组织').filter({ visible: true })).toContainText('杨柳社区')
  await press(page, '提交')
  await press(page, '确认')
  await fill(page, { 化解方式: ['口头协议'] })
  await press(page, '提交')
  await expect(page.getByText('现场调解')).toBeVisible()
  await page.getByText('调解记录').tap()
  await expect(cards(page).filter({ hasText: '晾衣绳占道' })).toContainText('调解成功')
})

test('one without an outcome gets it later', async ({ page, open, signInAs, address }) => {
  // The time in milliseconds makes the text unique, so that mine matches a single card even after
  // repeated runs.
  const disputeDescribe = `占道经营${Date.now()}`
  const mine = cards(page).filter({ hasText: disputeDescribe })
  const dispute = { isOnline: 0, disputeDescribe, mediationOrganizationId: 1 }
  // Created past the form and without an outcome, which the form on site would ask for at once.
  await callAs(page, address, 'worker', 'POST', 'cityservice/legalservicedisputemediation', dispute)
  await signInAs('worker')
  await open(`${folder}/work/appointment/yuyuelist?type=1`)
  await mine.tap()
  await press(page, '处理')
  await fill(page, { 化解方式: ['口头协议'] })
  await press(page, '提交')
  await expect(mine).toContainText('调解成功')
})
