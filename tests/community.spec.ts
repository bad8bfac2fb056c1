/*
 * Follows residents and staff through community life: wishes and the points earned by them,
 * activities, the daily sign-in, family visits and a community's own page. Several tests put two
 * or three phones side by side, where one person's step changes what another finds; a phone is
 * reopened before it looks for the news. callAs takes the part of people whose screens don't
 * matter, or changes data behind an open page. Points, counts and states carry on from step to
 * step, so the order within a test is fixed.
 */
import type { Page, Route } from '@playwright/test'
import QRCode from 'qrcode'
import type { Activity } from '../src/api/civora/dxdoingstymain.ts'
import { positionOf } from '../server/city/plan.ts'
import { attach, cards, fill, follow, go, press, pressTwice, reopen, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

/**
 * Every phone here that asks the browser for its position stands in 杨柳社区, which the sign-in on the
 * spot relies on.
 */
const { lon: longitude, lat: latitude } = positionOf('杨柳社区')!
test.use({ geolocation: { longitude, latitude }, permissions: ['geolocation'] })

const tabs = (page: Page) => page.getByRole('tab').filter({ visible: true })
const card = (page: Page, text: string) => cards(page).filter({ hasText: text })
/**
 * A refusal by the server and not a lost connection: the reply arrives with status 200 and carries
 * the error in its code.
 */
const refuse = (route: Route) => route.fulfill({ json: { code: 1, msg: '系统繁忙' } })

test('a neighbour wishes for coal, a student carries it and spends the points at the desk', async ({
  phoneOf,
  address,
}) => {
  const title = '搬五袋煤上四楼'
  const pensioner = await phoneOf('neighbour')
  await go(pensioner, '微心愿')
  await press(pensioner, '我的心愿')
  await press(pensioner, '新增')
  await fill(pensioner, { 姓名: '孙玉珍', 性别: ['女'], 电话号码: '13800000004', 身份证号: '1530', 标题: title })
  await press(pensioner, '我要发布')
  await expect(told(pensioner)).toHaveText('请选择推送社区')
  // The picker accepts a path of three levels; only publishing insists on the last one. The next
  // call continues from there with the fourth level alone.
  await fill(pensioner, { 详情: '煤放在楼下，我搬不动。', 推送社区: ['澜川市', '湖滨区', '柳荫街道'] })
  await press(pensioner, '确认')
  await press(pensioner, '我要发布')
  await expect(told(pensioner)).toHaveText('推送社区请选择到最后一级')
  await fill(pensioner, { 推送社区: ['杨柳社区'] })
  await press(pensioner, '我要发布')
  await press(pensioner, '确认')
  await expect(told(pensioner)).toHaveText('发布成功')
  await expect(card(pensioner, title)).toContainText('待受理')
  await card(pensioner, title).tap()
  await press(pensioner, '删除')
  // The question whether to delete is still open on the phone. Meanwhile the wish is accepted on
  // the server, so the confirmation below comes too late and the wish must survive.
  const list = await callAs(pensioner, address, 'neighbour', 'GET', `civora/dxwishbusiness/page?title=${title}`)
  const [{ id }] = (list.data as { records: { id: number }[] }).records as [{ id: number }]
  // The 8 points set here are what the student earns in the end.
  const accepted = { id, step: 10, integralNum: 8 }
  expect((await callAs(pensioner, address, 'director', 'PUT', 'civora/dxwishbusiness', accepted)).code).toBe(0)
  await press(pensioner, '确认')
  await expect(pensioner.getByText('社区已受理').filter({ visible: true })).toBeVisible()
  await press(pensioner, '删除')
  await expect(told(pensioner)).toHaveText('受理心愿无法删除')

  const student = await phoneOf('newcomer')
  await go(student, '更多应用')
  await expect(student.getByText('心愿认领')).toBeVisible()
  await expect(student.getByText('志愿认领')).toHaveCount(0)
  await go(student, '心愿认领')
  await search(student, title)
  // The search for the title narrows the counts as well, so other wishes don't disturb them.
  await expect(tabs(student)).toHaveText(['未认领 1', '已认领 0', '已完成 0'])
  await card(student, title).tap()
  await press(student, '我要认领')
  await press(student, '确认')
  await expect(told(student)).toHaveText('认领成功!')
  // The claim moves the wish from the first count to the second.
  await expect(tabs(student)).toHaveText(['未认领 0', '已认领 1', '已完成 0'])
  await press(student, '我的办理')
  await card(student, title).tap()
  await press(student, '我要办理')
  // The explanation is asked for before the picture, so each refusal is met in turn.
  await expect(told(student)).toHaveText('请填写办理说明')
  await fill(student, { 办理说明: '五袋都搬上去了。' })
  await press(student, '我要办理')
  await expect(told(student)).toHaveText('请上传图片')
  await attach(student, true, '相册')
  await press(student, '我要办理')
  await press(student, '确认')
  await expect(told(student)).toHaveText('办理成功!')

  await reopen(pensioner)
  await follow(pensioner, `“${title}”已办理，请您评价`)
  await expect(pensioner.getByText('五袋都搬上去了。').filter({ visible: true })).toBeVisible()
  await press(pensioner, '评价')
  await fill(pensioner, { 评价内容: '谢谢小伙子' })
  await press(pensioner, '提交')
  await press(pensioner, '确认')
  await expect(told(pensioner)).toHaveText('评价成功')
  await expect(pensioner.getByRole('button', { name: '评价', exact: true }).filter({ visible: true })).toHaveCount(0)

  await reopen(student)
  await follow(student, `“${title}”已评价，您获得8积分`)
  await expect(student.getByText('谢谢小伙子').filter({ visible: true })).toBeVisible()
  await reopen(student)
  await go(student, '我的')
  await press(student, '二维码名片')
  // The picture of the code serves below as the photo that the desk reads from its album.
  const code = await student.getByAltText('二维码名片').screenshot()

  const desk = await phoneOf('director')
  await go(desk, '积分兑换')
  // Fills in an exchange of 5 points and finds the person, but leaves the final confirmation to
  // the caller, as each case ends differently.
  const offer = async (prize: string) => {
    await press(desk, '兑换')
    await fill(desk, { 兑换奖品说明: prize, 消耗积分: '5' })
    await press(desk, '确定')
    // Nobody is chosen yet, so confirming must only remind the desk to look the person up.
    await expect(told(desk)).toHaveText('请先查询后再进行积分兑换!')
    // The first code reads null, which is valid JSON but no person. The scanner must close on it
    // as usual and then take the real card.
    for (const buffer of [await QRCode.toBuffer('null'), code]) {
      await go(desk, '扫描二维码')
      const album = desk.waitForEvent('filechooser')
      await go(desk, '相册')
      await (await album).setFiles({ name: '名片.png', mimeType: 'image/png', buffer })
      await expect(desk.getByRole('dialog', { name: '扫一扫' })).toHaveCount(0)
    }
    await expect(desk.getByText('赵明远').filter({ visible: true })).toBeVisible()
  }
  // Points that the server doesn't tell are no 0.
  await desk.route(/getByUserList/, refuse, { times: 1 })
  await offer('手套一双')
  // Two taps must book one exchange: 8 points less 5 leave the 3 that are expected further down,
  // whereas a second booking would not fit.
  await pressTwice(desk, /exchange\?/, () => press(desk, '确定'))
  await expect(told(desk)).toHaveText('兑换成功!')
  // The desk's list shows the spent points as +5, the student's own list shows the same exchange
  // as -5.
  await expect(card(desk, '赵明远')).toContainText('+5')
  await offer('雨伞一把')
  await expect(desk.getByText('剩余积分').locator('..')).toContainText('3')
  await press(desk, '确定')
  // 5 asked, 3 left: refused.
  await expect(told(desk)).toHaveText('积分不足,不能兑换!')
  // Another desk is quicker: this one learns what is left.
  await fill(desk, { 消耗积分: '3' })
  // Takes 2 of the 3 points while this desk still shows 3. Its own request for 3 then fails, and
  // the figure has to change to 1.
  const other = { ascriptionUserId: 3, integralNum: -2, integralExplain: '口罩' }
  await callAs(desk, address, 'worker', 'POST', 'civora/dxbaseintegraldetailed/exchange', other)
  await press(desk, '确定')
  await expect(desk.getByText('剩余积分').locator('..')).toContainText('1')

  await reopen(student)
  await follow(student, '您用2积分兑换了“口罩”，剩余1积分')
  await expect(student.locator('.points-head')).toContainText('1')
  await tabs(student).filter({ hasText: '已消耗' }).tap()
  // The s flag lets the pattern run across line breaks, since points and operator may stand on
  // different lines of the card.
  await expect(card(student, '手套')).toContainText(/-5.*操作人：刘淑芬/s)
})

test('who serves at the other desk is taken back from this one', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open('views/civora/wishHandle/index')
  await expect(page.getByText('对不起，您无权限认领此类活动。')).toBeVisible()
  // Retries until the address has changed, so it waits for the app to leave the page by itself.
  await expect(page).not.toHaveURL(/wishHandle/)
})

