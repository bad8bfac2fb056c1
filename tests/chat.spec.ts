/*
 * Lets people chat through one or more browsers and a running server: writing, recalling,
 * forwarding, adding friends and groups, and sending again after a failure. Trouble is made in two
 * places: the server's test addresses cut the line (hangUp) or spoil a reply (disturb), and
 * page.route breaks single requests in the browser. The steps of a test build on each other, since
 * unread counts and messages carry over from one to the next. After each test the server is reset,
 * so neither messages nor ordered trouble reach the following one.
 */
import type { Browser, Page } from '@playwright/test'
import { expect, test } from './support/test.ts'
import { signIn } from './support/session.ts'
import { go, loseReply, press, reopen } from './support/form.ts'
import { told } from './support/view.ts'

const badge = (page: Page) => page.locator('.tab-bar .van-badge')
/**
 * Pages further down the stack stay in the document, so only visible bubbles belong to the chat on
 * top.
 */
const said = (page: Page) => page.locator('.chat-bubble:visible')
const row = (page: Page, name: string) => page.locator('.session:visible', { hasText: name })
const notes = (page: Page) => page.locator('.chat-note', { hasText: '撤回了一条消息' })

const photo = {
  name: '路灯.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

async function say(page: Page, text: string) {
  await page.getByLabel('消息', { exact: true }).fill(text)
  await press(page, '发送')
}

async function sendPhoto(page: Page) {
  await press(page, '图片')
  // The wait starts before the tap that opens the chooser and is awaited after it. Awaiting it
  // here would block, and starting it later could miss the event.
  const choosing = page.waitForEvent('filechooser')
  await press(page, '相册')
  await (await choosing).setFiles(photo)
}

/** With a real finger, which rests until the sheet under it takes taps: letting go must not answer it. */
async function hold(page: Page, text: string, operation: string) {
  const finger = await page.context().newCDPSession(page)
  const bubble = said(page).filter({ hasText: text })
  // Scrolls the bubble into view and checks that nothing covers it, without a tap, so the box read
  // next is where the finger will rest.
  await bubble.tap({ trial: true })
  const { x, y, width, height } = (await bubble.boundingBox())!
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  // No fixed time is waited: the finger stays down until the app itself takes the touch for a long
  // press and offers the operation.
  await page.getByRole('button', { name: operation }).waitFor()
  await page.locator('.feedback .shield').waitFor({ state: 'hidden' })
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await press(page, operation)
}

/** Somebody else with a phone of their own, on the message centre. */
async function join(browser: Browser, address: string, name: string) {
  // A context of its own keeps session and storage apart from the other person's. The caller has
  // to close it.
  const page = await (await browser.newContext()).newPage()
  // Installed before the first load, because the test later runs this page's timers ahead.
  await page.clock.install()
  await signIn(page, address, name)
  await page.goto(`${address}/#/pages/msg/index`)
  return page
}

test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

test(
  'two people write to each other, also after the line was lost',
  { tag: '@loose' },
  async ({ page: resident, browser, open, signInAs, address }) => {
    await resident.clock.install()
    await signInAs('resident')
    await open('pages/msg/index')
    await expect(badge(resident)).toHaveText('3')

    const worker = await join(browser, address, 'worker')
    await row(worker, '林晓雯').click()
    await say(worker, '明天[emotion_003]<b>见</b>')
    // The markup must arrive as plain characters and not as bold text. The emotion code leaves no
    // text behind, as it is drawn as a picture.
    await expect(row(resident, '陈建国')).toContainText('明天<b>见</b>')
    await expect(badge(resident)).toHaveText('4')
    await row(resident, '陈建国').tap()
    await expect(said(resident).last()).toHaveText('明天<b>见</b>')

    // The same steps run twice, first on the original line and then on the one restored after the
    // outage. The second round ends before another outage.
    for (const round of [1, 2]) {
      await say(worker, `第${round}句[emotion_014]`)
      await expect(said(resident).last()).toHaveText(`第${round}句`)
      await expect(said(resident).last().getByAltText('瞪眼大笑')).toBeVisible()
      await sendPhoto(resident)
      await expect(worker.locator('.chat-picture')).toHaveCount(round)
      // An image that hasn't loaded has a natural width of 0, so this proves that the picture
      // itself arrived and not just its element.
      await expect(worker.locator('.chat-picture').last()).toHaveJSProperty('naturalWidth', 1)
      await say(resident, `第${round}次说错`)
      await expect(said(worker).last()).toHaveText(`第${round}次说错`)
      await hold(resident, `第${round}次说错`, '撤回')
      // The notes of earlier rounds stay, so their number equals the round on both phones.
      for (const page of [resident, worker]) await expect(notes(page)).toHaveCount(round)
      if (round === 2) break

      // Keeps the line cut for the given number of seconds; 0 ends the outage at once.
      const lost = (seconds: number) => resident.request.post(`${address}/api/test/hangUp`, { data: { seconds } })
      await lost(600)
      await say(worker, '线路断了')
      await say(resident, '我也是')
      // Lets twenty seconds of the pages' own timers pass during the outage without really
      // waiting, so attempts to connect again run into the cut line.
      for (const page of [resident, worker]) await page.clock.runFor(20_000)
      await lost(0)
      for (const page of [resident, worker]) {
        await page.clock.runFor(5000)
        // A list of texts is matched in order, with other bubbles allowed between. Both messages
        // must therefore be there on both phones, in the order they were written.
        await expect(said(page)).toContainText(['线路断了', '我也是'])
      }
    }

    // Whoever reads further up stays there, and is led to what is new.
    await said(resident).first().scrollIntoViewIfNeeded()
    await say(worker, '请下楼挪车')
    const news = resident.getByRole('button', { name: '有新消息' })
    await expect(news).toBeVisible()
    // Checked only after the button has appeared: by then the message has arrived, and the list
    // still hasn't moved.
    await expect(said(resident).last()).not.toBeInViewport()
    await news.tap()
    await expect(said(resident).last()).toBeInViewport()
    await expect(news).toHaveCount(0)

    // What comes while another page lies on the chat is not read, also after a new start.
    await press(resident, '投诉')
    await expect(resident.getByLabel('投诉原因')).toBeVisible()
    await resident.reload()
    // After the reload the complaint page is on top again with the chat beneath it, so its bubbles
    // are attached but not visible. Waiting for them makes sure that the chat is loaded when the
    // next message comes.
    await expect(resident.locator('.chat-bubble').last()).toBeAttached()
    await say(worker, '还在吗')
    await expect(resident.locator('.session', { hasText: '还在吗' }).locator('.van-badge')).toHaveText('1')
    await resident.goBack()
    await expect(said(resident).last()).toHaveText('还在吗')
    await resident.goBack()
    // What is left belongs to 杨柳社区, since opening that chat clears the badge. 还在吗 no longer
    // counts, as the chat was on top again in the meantime.
    await expect(badge(resident)).toHaveText('2')
    await row(resident, '杨柳社区').tap()
    await expect(said(resident).last()).toContainText('义诊')
    await resident.goBack()
    await expect(badge(resident)).toHaveCount(0)
    await resident.reload()
    // The list has to be there first; on a page still loading, a badge count of 0 would prove
    // nothing.
    await expect(row(resident, '杨柳社区')).toBeVisible()
    await expect(badge(resident)).toHaveCount(0)
    await worker.context().close()
  },
)

test('a message is passed on, kept and leads to its record', async ({ page, open, signInAs }) => {
  await signInAs('director')
  await open('views/core/workflow/workflowYwMain/workflowApply?type=create&code=gzsp_szss')
  await page.getByLabel('事项').fill('花坛护栏倒了')
  await press(page, '提交')
  const sheet = page.locator('.next-dialog:visible')
  await sheet.getByPlaceholder('查找办理人员').fill('陈建国')
  await sheet.getByRole('radio', { name: /陈建国/ }).tap()
  await sheet.locator('.next-dialog-send').tap()
  // Waits until the request is handed on before the session changes to the person who is to
  // receive it.
  await expect(sheet).toBeHidden()

  await signInAs('worker')
  await open('pages/msg/index')
  await row(page, '工作审批').tap()
  await page.locator('.chat-card', { hasText: '花坛护栏倒了' }).tap()
  await expect(page.getByText('花坛护栏倒了', { exact: true })).toBeVisible()
  // One step back leaves the record, the second one the chat that led to it.
  await page.goBack()
  await page.goBack()

  await row(page, '林晓雯').tap()
  await hold(page, '已经修好了', '收藏')
  await expect(told(page)).toContainText('已收藏')
  await hold(page, '已经修好了', '转发')
  await page.getByRole('option', { name: '柳荫街道平安巡逻' }).tap()
  await press(page, '转发')
  await expect(page.getByRole('heading', { name: '柳荫街道平安巡逻' })).toBeVisible()
  await expect(said(page).last()).toContainText('已经修好了')
  // A single step reaches the list, because the chat forwarded to took the place of the one the
  // message came from.
  await page.goBack()
  await row(page, '我的收藏').tap()
  await hold(page, '已经修好了', '删除')
  await expect(said(page)).toHaveCount(0)
})

test('friends and groups are added; a complaint names the other one', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  await open('pages/msg/friend')
  await press(page, '添加')
  const number = page.getByLabel('请输入好友的手机号码')
  // Confirming without a number must leave the field open. Ten digits are then refused and stay
  // for correction, and the eleven digits at last pass.
  await press(page, '确定')
  await number.fill('1380000000')
  await press(page, '确定')
  await expect(told(page)).toContainText('手机号格式有误')
  await expect(number).toHaveValue('1380000000')
  await number.fill('13800000009')
  await press(page, '确定')
  await row(page, '高峰').tap()
  await press(page, '投诉')
  await page.getByLabel('投诉原因').fill('深夜来信')
  await press(page, '提交')
  const sent = page.waitForRequest(/imcomplaint/)
  await press(page, '确认')
  // Numbers and strings are told apart here: the own id goes out as a number, the other one's as a
  // string. Further fields of the request are ignored.
  expect((await sent).postDataJSON()).toMatchObject({ type: '好友聊天', userId: 2, complaintUserId: '9' })
  await say(page, '您好')
  await expect(said(page)).toHaveText('您好')

  await open()
  await go(page, '消息', '我的群组')
  // Spoils the list of friends from which members are picked. The retry below succeeds, so the
  // trouble lasts for one reply.
  const refusal = { path: 'core/imfriends/myfriends', msg: '数据库繁忙' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '添加')
  await press(page, '重新加载')
  await page.getByLabel('群组名称').fill('三号楼')
  await page.getByRole('option', { name: '陈建国' }).tap()
  // Name and member are not entered again afterwards, so the unfinished group must outlive the
  // restart.
  await reopen(page)
  await press(page, '添加')
  await press(page, '确定')
  // Whoever had no network can write as soon as there is one.
  const details = '**/immsg/mymsginfo?*'
  await page.route(details, (route) => route.abort())
  await row(page, '三号楼').tap()
  await page.getByRole('button', { name: '重新加载' }).waitFor()
  await page.unroute(details)
  // The browser itself never lost its network, so the event that announces it is sent by hand.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await say(page, '有人在吗')
  await expect(said(page)).toHaveText('有人在吗')
  await signInAs('worker')
  await open()
  await go(page, '消息', '三号楼')
  await expect(said(page)).toHaveText('有人在吗')
})

