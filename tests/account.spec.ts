/*
 * Walks through the life of an account in a browser: registering, verification, password, phone,
 * closing, moving, WeChat, avatar and feedback. The tests act through the visible labels and wait
 * for the message shown after a step before taking the next one. Failures are arranged on the test
 * server or by intercepting requests, to see that the app copes with refusals and lost answers. As
 * the server keeps what a test changes, it is reset after each.
 */
import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { samplePassword, sampleSmsCode } from '../src/config/standIn.ts'
import { cards, fill, follow, go, killApp, loseReply, press, reopen } from './support/form.ts'
import { fillIn, signIn } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const home = /#\/pages\/index\/halvet-people\/index$/
const member = 'views/cityservice/member/'
const centre = 'pages/user/halvet-people/index'

// Passwords, phone numbers and closed accounts would otherwise carry over into the next test. The
// promise is returned, so the runner waits for the reset.
test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

/** Chooses a picture called `name`, whatever it shows. */
async function choosePhoto(page: Page, name: string) {
  // The wait begins before the tap, or the event could pass unnoticed. It isn't awaited yet, since
  // the tap has still to cause it.
  const choosing = page.waitForEvent('filechooser')
  await page.getByText('从手机相册选择').tap()
  // The bytes are the same each time, so a test can steer the recognition by the file name alone.
  await (await choosing).setFiles({ name, mimeType: 'image/png', buffer: readFileSync('public/static/icon.png') })
}

// One person goes the whole way, so each part relies on what the one before it left behind.
test('a newcomer registers, is refused for a photo, sends a better one and is verified', async ({ page, open }) => {
  await open('pages/login/halvet-people/index')
  // Left by somebody who gave up registering through WeChat.
  await page.evaluate(() => (localStorage.weixinNewcomer = 'of another'))
  await press(page, '立即注册')
  // Set up before anything is sent and read at the end of the registration.
  const registering = page.waitForRequest(/newregister/)
  await fill(page, {
    手机号码: '139 1111 2222',
    姓名: '钱多多',
    身份证号: '15300219900101018x',
    所属辖区: ['澜川市', '湖滨区', '柳荫街道', '杨柳社区'],
    密码: 'sunny5',
    确认密码: 'sunny6',
  })
  // The number was typed with a small x.
  await expect(page.getByLabel('身份证号')).toHaveValue(/X$/)
  await press(page, '获取验证码')
  await expect(told(page)).toHaveText('验证码已发送')
  await fill(page, { 验证码: '1111' })
  await page.getByRole('checkbox', { name: '我已阅读并接受' }).tap()
  await press(page, '注册')
  // Both the repeated password and the code are wrong here; the password is told first.
  await expect(told(page)).toHaveText('确认密码必须和密码一致')
  await fill(page, { 确认密码: 'sunny5' })
  await press(page, '注册')
  // With the passwords equal, the wrong code is what remains.
  await expect(told(page)).toHaveText('验证码错误')
  await fill(page, { 验证码: sampleSmsCode })
  await press(page, '注册')
  await expect(page).toHaveURL(home)
  await expect(page.getByText('你好 钱多多')).toBeVisible()
  // The mark left in `localStorage` must not tie the new account to somebody else's WeChat.
  expect((await registering).postDataJSON()).toMatchObject({ wxOpenid: '' })

  await page.getByRole('button', { name: '我的', exact: true }).tap()
  await page.getByRole('button', { name: '实名认证信息' }).tap()
  await press(page, '实名认证修改申请')
  await page.getByRole('button', { name: '身份证识别' }).tap()
  await choosePhoto(page, 'blurred.png')
  // This name holds no identity, so recognition fails. The application can be sent all the same
  // and is then refused, which the next steps need.
  await expect(told(page)).toHaveText('证件照片识别失败，请重新上传！')
  await press(page, '申请实名认证')
  await expect(told(page)).toHaveText('认证申请已提交')
  await expect(page.getByText('证件照片不清晰，请重新上传')).toBeVisible()
  // After a restart the refusal must be announced without the user looking for it.
  await reopen(page)
  await follow(page, '您的实名认证未通过：证件照片不清晰')

  await press(page, '实名认证修改申请')
  await expect(page.getByText('上次未通过：证件照片不清晰')).toBeVisible()
  await page.getByRole('button', { name: '身份证识别' }).tap()
  // The name holds the person and the number as registered, with the capital X.
  await choosePhoto(page, '钱多多 15300219900101018X.png')
  await expect(told(page)).toHaveText('证件照片识别成功！')
  await press(page, '申请实名认证')
  // The community chosen on registering is put to the user once more before sending.
  await expect(page.getByRole('dialog')).toContainText('杨柳社区”')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(page.getByRole('heading', { name: '您已通过实名认证' })).toBeVisible()
  // The verified state must survive a restart too.
  await reopen(page)
  await go(page, '我的')
  await expect(page.getByText('已认证', { exact: true })).toBeVisible()
  await press(page, '居民信息')
  await expect(page).toHaveURL(/myFamily/)
})

