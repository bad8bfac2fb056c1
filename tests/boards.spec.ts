/*
 * These tests open dashboards for officials and compare the numbers shown with the lists behind
 * them, after refreshes, lost answers and changes made by someone else. Most go from a count to
 * its records and back, so the board has to keep or reset its state as each case requires. Helpers
 * look only at visible elements, because earlier pages may still be in the document. Where a check
 * needs a certain order or failure of answers, requests are held, reversed or refused before the
 * tap that sends them.
 */
import type { Page, Route } from '@playwright/test'
import { deptOf } from '../server/city/departments.ts'
import { cards, fill, press, search } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const seen = (page: Page, text: string | RegExp) => page.getByText(text).filter({ visible: true })
const goBack = (page: Page) => page.getByRole('button', { name: '返回', exact: true }).filter({ visible: true }).tap()
/** Rows and groups have an arrow behind their name. The first row opens by itself, and others may arrive above it. */
async function unfold(page: Page, name: string) {
  const buttons = page.getByRole('button', { name: new RegExp(`^${name}`) })
  const button = buttons.filter({ visible: true }).first()
  // A tap on an open row would close it, so this may be called for a row that is open already. A
  // button without the attribute gives null and is tapped, which lets the same helper press plain
  // choices.
  if ((await button.getAttribute('aria-expanded')) !== 'true') await button.tap()
}
const refresh = (page: Page) => page.getByRole('button', { name: /刷新数据/ }).tap()

/** Answers the calls to a path by this many at a time, the last one first. */
async function reverse(page: Page, path: string, count: number) {
  const held: Route[] = []
  await page.route(`**/${path}*`, async (route) => {
    // `push` returns the new length. With a count of 8 the first seven calls wait, and the eighth
    // empties the list and is itself answered first, the first call last. Fewer calls than the
    // count would wait without end.
    if (held.push(route) < count) return
    for (const one of held.splice(0).reverse()) await one.fulfill({ response: await one.fetch() })
  })
}

test(
  'a count of the cockpit opens what it counts, and a refresh begins anew',
  { tag: '@loose' },
  async ({ page, open, signInAs, address }) => {
    await signInAs('official')
    await open('views/cityservice/livelihood/cockpit/index')
    await unfold(page, '全市民生问题受理办理情况')
    await unfold(page, '湖滨区')
    const running = page.locator('.board-row:visible', { hasText: '湖滨区' }).getByRole('button').nth(1)
    const count = Number(await running.innerText())
    await running.tap()
    await expect(cards(page)).toHaveCount(count)
    // The same number twice: the list is as long as the count says, and every card in it is in the
    // state that was counted.
    await expect(cards(page).filter({ hasText: '办理中' })).toHaveCount(count)
    await cards(page).first().tap()
    await press(page, '查看流程')
    await expect(seen(page, '处理进度')).toBeVisible()
    // List, problem and its flow were opened one after the other, so three steps lead back to the
    // board.
    for (let pages = 3; pages; pages--) await goBack(page)

    await press(page, '逾期')
    await expect(page.getByRole('img', { name: /^各地区办理逾期情况统计：.*湖滨区 \d/ })).toBeVisible()
    await page.getByRole('button', { name: /^市政设施/ }).tap()
    await page.getByRole('button', { name: /^道路管网/ }).tap()
    await page.getByRole('button', { name: /^排水堵塞/ }).tap()
    // The third level has nothing below it, so the tap on 排水堵塞 leaves the heading at 道路管网.
    await expect(page.getByRole('heading', { name: '道路管网' })).toBeVisible()
    await press(page, '返回主类')
    await page.getByRole('button', { name: /^市政设施/ }).tap()
    await expect(page.getByRole('heading', { name: '市政设施' })).toBeVisible()

    const districts = page.locator('.van-collapse-item', { hasText: '全市民生问题受理办理情况' })
    const before = await districts.innerText()
    // Makes sure that the text to compare holds the unfolded districts; `[^]*` also matches line
    // breaks.
    expect(before).toMatch(/市本级[^]*湖滨区/)
    await reverse(page, 'core/datastgatherconf/data', 8)
    await refresh(page)
    await expect(page.getByRole('button', { name: /^市政设施/ })).toBeVisible()
    // A refresh begins anew: the main categories are back, the filter is 未办结 again and the rows
    // are folded.
    await expect(page.getByRole('button', { name: '未办结' })).toHaveAttribute('aria-pressed', 'true')
    await expect(running).toBeHidden()
    await unfold(page, '全市民生问题受理办理情况')
    await unfold(page, '湖滨区')
    // `before` came from `innerText`, so the comparison must read the same way. Although the
    // answers came in reverse, the rows must stand in their old order.
    await expect(districts).toHaveText(before, { useInnerText: true })

    const refusal = { path: 'cityservice/livelihoodprobleminfo/getLivelNum', method: 'GET', msg: '系统繁忙' }
    await page.request.post(`${address}/api/test/disturb`, { data: refusal })
    await refresh(page)
    await expect(seen(page, '部分数据加载失败')).toBeVisible()
    await expect(seen(page, '上报总数')).toBeHidden()
    // The refusal was used up by the refresh, so loading again succeeds and brings the hidden
    // total back.
    await press(page, '重新加载')
    await expect(seen(page, '上报总数')).toBeVisible()
    await expect(seen(page, '部分数据加载失败')).toBeHidden()
  },
)