test('what could not be sent stays and is sent again, in its order', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  await open('pages/msg/index')
  await row(page, '陈建国').tap()
  // The half second of delay lets the second message be written while the first is still under way
  // and about to be refused.
  await page.request.post(`${address}/api/test/disturb`, {
    data: { path: 'core/immsg/sendchat', msg: '发送太频繁', delay: 500 },
  })
  await say(page, '一')
  await say(page, '二')
  await expect(told(page)).toContainText('发送太频繁')
  // The refused message stands below the one that went through, and keeps that place after it is
  // sent again.
  await expect(said(page)).toContainText(['二', '一'])
  await page.goBack()
  await row(page, '陈建国').tap()
  const sent = page.waitForResponse(/sendchat/)
  await page.getByRole('button', { name: '重发' }).tap()
  await sent
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(0)
  await expect(said(page)).toContainText(['二', '一'])

  // What only the line has held up goes out by itself.
  await page.route(/sendchat/, (route) => route.abort())
  for (const text of ['三', '四']) await say(page, text)
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(2)
  await page.unroute(/sendchat/)
  // Cutting the line makes the app connect anew, and that alone must send both messages.
  await page.request.post(`${address}/api/test/hangUp`)
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(0)
  await expect(said(page)).toContainText(['三', '四'])

  // So does what still waited on the old line when the phone was online again.
  let leave = () => {}
  const left = new Promise<void>((resolve) => (leave = resolve))
  // Only the first attempt is held and then dropped; the next one passes, as the route serves a
  // single request.
  await page.route(/sendchat/, (route) => left.then(() => route.abort()), { times: 1 })
  const lists = page.waitForResponse(/mymsglist/)
  await say(page, '五')
  await page.evaluate(() => dispatchEvent(new Event('online')))
  // The lists are fetched again because of the online event. Waiting for them makes the old
  // request fail only after the app has dealt with being online.
  await lists
  leave()
  await expect(page.locator('.chat-sending')).toHaveCount(0)
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(0)
  await expect(said(page).last()).toContainText('五')

  // Nor does it wait for its chat to be opened once the app has ended.
  await page.route(/sendchat/, (route) => route.abort())
  await say(page, '六')
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(1)
  await page.goBack()
  // Lifted only after the chat is left, so that the message goes out from the restarted app and
  // not from the open chat.
  await page.unroute(/sendchat/)
  await page.reload()
  await expect(row(page, '陈建国')).toContainText('六')
})

