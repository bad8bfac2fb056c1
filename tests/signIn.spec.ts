/*
 * Signs in on the login page by password, by a code sent to the phone, and by password with a
 * puzzle after repeated refusals. The tests fill the form through shared locators, read the app's
 * messages with told, and take the home address with the greeting as proof of success. The puzzle
 * is solved from its pixels: findGap compares the piece with the picture, and the mouse drags the
 * slider by the distance found.
 */
import type { Page } from '@playwright/test'
import { samplePassword, sampleSmsCode } from '../src/config/standIn.ts'
import { loseReply } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const loginPage = 'pages/login/halvet-people/index'
const name = (page: Page) => page.getByPlaceholder('请输入用户账户')
const password = (page: Page) => page.getByPlaceholder('请输入用户密码')
/**
 * Without exact, the buttons for other ways to sign in, whose names also contain these characters,
 * would match too.
 */
const button = (page: Page) => page.getByRole('button', { name: '登录', exact: true })
const agree = (page: Page) => page.getByRole('checkbox', { name: '我已阅读并接受' }).tap()
async function expectSignedIn(page: Page, nickname: string) {
  await expect(page).toHaveURL(/#\/pages\/index\/halvet-people\/index$/)
  await expect(page.getByText(`你好 ${nickname}`)).toBeVisible()
}

test(
  'the agreement comes first, a wrong password keeps the name, the right one leads home',
  { tag: '@loose' },
  async ({ page, open }) => {
    await open(loginPage)
    // The space at the end is meant: it stays in the field, and the sign-in below has to succeed
    // in spite of it.
    await name(page).fill('resident ')
    await password(page).fill('wrong')
    // Barred, the button isn't waited for: the page must stand still.
    await page.getByRole('checkbox', { name: '我已阅读并接受' }).tap({ trial: true })
    await button(page).tap({ force: true })
    await expect(told(page)).toHaveText('请先勾选用户协议和隐私政策')

    await page.getByRole('button', { name: '《用户协议》' }).tap()
    await expect(page.getByRole('heading', { name: 'Velmora用户协议' })).toBeVisible()
    await page.goBack()
    await agree(page)
    // The message about a wrong name or password shows that both fields outlived the visit to the
    // agreement.
    await button(page).tap()
    await expect(told(page)).toHaveText('用户名或密码错误')
    await expect(name(page)).toHaveValue('resident ')

    await password(page).fill(samplePassword)
    await password(page).press('Enter')
    await expectSignedIn(page, '林晓雯')
  },
)

test('a code sent to the phone signs in once', { tag: '@loose' }, async ({ page, open }) => {
  const signIn = async () => {
    await open(loginPage)
    await page.getByRole('button', { name: '验证码登录' }).tap()
    await page.getByPlaceholder('请输入用户手机').fill('13800000003')
    await agree(page)
  }
  const code = page.getByPlaceholder('手机验证码')

  await signIn()
  await page.getByRole('button', { name: '获取验证码' }).tap()
  await expect(told(page)).toHaveText('验证码已发送')
  // The name matches by a part of it, so the tap works whatever number of seconds stands in front.
  await page.getByRole('button', { name: '秒可重新获取' }).tap()
  await expect(told(page)).toHaveText('倒计时结束后再发送')
  // One digit too many has to be turned down before the true code is tried.
  await code.fill(`${sampleSmsCode}0`)
  await button(page).tap()
  await expect(told(page)).toHaveText('请先输入正确的短信验证码')
  await code.fill(sampleSmsCode)
  // The server receives this sign-in and uses the code up, but the reply is cut off. The same code
  // sent again is therefore spent, and a new one has to be fetched.
  await loseReply(page, /token\/sms/)
  await button(page).tap()
  await expect(told(page)).toContainText('请检查网络')
  await button(page).tap()
  await expect(told(page)).toHaveText('验证码已失效，请重新获取')
  await page.getByRole('button', { name: '获取验证码' }).tap()
  await expect(told(page)).toHaveText('验证码已发送')
  // The code isn't typed again: the field still holds it from before.
  await button(page).tap()
  await expectSignedIn(page, '赵明远')

  // A code that has signed somebody in is refused the second time, and the field keeps it.
  await signIn()
  await code.fill(sampleSmsCode)
  await button(page).tap()
  await expect(told(page)).toHaveText('用户不存在或者验证码错误')
  await expect(code).toHaveValue(sampleSmsCode)
})

/** Where the piece fits: there the picture is the piece, half as bright. */
const findGap = (page: Page) =>
  page.evaluate(async () => {
    const [picture, piece] = await Promise.all(
      ['.verify-picture img', '.verify-slider img'].map(async (selector) => {
        const image = document.querySelector<HTMLImageElement>(selector)!
        // Until an image is decoded its natural size may be 0, and the canvas would have nothing
        // to read.
        await image.decode()
        const { naturalWidth: width, naturalHeight: height } = image
        const canvas = new OffscreenCanvas(width, height).getContext('2d')!
        canvas.drawImage(image, 0, 0)
        return { width, height, data: canvas.getImageData(0, 0, width, height).data }
      }),
    )
    const difference = (x: number) => {
      let sum = 0
      for (let at = 0; at < piece!.data.length; at += 4) {
        // Pixels that aren't fully opaque lie outside the piece or on its soft edge and would blur
        // the comparison.
        if (piece!.data[at + 3] !== 255) continue
        const pixel = at / 4
        // The piece's rows are laid on the same rows of the picture, so only x is searched. With a
        // piece 50 wide, a picture 300 wide and x = 10, pixel 120 is row 2, column 20: (2 * 300 +
        // 10 + 20) * 4 = 2520.
        const below = (Math.floor(pixel / piece!.width) * picture!.width + x + (pixel % piece!.width)) * 4
        // Red alone is compared, being the first of four bytes. A piece value of 200 over 100 in
        // the picture adds nothing.
        sum += Math.abs(picture!.data[below]! - piece!.data[at]! / 2)
      }
      return sum
    }
    const places = Array.from({ length: picture!.width - piece!.width }, (_, x) => x)
    // The smallest sum wins; between equal ones the leftmost place stays.
    return places.reduce((best, x) => (difference(x) < difference(best) ? x : best))
  })

test('after many wrong passwords a puzzle has to be solved', async ({ page, open }) => {
  await open(loginPage)
  await name(page).fill('neighbour')
  await agree(page)
  const slider = page.locator('.verify-slider')
  for (let tries = 0; tries < 5; tries++) {
    await password(page).fill(`wrong${tries}`)
    // The wait begins before the tap so that a quick reply isn't missed, and each refusal is in
    // before the next try.
    const refusal = page.waitForResponse(/oauth\/token/)
    await button(page).tap()
    await refusal
  }
  await password(page).fill(samplePassword)
  await button(page).tap()

  const drag = async (distance: number) => {
    await slider.hover()
    const { x, y, width, height } = (await slider.boundingBox())!
    await page.mouse.down()
    // Several steps give the slider moves in between, as a finger would.
    await page.mouse.move(x + width / 2 + distance, y + height / 2, { steps: 6 })
    await page.mouse.up()
  }
  await expect(slider.locator('img')).toBeInViewport()
  const first = await findGap(page)
  // Thirty pixels short is a deliberate miss. The gap is measured afresh for the second drag,
  // since the puzzle may have changed.
  await drag(first - 30)
  await expect(told(page)).toHaveText('验证失败')
  await expect(slider.locator('img')).toBeInViewport()
  await drag(await findGap(page))
  await expectSignedIn(page, '孙玉珍')
})