test('an activity: enrolled in, signed in to on the spot and written of', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  await open('views/civora/doings/typeIndex')
  await expect(page.getByText('党员先锋')).toBeHidden()
  await page.getByText('邻里文化').tap()
  // Looked up anew at each use, so it also finds the activity on the other lists opened later.
  const festival = card(page, '邻里节')
  await expect(festival).toContainText('人数：0 / 80')
  await festival.tap()
  await press(page, '活动报名')
  await press(page, '确认')
  await expect(told(page)).toHaveText('报名成功!')
  await expect(festival).toContainText('已报名')
  await expect(festival).toContainText('人数：1 / 80')
  await festival.tap()
  await press(page, '已报名')
  // Tapping again only says so; it doesn't ask for a confirmation as the first time.
  await expect(told(page)).toHaveText('已报名')

  await open('views/civora/doings/myIndex')
  await festival.tap()
  await press(page, '活动签到')
  await press(page, '签到')
  const map = page.frameLocator('iframe:visible')
  // Any Chinese character will do: it shows that an address was found without fixing its wording.
  await expect(map.locator('.address dd')).toHaveText(/\p{Script=Han}/u)
  // Nobody waits for the address.
  await map.locator('.leaflet-container').tap()
  // Follows the tap on the map at once, while the address of the new point may still be on its
  // way. The record must carry one all the same, as checked below.
  await page.locator('.point-picker').getByRole('button', { name: '签到' }).tap()
  await press(page, '确认')
  await expect(told(page)).toHaveText('签到成功!')
  await expect(cards(page)).toContainText('林晓雯')
  await expect(cards(page)).toContainText(/签到地址：\p{Script=Han}/u)
  // Whoever opens the map on the way signs in once there.
  await page.evaluate(() => {
    // Puts the phone's own locator in front of the browser's position, at another place than the
    // community.
    const locate = () => Promise.resolve({ longitude: 116, latitude: 40 })
    Object.assign(window, { velmoraPhone: { locate } })
  })
  await press(page, '签到')
  await expect(map.locator('.address dd')).toHaveText(/\p{Script=Han}/u)
  // Without the phone's locator the browser's position in the community counts again. The map is
  // still open, so signing in must ask for the position anew.
  await page.evaluate(() => Object.assign(window, { velmoraPhone: undefined }))
  await page.locator('.point-picker').getByRole('button', { name: '签到' }).tap()
  await press(page, '确认')
  // Signing in again adds a record and doesn't replace the first.
  await expect(cards(page)).toHaveCount(2)

  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
  await press(page, '活动记录')
  await press(page, '记录')
  await press(page, '提交记录')
  await expect(told(page)).toHaveText('请填写标题!')
  // The cover is there from the start.
  await fill(page, { 记录标题: '热闹的一天', 记录内容: '见到了很多邻居。' })
  await press(page, '提交记录')
  await press(page, '确认')
  await expect(told(page)).toHaveText('提交成功!')
  await expect(card(page, '热闹的一天').locator('img')).toHaveAttribute('src', /sys-file/)

  const { data } = await callAs(page, address, 'resident', 'GET', 'civora/dxdoingstymain/2')
  // The stored time names no zone. With +08:00 attached it means the same moment on every machine:
  // 18:00 there is 10:00 UTC.
  const end = new Date(`${(data as Activity).doingsJssj.replace(' ', 'T')}+08:00`).getTime()
  // Tries both sides of the end: a minute before it signing in is still offered, a millisecond
  // after it only the records are.
  for (const [time, button] of [
    [end - 60_000, '活动签到'],
    [end + 1, '签到记录'],
  ] as const) {
    // Set before the page opens, because the button depends on the time at which the list is
    // shown.
    await page.clock.setSystemTime(time)
    await open('views/civora/doings/myIndex')
    await festival.tap()
    await press(page, button)
  }
  await expect(cards(page)).toContainText(['林晓雯', '林晓雯'])
  await expect(page.getByRole('button', { name: '签到', exact: true }).filter({ visible: true })).toHaveCount(0)
})