test('a problem that was settled says so at once, by whom and how', async ({ page, open, signInAs }) => {
  await signInAs('official')
  await open('views/cityservice/livelihood/cockpit/dataPage')
  const problem = cards(page).filter({ hasText: '电梯年检过期' })
  await expect(problem).toContainText('待解决')
  await problem.tap()
  await press(page, '查看流程')
  await press(page, '办结')
  const sheet = page.locator('.next-dialog:visible')
  await sheet.getByPlaceholder('签批意见').fill('电梯已检验合格')
  await sheet.locator('.next-dialog-send').tap()
  await expect(sheet).toHaveCount(0)
  await goBack(page)
  await expect(seen(page, '电梯已检验合格')).toBeVisible()
  await expect(seen(page, /^王立群$/)).toBeVisible()
  await goBack(page)
  // The `s` flag lets the pattern run across line breaks between the two words. The list is not
  // reloaded by the test, so the card must have changed by itself.
  await expect(problem).toContainText(/已解决.*已办结/s)
})

test('the hotline shows each official the rankings that are theirs', async ({ page, open, signInAs }) => {
  const groups = page.locator('.van-collapse-item')
  for (const [name, count] of Object.entries({ official: 10, director: 4, worker: 0 })) {
    await signInAs(name)
    await open('views/cityservice/livelihood/hotline/index')
    // Waits for the page to be there, as the worker's count of 0 would otherwise pass before
    // anything is shown.
    await expect(page.getByRole('button', { name: /刷新数据/ })).toBeVisible()
    await expect(groups).toHaveCount(count)
  }
})

test('a count of road problems opens them, and 0 opens nothing', async ({ page, open, signInAs }) => {
  await signInAs('official')
  await open('views/cityservice/cityproblem/index')
  await unfold(page, '道路设施')
  const county = page.locator('.board-row:visible', { hasText: '青禾县' }).locator('dd')
  await expect(county).toHaveText(['0', '1', '100%'])
  // Of the three values only the 1 is a button; 0 and the percentage cannot be tapped.
  await expect(county.getByRole('button')).toHaveText(['1'])
  await county.getByRole('button').tap()
  await expect(cards(page)).toHaveCount(1)
  await expect(cards(page)).toContainText('青禾镇主街路面')
})

