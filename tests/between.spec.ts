/*
 * Each test plays one story across several phones, one per role, and checks that what one person
 * does reaches the others as a message that opens the right page. Control passes from phone to
 * phone in a fixed order, since each step needs the record or the message left by the step before.
 * Along the way the tests leave forms half filled, reload and submit incomplete data, to check
 * that drafts last and that the missing fields are named. The phones stay open throughout, so some
 * checks concern a page that was already on screen when another person changed the data.
 */
import type { Page } from '@playwright/test'
import { attach, cards, fill, follow, go, nextMonth, picture, press, pressTwice, reopen } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

/** Later that day, the newest message of a channel, and what it opens. */
async function hear(page: Page, news: string | RegExp) {
  await reopen(page)
  await follow(page, news)
}

const sheet = (page: Page) => page.locator('.next-dialog:visible')
const send = (page: Page) => page.locator('.next-dialog-send').tap()
/**
 * Only visible errors count, which keeps out those of pages that are still in the document but
 * hidden.
 */
const lacking = (page: Page) => page.locator('.form-item-error').filter({ visible: true })
const field = (page: Page, name: RegExp) => page.getByRole('button', { name }).filter({ visible: true })

// In 荷塘社区, next to where the resident lives.
test.use({ geolocation: { longitude: 120.976, latitude: 43.0215 }, permissions: ['geolocation'] })

