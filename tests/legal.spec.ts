/*
 * Plays both sides of a legal service, residents who search, ask and book, and lawyers who answer
 * or refuse. One browser page is shared, so signInAs changes sides and the next open loads the app
 * for the new account. The server can be told to refuse a request, and routes can delay or hold
 * one, to show that typed text and chosen files survive. Reservations and questions are found
 * again by a word in their text, whichever account is looking.
 */
import { cards, fill, go, nextMonth, picture, press, pressTwice } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const folder = 'views/cityservice/legalservice'

test(
  'a resident finds a lawyer, books her and keeps her among the favourites',
  { tag: '@loose' },
  async ({ page, open, signInAs }) => {
    await signInAs('resident')
    await open(`${folder}/lawyer/index`)
    await press(page, '筛查')
    await fill(page, { 排序: ['评分从高到低'] })
    await page.getByLabel('业务专长').tap()
    // Confirmed without turning the picker, which takes what it stands on, 民事/全部. The field shows
    // that value again further down.
    await press(page, '确定')
    await press(page, '查询')
    await expect(cards(page).locator('h3')).toHaveText(['何静', '顾长青', '沈亦安', '苏文静'])
    // What is chosen without a search narrows nothing.
    await press(page, '筛查')
    const field = page.getByRole('button', { name: /^业务专长/ })
    await field.tap()
    await page.locator('.u-picker').getByText('刑事', { exact: true }).tap()
    await press(page, '确定')
    await expect(field).toContainText('刑事/全部')
    await page.goBack()
    await press(page, '筛查')
    await expect(field).toContainText('民事/全部')
    await page.goBack()
    // The firm stands on the card, also where its name comes late.
    await page.route(/legalservicelawfirm/, (route) => void setTimeout(() => void route.continue(), 1000))
    await cards(page).first().tap()
    await press(page, '收藏')
    await expect(told(page)).toHaveText('收藏成功')
    await press(page, '我要预约')
    await nextMonth(page, '期待办理时间')
    await fill(page, { 简要案情: '父亲去世后没有遗嘱，兄妹三人对房子的继承份额有争议。' })
    // Sending a reservation takes 提交 and a confirmation, so both are handed over together as one
    // press.
    await pressTwice(page, /legalservicereserve\?/, async () => {
      await press(page, '提交')
      await press(page, '确认')
    })
    await expect(page.getByRole('button', { name: '取消收藏' })).toBeVisible()
    await open('views/core/mycollect/index')
    const kept = cards(page).filter({ hasText: '何静' })
    await expect(kept).toContainText('澜川市法律援助中心')
    await kept.getByRole('button', { name: '详情' }).tap()
    await press(page, '取消收藏')
    await page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()
    // The list may hold other favourites or be empty. Waiting for either keeps the count of 0 from
    // passing before the list has loaded.
    await expect(cards(page).or(page.getByText('列表为空')).filter({ visible: true }).first()).toBeVisible()
    await expect(kept).toHaveCount(0)
  },
)

test('nobody asks a lawyer who could not read the answer', async ({ page, open, signInAs }) => {
  await signInAs('newcomer')
  await open()
  await go(page, '法律服务', '我要咨询')
  await expect(page.getByText('你还没有进行实名认证')).toBeVisible()
})