// The setting is made while signed out and has to outlast the sign-in.
test('large type is there before one signs in, until the settings take it back', async ({ page, open }) => {
  const app = page.locator('html')
  await open()
  await go(page, '我的', '点击登录平台')
  await press(page, '关怀模式')
  await fillIn(page, 'resident')
  await expect(page.getByText('你好 林晓雯')).toBeVisible()
  // The class on the root element is what shows that large type is in force.
  await expect(app).toHaveClass(/care/)
  await go(page, '我的')
  await press(page, '个人设置')
  await page.getByRole('switch', { name: '关怀模式' }).tap()
  await expect(app).not.toHaveClass(/care/)
  // The reload proves that switching it off was stored, not just applied to the open page.
  await page.reload()
  await expect(page.getByRole('switch', { name: '关怀模式' })).not.toBeChecked()
})

/**
 * Fills in the sign-in page that is already open and doesn't check the outcome, so it serves for
 * refused passwords too.
 */
async function signInByHand(page: Page, name: string, password: string) {
  await page.getByPlaceholder('请输入用户账户').fill(name)
  await page.getByPlaceholder('请输入用户密码').fill(password)
  await press(page, '登录')
}

test('a changed password works and the old one does not; a forgotten one is replaced', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('neighbour')
  await open(`${member}memberinfo/password`)
  // The old password is wrong and the new ones differ; the difference is told first, and the old
  // one once they agree.
  await fill(page, { 原密码: 'wrong one', 新密码: 'rainy7', 新密码验证: 'rainy8' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('密码填写校验失败')
  await fill(page, { 新密码验证: 'rainy7' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('原密码错误')
  await fill(page, { 原密码: samplePassword })
  // The answer to the change gets lost, yet the app must go home and ask for a new sign-in, as the
  // old password may no longer hold.
  await loseReply(page, /editpass/)
  await press(page, '提交')
  await expect(page).toHaveURL(home)
  await page.getByRole('button', { name: '我的', exact: true }).tap()
  await page.getByText('点击登录平台').tap()
  await page.getByRole('checkbox', { name: '我已阅读并接受' }).tap()
  await signInByHand(page, 'neighbour', samplePassword)
  // The refusal proves that the change was stored despite the missing answer.
  await expect(told(page)).toHaveText('用户名或密码错误')

  await press(page, '找回密码')
  await fill(page, { 手机号码: '13800000004', 新密码: 'windy9', 确认密码: 'windy9' })
  await press(page, '获取验证码')
  await expect(told(page)).toHaveText('验证码已发送')
  await fill(page, { 验证码: sampleSmsCode })
  // An earlier page can stay in the document with a checkbox of the same name, so the visible one
  // is picked.
  await page.getByRole('checkbox', { name: '我已阅读并接受' }).filter({ visible: true }).tap()
  await press(page, '提交')
  // Signing in with the new password shows that the number belongs to this account.
  await signInByHand(page, 'neighbour', 'windy9')
  await expect(page.getByText('你好 孙玉珍')).toBeVisible()
})

// A second phone of the same user stays open throughout, to see what reaches it.
test('another phone is bound; who may not close the account stays signed in', async ({
  page,
  open,
  signInAs,
  address,
  phoneOf,
}) => {
  // This page belongs to the other phone, while `page` is the one on which the number is changed.
  const second = await phoneOf('neighbour')
  await go(second, '我的')
  await press(second, '个人设置')
  await second.getByText('实名认证', { exact: true }).tap()
  // Chosen but not saved, so that a later update from outside could wipe it.
  await fill(second, { 所属辖区: ['晨光社区'] })
  await signInAs('neighbour')
  await open(`${member}memberinfo/index`)
  await page.getByText('手机更换').tap()
  await press(page, '更换手机号')
  // This number is taken by another account.
  await fill(page, { 手机号码: '13800000002' })
  await press(page, '下一步')
  await expect(told(page)).toHaveText('该手机号为已经被绑定，请换用其他手机号')
  // Used twice: the second time the page has been left and opened again.
  const ask = async () => {
    await fill(page, { 手机号码: '13911113333' })
    await press(page, '下一步')
    await expect(page.getByLabel('验证码')).toBeVisible()
  }
  await ask()
  // Leaving the page must not end the countdown, or a new code could be requested at once.
  await page.goBack()
  await page.getByText('手机更换').tap()
  await press(page, '更换手机号')
  await ask()
  // The name is matched in part, as the seconds left stand before these words.
  await page.getByRole('button', { name: '秒重新获取' }).tap()
  await expect(told(page)).toHaveText('倒计时结束后再发送')
  // Somebody reads the message, and the phone ends the app meanwhile.
  const next = await killApp(page)
  // The restarted app comes back to the step where the code is entered.
  await expect(next.getByLabel('验证码')).toBeVisible()
  // The test goes on in the first page, so the restarted one is closed.
  await next.context().close()
  await fill(page, { 验证码: sampleSmsCode })
  // The number is stored but the answer is lost; the success must be told all the same.
  await loseReply(page, /editphone/)
  await press(page, '下一步')
  await expect(page.getByText('手机号绑定成功')).toBeVisible()
  // The other phone learns the new number without being touched.
  await expect(second.getByText('13911113333')).toBeVisible()
  // What was being chosen there stays.
  await expect(second.getByText('晨光社区').filter({ visible: true })).toBeVisible()
  await press(page, '完成')
  await page.getByText('实名认证', { exact: true }).tap()
  await expect(page.getByText('13911113333').filter({ visible: true })).toBeVisible()
  await page.goBack()

  // The path is used again below for the delay, and the message for the comparison.
  const refusal = { path: 'admin/user/editlockFlag', msg: '您有事项正在办理，暂时不能注销' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  const close = async () => {
    await page.getByText('账号注销').tap()
    await press(page, '确认')
  }
  await close()
  // After the refusal the user must still be signed in, which the page behind it shows.
  await expect(told(page)).toHaveText(refusal.msg)
  await expect(page.getByText('认证成功')).toBeVisible()
  // The delay keeps the answer outstanding while the user goes back.
  await page.request.post(`${address}/api/test/disturb`, { data: { path: refusal.path, delay: 500 } })
  await page.route(/editlockFlag/, async (route) => {
    // Fetching first lets the server close the account; aborting afterwards keeps the answer from
    // the page.
    await route.fetch()
    await route.abort()
  })
  await close()
  await page.goBack()
  // The token disappears although the page was left and no answer came. It is polled because this
  // happens some time after going back.
  await expect.poll(() => page.evaluate(() => localStorage.AccessToken as unknown)).toBeUndefined()
  // The server did close the account, so signing in fails.
  await expect(signIn(page, address, 'neighbour')).rejects.toThrow('该账号已注销')
})

// The same save is tried after a refusal, with a failing read and with a lost answer.
test('who may not move yet keeps the choice and saves it later', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  await open(`${member}real/authInfo`)
  await fill(page, { 所属辖区: ['荷塘社区'] })
  const refusal = { path: 'cityservice/memberinfo/updateXiaquById', msg: '本月已修改过' }
  // The refusal is used up by one save, so the next one goes through with the choice still in the
  // form.
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '保存')
  await expect(told(page)).toHaveText(refusal.msg)
  // Reading the person fails from here on, which must not turn a successful save into a failure.
  await page.route(/infoByUserId/, (route) => route.abort())
  await press(page, '保存')
  await expect(told(page)).toHaveText('保存成功')
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden()
  // Falls back to an empty object, so polling goes on instead of failing while nothing is stored.
  // Inside this test the name hides the address pattern of the same name.
  const home = () => page.evaluate(() => (JSON.parse(localStorage.member ?? '{}') as { ssxq?: string }).ssxq)
  await expect.poll(home).toContain('荷塘社区')

  // Refused once, a verified person isn't asked to be verified; stored without an answer, a move isn't told as unsent.
  await page.unrouteAll()
  // Here the read is answered, but with an error code, unlike the broken connection above.
  await page.route(/infoByUserId/, (route) => route.fulfill({ json: { code: 1, msg: '系统繁忙', data: null } }))
  await open(`${member}real/authInfo`)
  await fill(page, { 所属辖区: ['杨柳社区'] })
  await loseReply(page, /updateXiaquById/)
  await press(page, '保存')
  await expect(told(page)).toHaveText('保存成功')
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden()
  // The move was stored, so the warning about unsent content would be wrong.
  await expect(page.getByText('您填写的内容没有提交')).toBeHidden()
})

test(
  'WeChat is bound and, with the code of an SMS, unbound; the update check answers',
  { tag: '@loose' },
  async ({ page, open, signInAs }) => {
    // The configuration is a text of JSON inside the JSON answer, hence encoded apart.
    const mobileJsonConfig = JSON.stringify({ wxShare: true })
    await page.route('**/core/mobileconfig/**', (route) =>
      route.fulfill({ json: { code: 0, data: { mobileJsonConfig } } }),
    )
    // Has to come before `open`: the script runs ahead of the page's own code, so the app finds
    // the phone's WeChat from the start.
    await page.addInitScript(() => {
      Object.assign(window, {
        velmoraPhone: { weixin: { installed: true, signIn: async () => ({ openId: 'wx-of-resident' }) } },
      })
    })
    await signInAs('resident')
    await open(`${member}memberinfo/index`)
    const row = page.getByRole('button', { name: '微信绑定' })
    await row.tap()
    await expect(told(page)).toHaveText('绑定成功')
    // The same row binds when unbound and, once bound, asks for the code to unbind.
    await row.tap()
    // The right code is refused as long as none was requested.
    await fill(page, { 验证码: sampleSmsCode })
    await press(page, '确定')
    await expect(told(page)).toHaveText('验证码已失效，请重新获取')
    await press(page, '获取验证码')
    await expect(told(page)).toHaveText('验证码已发送')
    await page.getByRole('button', { name: '秒重新获取' }).tap()
    await expect(told(page)).toHaveText('倒计时结束后再发送')
    // Three digits are too short, which is told apart from an expired code.
    await fill(page, { 验证码: '123' })
    await press(page, '确定')
    await expect(told(page)).toHaveText('请先输入正确的短信验证码')
    // A wrong entry doesn't use up the requested code.
    await fill(page, { 验证码: sampleSmsCode })
    await press(page, '确定')
    await expect(told(page)).toHaveText('解除绑定成功')

    await page.getByText('关于', { exact: true }).tap()
    await page.getByText('检测更新').tap()
    await expect(page.getByRole('dialog')).toContainText('最新版本，无需更新')
  },
)

test('a new avatar is there after a restart; an identity is applied for once', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open(centre)
  await press(page, '修改头像')
  await choosePhoto(page, 'me.png')
  await expect(told(page)).toHaveText('头像修改成功！')
  const avatar = page.locator('.centre-avatar img')
  // Waits for the uploaded picture; reading `src` at once could yield the previous one.
  await expect(avatar).toHaveAttribute('src', /sys-file/)
  const address = await avatar.getAttribute('src')
  await page.reload()
  // The same address after the reload shows that the avatar was stored.
  await expect(avatar).toHaveAttribute('src', address!)

  await press(page, '社区监督员')
  const wanted = page.locator('.page-card').filter({ hasText: '参与议事' })
  await wanted.getByRole('button', { name: '申请' }).tap()
  await press(page, '提交')
  // The reason was left empty.
  await expect(told(page)).toHaveText('表单验证失败')
  await fill(page, { 申请理由: '关心社区的事' })
  // Waits for the list that is loaded again after the application; set up before sending, so that
  // a quick answer isn't missed.
  const renewed = page.waitForResponse(/myList/)
  await press(page, '提交')
  await expect(told(page)).toHaveText('申请成功')
  // The second attempt needs the renewed list, in which the identity is already under examination.
  await (await renewed).finished()
  await wanted.getByRole('button', { name: '申请' }).tap()
  await expect(told(page)).toHaveText('身份审核中，请勿重复申请！')
})

test('feedback shows its reply', async ({ page, open, signInAs, address }) => {
  await signInAs('resident')
  const refusal = { json: { code: 1, msg: '系统繁忙', data: null } }
  // One request for the kinds is refused; after that the route no longer applies.
  await page.route(/type\/feedback/, (route) => route.fulfill(refusal), { times: 1 })
  await open('views/admin/about/feedback')
  // The kinds must be offered despite the refusal, the first of them chosen.
  await expect(page.getByRole('radio', { name: '功能异常' })).toBeChecked()
  await page.getByRole('radio', { name: '服务建议' }).tap()
  await fill(page, { 补充信息: '字再大一点' })
  await press(page, '提交')
  await open('views/admin/about/history')
  // A locator is looked up afresh on each use, so it still serves after the user has changed and
  // the page was opened again.
  const sent = cards(page).filter({ hasText: '字再大一点' })
  await expect(sent).toContainText('未回复')

  // Fetched while the resident is signed in, as the list belongs to whoever asks.
  const { id } = (await sentTo(page, address)).data.records[0]
  await signInAs('admin')
  // The answer also tries to replace the question; the last check expects the resident's own
  // words.
  await sentTo(page, address, { id, replyContent: '可以打开关怀模式', content: 'changed' })
  await signInAs('resident')
  await open('views/admin/about/history')
  await expect(sent).toContainText('可以打开关怀模式')
  await sent.tap()
  await expect(page.getByText('回复信息')).toBeVisible()
  await expect(page.getByText('字再大一点').filter({ visible: true })).toBeVisible()
})

/** What the signed-in user is told of their feedback, or an answer to somebody's. */
async function sentTo(page: Page, address: string, answer?: object) {
  // The token is read from the page on each call, so the request is made as whoever is signed in
  // at that moment.
  const headers = { Authorization: `Bearer ${await page.evaluate(() => localStorage.AccessToken)}` }
  const path = `${address}/api/core/servicefeedback`
  // With an answer it is stored by PUT; without one the user's own list is fetched.
  const reply = answer
    ? await page.request.put(path, { headers, data: answer })
    : await page.request.get(`${path}/my`, { headers })
  return reply.json()
}