test(
  'a lamp in another district finds those who mend it, who need more time; its reporter hears of it and rates',
  { tag: '@loose' },
  async ({ phoneOf }) => {
    test.slow()
    const resident = await phoneOf('resident')
    await go(resident, '事件上报')
    await resident.getByRole('button', { name: '民生事项' }).tap()
    // The region starts as 杨柳社区 although the position set above lies in 荷塘社区, so a region taken
    // from the position would fail here.
    await expect(field(resident, /^区域/)).toHaveText(/杨柳社区/)
    await press(resident, '提交')
    // A list demands exactly these four errors in this order, so a further or missing one fails as
    // well.
    await expect(lacking(resident)).toHaveText(['请选择事件类型', '请输入发现地点', '请选择地图坐标', '请输入事件描述'])
    await field(resident, /^事件类别/).tap()
    await resident.getByText('市政设施').tap()
    await field(resident, /^地址/).tap()
    const map = resident.frameLocator('iframe:visible')
    await expect(map.locator('.address dd')).toHaveText(/体育路/)
    await map.getByPlaceholder('请输入搜索地址').fill('梅岭')
    await map.getByRole('button', { name: '搜索' }).tap()
    await expect(map.getByText('请在地图上点击准确位置')).toBeVisible()
    // The search only moves the map. The address changes from 体育路 to 梅岭街道 once a point is tapped.
    await map.locator('.leaflet-container').tap()
    await expect(map.locator('.address dd')).toHaveText(/梅岭街道/)
    await resident.locator('.point-picker').getByRole('button').tap()
    await expect(resident.getByLabel('发现地点')).toHaveValue(/梅岭街道/)
    // The region follows the chosen point into 东岭区, which decides who receives the report, and the
    // errors vanish without another submit.
    await expect(field(resident, /^区域/)).toHaveText(/东岭区/)
    await expect(lacking(resident)).toHaveCount(0)
    await attach(resident)
    await press(resident, '提交')
    await expect(told(resident)).toContainText('提交成功')

    const lamp = /迎宾路.* 市政设施/
    const grid = await phoneOf('staff33')
    await follow(grid, lamp)
    await expect(grid.getByText('林晓雯', { exact: true })).toBeVisible()
    await press(grid, '受理')
    await sheet(grid)
      .getByRole('radio', { name: /杨立新.*市政设施科/ })
      .tap()
    await send(grid)

    const lamps = await phoneOf('staff39')
    await follow(lamps, lamp)
    await press(lamps, '更多')
    await press(lamps, '延时')
    await lamps.getByLabel('延时原因').fill('灯头要从外地调货')
    await press(lamps, '保存')
    await expect(lamps.getByText('延时申请待审核中')).toBeVisible()
    const due = lamps.getByText(/^到期时间/)
    // The old due date is read before the approval, because the later check only asks that the
    // text has changed.
    const former = await due.innerText()
    const leader = await phoneOf('admin')
    await follow(leader, /延时申请：.*市政设施/)
    await press(leader, '审批')
    await send(leader)
    await expect(leader.locator('.workflow-progress')).toContainText('【同意】')
    // This page is not reloaded: the event stands for coming back to the app, and the new due date
    // has to appear on the open page.
    await lamps.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await expect(due).not.toHaveText(former)
    await hear(resident, /市政设施，办理时限延长至/)

    await hear(lamps, /延时1天的申请已办结：【同意】/)
    const settle = async () => {
      await press(lamps, '办结')
      await expect(lamps.getByPlaceholder('签批意见')).toBeVisible()
    }
    // The first attempt is sent without an opinion and must be refused. The opinion is then typed
    // and the sheet cancelled, which leaves a draft for the loop below.
    await settle()
    await send(lamps)
    await expect(told(lamps)).toContainText('请您填写签批意见信息')
    await lamps.getByPlaceholder('签批意见').fill('路灯已经修好')
    await press(lamps, '取消')
    // The sheet opens once the form is saved, which leaves what is said of it to be sent.
    for (let times = 0; times < 2; times++) {
      // The first round reloads after a cancel, the second while the sheet is still open, so the
      // draft has to last through both ways of leaving.
      await lamps.reload()
      await settle()
      await expect(lamps.getByPlaceholder('签批意见')).toHaveValue('路灯已经修好')
    }
    await send(lamps)
    await expect(lamps.getByText('完结评价')).toBeVisible()
    // The one who settled the case sees the rating section but cannot submit one; that is left to
    // the reporter.
    await expect(lamps.getByRole('button', { name: '提交' })).toHaveCount(0)

    await hear(resident, /市政设施，已办结：路灯已经修好/)
    // The test does not scroll, so the outcome must be on the screen as soon as the message opens
    // the page.
    await expect(resident.getByText('已办结：路灯已经修好', { exact: true }).filter({ visible: true })).toBeInViewport()
    await reopen(resident)
    await go(resident, '我的', '我的上报')
    await resident.getByRole('tab', { name: '待评价' }).tap()
    const card = resident.locator('.event-card:visible', { hasText: '路灯、井盖' })
    await card.tap()
    // The reporter sees exactly three steps; the extension that was asked for and approved in
    // between is not among them.
    await expect(resident.locator('.workflow-progress h3')).toHaveText(['上报', '网格员审核', '最后处理结果'])
    await expect(resident.locator('.workflow-progress')).toContainText('路灯已经修好')
    await expect(resident.getByText('现场照片')).toBeVisible()
    await resident.getByLabel('评价说明').fill('很快')
    await resident.goBack()
    // Going back with an unsent remark asks first, and 取消 stays on the page with the remark kept.
    await resident.getByRole('dialog').filter({ hasText: '内容还没有提交' }).getByRole('button', { name: '取消' }).tap()
    await press(resident, '提交')
    // Without stars the remark is saved but the rating is not complete, so the card remains to be
    // rated until the second submit.
    await expect(told(resident)).toContainText('说明已保存，请再选择星级')
    await resident.getByRole('radio').nth(2).tap()
    await pressTwice(resident, /eventinfo\?/, () => press(resident, '提交'))
    await expect(told(resident)).toContainText('评价成功')
    await expect(resident.getByRole('button', { name: '提交' })).toHaveCount(0)
    await resident.goBack()
    // `card` is looked up anew here, and a rated event must have left the 待评价 list.
    await expect(card).toHaveCount(0)
  },
)