test(
  'two lawyers answer a question, each in a thread of their own',
  { tag: '@loose' },
  async ({ page, open, signInAs, address }) => {
    // Each call makes the server refuse one matching POST: the next press fails with this message,
    // and the press after it goes through.
    const refuse = (path: string) =>
      page.request.post(`${address}/api/test/disturb`, {
        data: { path: `cityservice/${path}`, method: 'POST', msg: '忙' },
      })
    const toast = told(page)

    await signInAs('resident')
    await open(`${folder}/consule/iwantconsule`)
    await page.getByLabel('咨询类别').tap()
    await press(page, '劳动纠纷')
    await fill(page, { 简要案情: '公司要求每天加班', 是否公开: ['公开'] })
    await press(page, '提交')
    // The first text has 8 characters and is refused, the one filled in next has 29 and lies
    // within the limits.
    await expect(toast).toHaveText('案例内容应在20-500字之间')
    await fill(page, { 简要案情: '公司要求每天加班两小时，但是从来不付加班费，应该怎么维权？' })
    await press(page, '提交')
    await expect(toast).toHaveText('添加成功')

    const question = cards(page).filter({ hasText: '加班费' }).first()
    const answer = page.getByPlaceholder('请输入回复')
    for (const lawyer of ['lawyer', 'lawyer2']) {
      await signInAs(lawyer)
      await open(`${folder}/consule/mylawconsule`)
      // Read marks are kept for each lawyer: the second still finds the question unread after the
      // first has opened and answered it.
      await expect(question).toContainText('未读')
      await question.tap()
      await answer.fill(`请保留考勤记录（${lawyer}）`)
      // Half an answer waits for whoever looks something up.
      await press(page, '返回')
      await question.tap()
      await expect(answer).toHaveValue(`请保留考勤记录（${lawyer}）`)
      await refuse('legalserviceconsulereply')
      await press(page, '回复')
      await expect(toast).toHaveText('忙')
      // Pressed again without typing, so the refused text must still be in the field. The field is
      // emptied only once the reply is accepted.
      await press(page, '回复')
      await expect(answer).toHaveValue('')
    }

    await signInAs('resident')
    await open('pages/msg/index')
    await page.getByText('法律咨询').first().tap()
    await page.getByText('查看详情').last().tap()
    // The full-width brackets belong to the match: without them, lawyer would also be found in the
    // thread of lawyer2.
    const thread = page.locator('.page-card:visible').filter({ hasText: '（lawyer）' })
    await thread.getByRole('button', { name: '查看回复(1)' }).tap()
    await thread.getByPlaceholder('请输入').fill('没有考勤怎么办？')
    // A folded thread keeps what was typed there.
    await thread.getByRole('button', { name: '收起回复(1)' }).tap()
    await thread.getByRole('button', { name: '查看回复(1)' }).tap()
    await press(page, '追问')
    // The number counts what follows in the thread. It goes from 1, the lawyer's answer, to 2 with
    // this question, to 3 with the first file and to 5 with the two files after that.
    await expect(thread).toContainText('收起回复(2)')
    const choosing = page.waitForEvent('filechooser')
    // The first upload is left without an answer, which keeps the file on its way until the
    // reload. The route is used up by then, so the next attempt gets through.
    await page.route('**/sys-file/upload', () => undefined, { times: 1 })
    await press(page, '插入文件')
    await (await choosing).setFiles(picture)
    // The phone ends the app before it has gone up: it goes to this lawyer all the same.
    await expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).toContain('/kept/')
    await page.reload()
    await expect(thread).toContainText('查看回复(3)')
    // What is stored while the file before it is being sent follows it.
    await thread.getByRole('button', { name: '查看回复(3)' }).tap()
    let send = () => {}
    // A promise runs its function at once, so send is the real release before anything can call
    // it. The empty function above only gives the variable a value to start with.
    const sending = new Promise<void>((resolve) => (send = resolve))
    await page.route(/consulereply/, (route) => sending.then(() => route.continue()), { times: 1 })
    // For the first file the wait is for its reply, which means that it has been uploaded and is
    // now held. For the second it is for the upload, which begins while that reply is still open.
    for (const call of [/consulereply/, /sys-file\/upload/]) {
      const [chooser, called] = [page.waitForEvent('filechooser'), page.waitForRequest(call)]
      await press(page, '插入文件')
      await (await chooser).setFiles(picture)
      await called
    }
    await expect(thread.locator('.reply-files .file-tile')).toHaveCount(2)
    // No ring is left, so both uploads are done, yet both files still wait in the thread. Only
    // then is the held reply released, and both must follow in turn.
    await expect(thread.locator('.reply-files .file-tile-ring')).toHaveCount(0)
    send()
    await expect(thread).toContainText('收起回复(5)')

    await thread.getByRole('button', { name: '评价' }).tap()
    await page.getByRole('radio').nth(3).tap()
    await page.getByPlaceholder('请输入评价').fill('很耐心')
    await refuse('legalservicerate')
    await press(page, '提交')
    // A refused rating leaves the sheet open with its text, so the next press can send it
    // unchanged.
    await expect(page.getByPlaceholder('请输入评价')).toHaveValue('很耐心')
    await press(page, '提交')
    await thread.getByRole('button', { name: '已评价' }).tap()
    await expect(page.getByPlaceholder('请输入评价')).toHaveValue('很耐心')

    await signInAs('lawyer2')
    await open(`${folder}/consule/mylawconsule`)
    await expect(question).toContainText('已读')
    await signInAs('lawyer')
    await open(`${folder}/consule/mylawconsule`)
    // The resident's further question went into this lawyer's thread only. It is unread again
    // here, while it stays read for lawyer2.
    await expect(question).toContainText('未读')
  },
)

test('a lawyer refuses a reservation, and the resident applies again', async ({ page, open, signInAs }) => {
  const reserve = `${folder}/lawyer-reserve`
  await signInAs('lawyer')
  await open(`${reserve}/work/index`)
  // The same locator serves both accounts, as the word is in the text of the case, which lawyer
  // and resident both see on their cards.
  const first = cards(page).filter({ hasText: '押金' })
  await first.tap()
  await press(page, '提交')
  await expect(page.locator('.form-item-error', { hasText: '请输入办理地点' })).toBeVisible()
  // An accepted reservation needs a place, as the error has just shown. With the switch on, a
  // reason is enough.
  await page.getByRole('switch', { name: '拒绝预约' }).tap()
  await fill(page, { 拒绝理由: '近期出差' })
  await press(page, '提交')
  await expect(first).toContainText('预约拒绝')

  await signInAs('resident')
  await open(`${reserve}/people/myreserve`)
  await first.tap()
  await expect(page.getByText('近期出差')).toBeVisible()
  await press(page, '重新申请')
  // The new application takes over the case and the lawyer from the refused one, but the date is
  // chosen afresh.
  await expect(page.getByLabel('简要案情').filter({ visible: true })).toHaveValue(/押金/)
  await expect(page.getByLabel('预约律师').filter({ visible: true })).toContainText('何静')
  await nextMonth(page, '期待办理时间')
  await press(page, '提交')
  await press(page, '确认')
  await expect(first.filter({ hasText: '正在预约' })).toHaveCount(1)
})