test('a cold home counts at once, and is found behind its number', async ({
  page,
  open,
  signInAs,
  phoneOf,
  address,
}) => {
  const official = await phoneOf('official')
  // A `goto` that changes only the part after # does not load the page again, so a blank page
  // comes first.
  await official.goto('about:blank')
  await official.goto(`${address}/#/views/cityservice/heating/cockpit/index`)
  for (const name of ['湖滨区', '柳荫街道']) await unfold(official, name)
  const homes = official.getByRole('row', { name: /^杨柳社区/ }).getByRole('cell')
  const before = Number(await homes.nth(2).innerText())
  const rate = async () => parseFloat(await official.locator('.arprogress b').innerText())
  const rateBefore = await rate()
  // Opening the list leaves the board behind it, so the new count must show on the way back
  // without a reload. With a count of 0 the tap is left out.
  if (before) await homes.nth(2).getByRole('button').tap()

  await signInAs('worker')
  await open('views/cityservice/heating/questionnaires/index')
  await page.getByRole('button', { name: '新增' }).filter({ visible: true }).tap()
  await page.getByLabel('入户时间').tap()
  await press(page, '确定')
  await fill(page, { 小区名称: '柳荫小区', 供热公司: ['东岭热力有限公司'], 用户姓名: '江南', 联系电话: '19900000999' })
  await fill(page, { 家庭住址: '柳荫街道1号', 室内温度: '18', 房屋位置: ['边顶底'] })
  await press(page, '提交')
  await expect(told(page)).toHaveText('手机号码不符合规范')
  // Only the number is filled in again; the rest of the refused form has to be intact. A landline
  // with its area code is accepted.
  await fill(page, { 联系电话: '0475-8812345' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('添加成功')
  await search(page, '柳荫小区')
  await expect(cards(page)).toHaveCount(1)

  // The district is now the coldest and moves to the top, as unfolded as it was.
  await goBack(official)
  // The row is found by its name at each look, so it does not matter that its district has moved.
  // A count of 2 before must now read 3.
  await expect(homes.nth(2)).toHaveText(String(before + 1))
  await expect.poll(rate).toBeGreaterThan(rateBefore)
  await homes.nth(2).getByRole('button').tap()
  await expect(cards(official)).toHaveCount(before + 1)
  await expect(cards(official).filter({ hasText: '柳荫小区' })).toContainText('18℃')
  // Opened from the board, the list is for reading only.
  await expect(official.getByRole('button', { name: /^(修改|删除|新增)$/ }).filter({ visible: true })).toHaveCount(0)

  await open(`views/cityservice/heating/questionnaires/index?deptId=${deptOf('湖滨区')}&viewModel=true`)
  await expect(page.getByRole('button', { name: '湖滨区' })).toBeVisible()
})

test('the chosen charts stand on the board in their order, also after a restart', async ({ page, open, signInAs }) => {
  await signInAs('official')
  await open('views/common/fxjcReport/index')
  await press(page, '选择报表')
  // One name is chosen twice, yet two charts are expected below, so the repetition must not add a
  // third.
  for (const name of ['事件分类', '人口年龄', '人口年龄']) await unfold(page, name)
  await goBack(page)
  // Leaving with an unsaved choice asks first; 取消 stays on the page, so that it can be saved.
  await press(page, '取消')
  await press(page, '保存')
  await goBack(page)
  const charts = page.getByRole('img', { name: /统计：/ })
  await expect(charts).toHaveCount(2)
  await open('views/common/fxjcReport/index')
  await expect(charts).toHaveCount(2)
  await expect(charts.first()).toHaveAccessibleName(/^事件分类统计：/)
  await expect(charts.last()).toHaveAccessibleName(/^年龄统计：.*60岁以上 [1-9]/)
  let answer!: () => void
  const held = new Promise<void>((done) => (answer = done))
  // Holds the figures for the year until `answer()` is called. In the meantime the total must show
  // … and not the number of the day before the switch.
  await page.route(/timeType=year/, (route) => held.then(() => route.continue()))
  await unfold(page, '本日')
  await page.getByRole('option', { name: '本年' }).tap()
  await expect(page.locator('.event-types')).toContainText(/事件总数：\s*…/)
  answer()
  await expect(charts.first()).toHaveAccessibleName(/民生事项 [1-9]/)
})

test('somebody on duty is found and called', { tag: '@loose' }, async ({ page, open, signInAs }) => {
  await page.addInitScript(() => {
    window.velmoraPhone = {
      runtime: { system: 'Android' },
      // Stands in for the phone's dialler: a call writes the number into the page title, where the
      // test can see it.
      dial: (number: string) => (document.title = number),
    } as never
  })
  await signInAs('official')
  await open('views/cityservice/beonduty/index')
  // The first request for the departments is lost, so the page must offer 重新加载, and that attempt
  // reaches the server.
  await page.route(/holidayduty\/getdept/, (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: /^元旦值班/ }).tap()
  await press(page, '重新加载')
  for (const name of ['湖滨区', '柳荫街道', '杨柳社区']) await unfold(page, name)
  await expect(seen(page, '杨柳社区没有下级部门')).toBeVisible()
  await press(page, '澜川市')
  await expect(seen(page, '东岭区')).toBeVisible()
  await page.getByPlaceholder('输入搜索值班部门名称').fill('荷塘')
  await page.route(/dept\/getLikeName/, (route) => route.fulfill({ status: 500, json: {} }), { times: 1 })
  await press(page, '搜索')
  await expect(told(page)).toHaveText('服务器繁忙，请稍后再试')
  await press(page, '搜索')
  await expect(seen(page, '东岭区')).toBeHidden()
  await press(page, '查看值班')
  const { timezoneId } = test.info().project.use
  // The Swedish locale writes dates as year-month-day with leading zeros. The browser's time zone
  // is used because around midnight the machine running the test may have another date.
  const today = new Date().toLocaleDateString('sv', { timeZone: timezoneId })
  await expect(page.getByText('值班时间：').first()).toContainText(today)
  const number = page.getByRole('button', { name: /^上午值班电话/ }).first()
  const digits = await number.innerText()
  await number.tap()
  await page.getByText(digits, { exact: true }).last().tap()
  // Tapping the number in the opened choice must not dial; only 呼叫上午值班电话 does.
  await expect(page).not.toHaveTitle(digits)
  await number.tap()
  await page.getByText('呼叫上午值班电话').tap()
  await expect(page).toHaveTitle(digits)

  // Of six people one has no mobile.
  await open('views/cityservice/beonduty/index')
  await press(page, '突发事件值班')
  await page.getByRole('button', { name: '查看值班' }).first().tap()
  await expect(page.getByRole('row', { name: /无$/ })).toBeVisible()
  // Six people with an office phone and a mobile would give 12 buttons; one has no mobile, which
  // leaves 11.
  await expect(page.getByRole('button', { name: /^(办公电话|手机)/ })).toHaveCount(11)
})