test(
  'a tenant asks a lawyer, sends the contract, books her, and gets legal aid after adding a paper',
  { tag: '@loose' },
  async ({ phoneOf }) => {
    test.slow()
    const [tenant, lawyer] = [await phoneOf('resident'), await phoneOf('lawyer')]
    await go(tenant, '法律服务', '我要咨询')
    await tenant.getByLabel('咨询类别').tap()
    await press(tenant, '房屋租赁')
    await fill(tenant, { 简要案情: '房子没有到期，房东要求我一周内搬走，还不退押金，怎么办？' })
    await press(tenant, '提交')
    await expect(told(tenant)).toHaveText('添加成功')

    await follow(lawyer, '林晓雯咨询：房子没有到期')
    await lawyer.getByPlaceholder('请输入回复').fill('请把租赁合同发给我')
    await press(lawyer, '回复')
    await expect(told(lawyer)).toHaveText('回复发送成功')

    await hear(tenant, '何静：请把租赁合同发给我')
    await press(tenant, '查看回复(1)')
    // The chooser is awaited before the press that opens it, otherwise the event could be missed.
    const choosing = tenant.waitForEvent('filechooser')
    await press(tenant, '插入文件')
    await (await choosing).setFiles({ ...picture, name: '租赁合同.png' })
    // A file counts as a reply of its own, so the number goes from 1 to 2.
    await expect(tenant.getByText('收起回复(2)')).toBeVisible()
    await hear(lawyer, '林晓雯：[文件]')
    await expect(lawyer.getByText('租赁合同.png')).toBeVisible()

    await tenant.getByText('何静', { exact: true }).filter({ visible: true }).first().tap()
    await press(tenant, '我要预约')
    await nextMonth(tenant, '期待办理时间')
    await fill(tenant, { 简要案情: '房东提前收回房屋，想当面商量怎么退租、要多少赔偿。' })
    await press(tenant, '提交')
    await press(tenant, '确认')
    await expect(tenant.getByRole('button', { name: '我要预约' })).toBeVisible()
    await hear(lawyer, /林晓雯希望在.*14:30与您见面.*退租/)
    await fill(lawyer, { 预约办理地点: '法律援助中心205室' })
    await press(lawyer, '提交')
    await hear(tenant, /何静律师已接受您的预约.*205室/)
    await expect(tenant.getByText('预约成功')).toBeVisible()

    // Every step has a button of the same name, so the next press must wait for the new step's
    // heading or it could hit the old step again. Where a step is expected to refuse, plain
    // `press` is used instead, as no new heading will come.
    const goOn = async (button: string, title: string) => {
      await press(tenant, button)
      await tenant.getByRole('heading', { name: title, exact: true }).filter({ visible: true }).waitFor()
    }
    await reopen(tenant)
    await go(tenant, '法律援助')
    await press(tenant, '确定')
    await tenant.getByText('申请法律援助预约', { exact: true }).tap()
    await press(tenant, '确定')
    await press(tenant, '下一步')
    await expect(lacking(tenant).first()).toHaveText('请选择补助类别')
    await fill(tenant, { 补助类别: ['彩票公益金补助项目'] })
    await goOn('下一步', '特定人员类别选择')
    await tenant.getByRole('radio', { name: '家庭暴力受害人' }).tap()
    await expect(tenant.getByRole('dialog')).toContainText('治安处罚决定书')
    await press(tenant, '确定')
    await goOn('下一步', '上传资料')
    await press(tenant, '下一步')
    await expect(lacking(tenant).first()).toHaveText('请上传资料')
    await attach(tenant)
    // What was entered outlasts a reload and the way back.
    await tenant.reload()
    // The reload happens on the third step. Going back twice and forward again passes each step's
    // check only if the category, the kind of person and the uploaded file are all still there;
    // the file is finally listed as 1.现场.png.
    await goOn('返回', '特定人员类别选择')
    await goOn('返回', '申请法律援助预约')
    await goOn('下一步', '特定人员类别选择')
    await expect(tenant.getByRole('radio', { name: '家庭暴力受害人' })).toBeChecked()
    await goOn('下一步', '上传资料')
    await goOn('下一步', '法律援助资料确认')
    await expect(tenant.getByText('1.现场.png')).toBeVisible()
    await press(tenant, '提交')
    await expect(tenant.getByText('已提交，请等侯审核！')).toBeVisible()
    // One step back from the finished application has to reach a page with the tab bar, not the
    // steps of the form.
    await tenant.goBack()
    await expect(tenant.locator('.tab-bar')).toBeVisible()

    await hear(lawyer, '林晓雯申请法律援助，请审核')
    // Without a reason the lawyer is warned that the applicant will see none. She cancels and
    // writes one, and the tenant's message below has to carry it.
    await press(lawyer, '退回补充')
    await expect(lawyer.getByRole('dialog')).toContainText('申请人看不到原因')
    await press(lawyer, '取消')
    await fill(lawyer, { 审核内容: '请补充户口本' })
    await press(lawyer, '退回补充')
    await hear(tenant, '您的法律援助申请需要补充材料：请补充户口本')
    await attach(tenant)
    await press(tenant, '提交')

    await hear(lawyer, '林晓雯补充了法律援助材料，请审核')
    await press(lawyer, '审核通过')
    // An approval needs a place to go to, while a return for more papers did not. The place and
    // the date filled in next both appear in the tenant's message.
    await expect(lacking(lawyer).first()).toHaveText('请选择法律援助点')
    await fill(lawyer, { 审核内容: '材料齐全', 单位名称: ['澜川市法律援助中心'] })
    await nextMonth(lawyer, '预约日期')
    await press(lawyer, '审核通过')
    await hear(tenant, /您的法律援助申请已审核通过，请于.*到澜川市法律援助中心（人民路12号）办理/)
    await expect(tenant.getByText('审核通过', { exact: true })).toBeVisible()
  },
)