test('a day is signed once, on whichever phone and however often it is tapped', async ({ phoneOf }) => {
  const [one, other] = [await phoneOf('resident'), await phoneOf('resident')]
  // Both phones load the page before either signs, so the second one still offers a button that is
  // out of date.
  for (const phone of [one, other]) {
    await go(phone, '更多应用', '每日签到')
    await expect(phone.getByRole('button', { name: '签到', exact: true })).toBeEnabled()
  }
  const signed = (phone: Page) => expect(phone.getByRole('button', { name: '已签到', exact: true })).toBeDisabled()
  await pressTwice(one, /everydaysign\?/, () => press(one, '签到'))
  await expect(told(one)).toHaveText('签到成功,积分+1')
  await signed(one)
  await press(other, '签到')
  // The other phone learns from the server's reply that the day is taken, and its button must then
  // change as well.
  await expect(told(other)).toHaveText('您今天已签到')
  await signed(other)
  // Left open overnight, the page offers the new day once it is looked at.
  await other.clock.setFixedTime(Date.now() + 24 * 3600_000)
  // The test never really hides the page, so the event that tells the app to look at the date
  // again is sent by hand.
  await other.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(other.getByRole('button', { name: '签到', exact: true })).toBeEnabled()
  await reopen(one)
  await go(one, '我的')
  // The home page, which may still show, has a tile of that name without the figure.
  await one.getByRole('button', { name: '我的积分：' }).tap()
  // Had the double tap or the second phone counted too, the figure would be higher.
  await expect(one.locator('.points-head')).toContainText('33')

  // The sign-in is stored without a word, or its point is lost on the way, and the app left: the point comes with the next look at the calendar.
  for (const [who, call, isStored] of [
    ['newcomer', /everydaysign\?/, true],
    ['neighbour', /saveDxBaseIntegralDetailedCurrency/, false],
  ] as const) {
    const phone = await phoneOf(who)
    await go(phone, '更多应用', '每日签到')
    // With isStored the request reaches the server and only the reply is lost; without it the
    // request never arrives. The phone sees the same broken connection in both cases.
    const lose = async (route: Route) => {
      if (isStored) await route.fetch()
      await route.abort()
    }
    await phone.route(call, lose, { times: 1 })
    await press(phone, '签到')
    await expect(told(phone)).toContainText('连接不上服务器')
    await reopen(phone)
    // Nobody taps the sign-in this time: opening the calendar must notice the lacking point and
    // fetch it.
    await go(phone, '更多应用', '每日签到')
    await expect(told(phone)).toHaveText('签到成功,积分+1')
  }
})