test('what was on its way when the app closed is there again: a picture, and no message twice', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('resident')
  await open('pages/msg/index')
  await row(page, '陈建国').tap()
  // count() doesn't wait, so the chat must have shown its messages first.
  await expect(said(page)).not.toHaveCount(0)
  const before = await said(page).count()
  await loseReply(page, /sendchat/)
  await say(page, '答复丢了')
  await expect(page.locator('.chat-sending')).toHaveCount(0)
  await expect(page.getByRole('button', { name: '重发' })).toHaveCount(0)
  // The server got the message although its reply was lost. Sending it again must not make a
  // second one, hence exactly one more.
  await expect(said(page)).toHaveCount(before + 1)

  await page.request.post(`${address}/api/test/disturb`, { data: { path: 'admin/sys-file/upload', delay: 5000 } })
  await sendPhoto(page)
  const kept = () => page.evaluate(async () => (await (await caches.open('kept-files')).keys()).length)
  // The upload takes five seconds; the reload may come only once the picture is stored on the
  // phone, or there would be nothing to resume.
  await expect.poll(kept).toBe(1)
  await page.reload()
  // The address of a stored file shows that the upload was finished after the restart.
  await expect(page.locator('.chat-picture')).toHaveAttribute('src', /sys-file/)
  await expect(said(page)).toHaveCount(before + 1)
  expect(await kept()).toBe(0)
})