test(
  'two neighbours quarrel: registered at the counter, assigned, mediated, and both say how it went',
  { tag: '@loose' },
  async ({ phoneOf }) => {
    test.slow()
    const quarrel = '楼道里堆满杂物'
    const counter = await phoneOf('worker')
    await go(counter, '更多应用', '调解登记', '现场调解')
    await fill(counter, { 纠纷类型: ['邻里纠纷'], 纠纷描述: `${quarrel}，孩子绊倒了`, 证据名称: '照片' })
    await attach(counter)
    await press(counter, '下一步')
    // What both parties have in common; only name and phone number differ between them.
    const party = { 性别: ['女'], 民族: ['汉族'], 人员类别: ['居民'], 证件类型: ['护照'], 证件号码: 'E12345678' }
    const add = counter.getByRole('button', { name: '添加' }).filter({ visible: true })
    // The first value is the position among the visible 添加 buttons, counted anew at each tap, so
    // the second one is counted after the first party was added. `as const` keeps each entry a
    // tuple, so `place` is a number and the others are strings.
    for (const [place, 姓名, 联系方式] of [
      [0, '林晓雯', '13800000002'],
      [2, '孙玉珍', '13800000004'],
    ] as const) {
      await add.nth(place).tap()
      await fill(counter, { 姓名, 联系方式, ...party })
      await press(counter, '确定')
    }
    await press(counter, '下一步')
    await expect(counter.getByLabel('调解组织').filter({ visible: true })).toContainText('杨柳社区')
    await press(counter, '提交')
    await press(counter, '取消')

    const manager = await phoneOf('director')
    await follow(manager, `新的调解申请：${quarrel}`)
    await nextMonth(manager, '办理时间')
    await fill(manager, { 办理地址: '社区调解室' })
    // Leaving warns about unsent input. After 取消 the time and the address must still be there, as
    // they are submitted below without being typed again.
    await manager.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
    await expect(manager.getByText('还没有提交')).toBeVisible()
    await press(manager, '取消')
    await manager.getByLabel('调解员').filter({ visible: true }).tap()
    await cards(manager).filter({ hasText: '吴国栋' }).tap()
    await press(manager, '提交')
    await press(manager, '确认')

    const [lin, sun, mediator] = [await phoneOf('resident'), await phoneOf('neighbour'), await phoneOf('mediator')]
    for (const one of [lin, sun]) {
      await follow(one, new RegExp(`${quarrel}，调解时间：.*，地点：社区调解室`))
      // Besides checking the name, this waits until the page has loaded. The absence of the phone
      // number below would otherwise pass on an empty page.
      await expect(one.getByText('孙玉珍', { exact: true })).toBeVisible()
    }
    // Each party sees the other's name, but 林晓雯 must not see the number of 孙玉珍.
    await expect(lin.getByText('13800000004')).toHaveCount(0)

    await follow(mediator, quarrel)
    await press(mediator, '处理')
    await fill(mediator, { 化解方式: ['口头协议'] })
    await press(mediator, '提交')

    await hear(lin, `调解成功，请双方反馈：${quarrel}`)
    await press(lin, '反馈')
    await lin.getByRole('radio', { name: '调解不成功' }).tap()
    // The reason 其他 says nothing by itself, so it needs a description; without one the form is
    // refused.
    await fill(lin, { 不成功原因: ['其他'] })
    await press(lin, '放弃调解')
    await expect(told(lin)).toHaveText('请填写未成功原因')
    await fill(lin, { 原因描述: '杂物又堆上了' })
    await press(lin, '放弃调解')
    await hear(mediator, `林晓雯反馈调解不成功：${quarrel}`)
    await expect(mediator.getByText('林晓雯：调解不成功（杂物又堆上了）')).toBeVisible()

    // Once they are gone, both agree.
    for (const one of [sun, lin]) {
      // 林晓雯 answers last, so hers is the newest message to the mediator. Her agreement also
      // replaces the refusal she gave before, as the final line with both answers shows.
      await hear(one, quarrel)
      await press(one, '反馈')
      await press(one, '提交反馈')
      await expect(told(one)).toHaveText('修改成功')
    }
    await hear(mediator, `林晓雯反馈调解成功：${quarrel}`)
    await expect(mediator.getByText('林晓雯：调解成功，孙玉珍：调解成功')).toBeVisible()
  },
)