test('a family is visited, and back from the visits leads to where the family stood', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('worker')
  await open('views/citydata/family/familyIndex')
  // The first request for the members is refused, so the form opens without them and has to offer
  // a retry.
  await page.route(/getMemberPage/, refuse, { times: 1 })
  await cards(page).first().getByRole('button', { name: '入户走访' }).tap()
  // Nobody visits a family that only seems to have no members.
  await press(page, '重新加载')
  await fill(page, { 走访分类: ['节日慰问'], 走访内容: '送去春节问候。' })
  await page.getByRole('checkbox').filter({ visible: true }).first().tap()
  await attach(page)
  await press(page, '提交')
  await expect(told(page)).toHaveText('提交成功')
  const visit = card(page, '送去春节问候。')
  await visit.getByRole('button', { name: '修改' }).tap()
  // Editing must bring back the stored choice of members and the picture, not just the text.
  await expect(page.getByRole('checkbox').filter({ visible: true }).first()).toBeChecked()
  await expect(page.locator('.file-tile:visible img')).toBeVisible()
  await fill(page, { 走访内容: '送去春节问候和春联。' })
  await press(page, '提交')
  await expect(card(page, '春联')).toBeVisible()
  // One step is enough after two submitted forms: they must not lie between the visits and the
  // families.
  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
  await expect(page).toHaveURL(/familyIndex$/)
})

test('a community presents itself, and a script in its introduction does not run', async ({ phoneOf }) => {
  const page = await phoneOf('resident')
  await page.route(/dataappinfo\/page/, async (route) => {
    // Takes the server's real reply and changes one field of its first record, so the rest of the
    // page gets its usual data.
    const reply = await (await route.fetch()).json()
    // appInfo is JSON kept as a string inside the JSON reply, hence the separate stringify. The
    // broken image would set window.ran if its handler were kept, while the paragraph must still
    // be shown.
    reply.data.records[0].appInfo = JSON.stringify({ sqsg_js: '<img src=x onerror="window.ran = 1"><p>湖边的社区</p>' })
    await route.fulfill({ json: reply })
  })
  await page.route(/getGridUserByDeptId/, (route) => route.abort(), { times: 1 })
  await go(page, '我的社区')
  await expect(page.getByText('湖边的社区')).toBeVisible()
  // What didn't come does so by itself once the phone is back online.
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Going offline and back makes the browser announce the connection. The refused request must
  // then be repeated without a tap on the retry button.
  await page.context().setOffline(true)
  await page.context().setOffline(false)
  for (const text of ['网格长', '楼栋长', '杨柳社区周六停水检修的通知'])
    await expect(page.getByText(text)).toBeVisible()
  // Asked only after the introduction and the later parts have been shown, so that the handler
  // would have had time to run.
  expect(await page.evaluate(() => 'ran' in window)).toBe(false)
  // What the whole city is told concerns its communities, too.
  await go(page, '查看更多')
  await expect(page).toHaveURL(/newsRelease/)
  await expect(page.getByText('便民服务大厅延长工作时间').filter({ visible: true })).toBeVisible()
})