test(
  'an official tells a whole district, sees who has not read it, and reminds them',
  { tag: '@loose' },
  async ({ phoneOf }) => {
    const title = '明晚消防演练'
    const official = await phoneOf('official')
    // A locator is looked up at each use, so this finds the card on whichever phone and list is
    // passed in.
    const notice = (page: Page) => cards(page).filter({ hasText: title })
    await go(official, '更多应用', '发布通知')
    await press(official, '发布')
    // The content is typed text with a tag and a line break in it. Were the tag rendered as
    // markup, its failing image would set the page title to 1, which the resident's phone checks
    // for.
    const content = '19:30 在广场集合。<img src=x onerror="document.title=1">\n请穿平底鞋。'
    await fill(official, { 公告标题: title, 公告类别: ['防灾预警'], 公告内容: content })
    await official.getByRole('switch', { name: '是否回执' }).tap()

    // Refused, it stays as it was typed.
    await official.route('**/core/tzglnotice?*', (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } }))
    await press(official, '发布')
    await expect(told(official)).toHaveText('系统繁忙')
    await expect(official.getByLabel('公告标题')).toHaveValue(title)
    // The pattern must equal the one given to `route`, otherwise the made-up refusal would stay in
    // force.
    await official.unroute('**/core/tzglnotice?*')
    await pressTwice(official, /tzglnotice\?/, () => press(official, '发布'))
    // Two presses in a row must still publish a single notice.
    await expect(notice(official)).toHaveCount(1)

    const resident = await phoneOf('resident')
    await go(resident, '我的', '通知公告')
    const tab = resident.getByRole('tab', { name: '防灾预警' })
    await expect(tab.locator('.van-badge--dot')).toBeVisible()
    await tab.tap()
    await expect(notice(resident).getByRole('img', { name: '未读' })).toBeVisible()
    await notice(resident).tap()
    await expect(resident.getByText('请点击确定来完成通知的接收')).toBeVisible()
    // The first receipt is lost on its way, so the notice must still offer 确认收到通知, and the second
    // attempt goes through.
    await resident.route('**/updateIsRead/**', (route) => route.abort(), { times: 1 })
    await resident.getByRole('button', { name: '确定' }).tap()
    await press(resident, '确认收到通知')
    await expect(resident.getByText('请穿平底鞋。')).toBeVisible()
    // This check passes at once on a page that has shown nothing yet, so it comes after the
    // content is visible.
    await expect(resident).not.toHaveTitle('1')
    await resident.goBack()
    await expect(notice(resident).getByRole('img', { name: '未读' })).toHaveCount(0)

    await notice(official).tap()
    await official.getByText(/本部门（\d+人未读）/).tap()
    // A list with one pattern demands exactly one card: so far only 林晓雯 has read the notice, and
    // the card shows when.
    await expect(cards(official)).toHaveText([/林晓雯.*\d{4}-\d\d-\d\d/])
    await official.getByRole('tab', { name: '未读' }).tap()
    await expect(cards(official).filter({ hasText: '陈建国' })).toBeVisible()
    await official.goBack()
    await press(official, '提醒未读人员')
    await press(official, '确认')
    await expect(told(official)).toHaveText('已提醒')

    const worker = await phoneOf('worker')
    // The reminder opens the notice itself, so the worker needs no detour through the list.
    await follow(worker, `请尽快阅读：${title}`)
    await expect(worker.getByText('请穿平底鞋。')).toBeVisible()
    await press(worker, '确认收到通知')
    await press(worker, '确定')
    await official.getByText(/本部门（\d+人未读）/).tap()
    await expect(official.getByRole('tab', { name: '已读 2' })).toBeVisible()
    // Both have now read it; either may come first, so each pattern accepts both names.
    await expect(cards(official)).toHaveText([/陈建国|林晓雯/, /陈建国|林晓雯/])
  },
)
