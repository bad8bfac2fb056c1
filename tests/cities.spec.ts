/*
 * Runs the app with the settings of different cities and checks what changes: the fields asked for
 * at registration and the tabs of the event list. The settings come from a script that the page
 * loads at its start, so settle has to be called before open.
 */
import type { Page } from '@playwright/test'
import { sampleSmsCode } from '../src/config/standIn.ts'
import { fill, press } from './support/form.ts'
import { expect, test } from './support/test.ts'

test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

/**
 * Maps each platformSub to the fields it asks for beyond the common ones. A list is a path of
 * choices, a plain string is typed.
 */
const ways: Record<string, Record<string, string[]>> = {
  // Its own department has another number on this server.
  merith: {},
  taskol: { 职业: ['教师'] },
}

function settle(page: Page, settings: object) {
  // JSON is also a valid script literal, so the settings can be written straight into the
  // assignment.
  const body = `window.velmoraSettings = ${JSON.stringify(settings)}`
  return page.route('**/settings.js', (route) => route.fulfill({ contentType: 'text/javascript', body }))
}

for (const [platformSub, more] of Object.entries(ways))
  test(`a newcomer registers in ${platformSub}, without a password, and is signed in`, async ({ page, open }) => {
    await settle(page, { platformSub })
    await open('views/cityservice/member/memberregister/index')
    await fill(page, {
      手机号码: '13911112223',
      姓名: '钱多多',
      身份证号: '153002199001010016',
      所属辖区: ['澜川市', '湖滨区', '柳荫街道', '杨柳社区'],
      ...more,
    })
    await press(page, '获取验证码')
    await fill(page, { 验证码: sampleSmsCode })
    await page.getByRole('checkbox', { name: '我已阅读并接受' }).tap()
    await press(page, '注册')
    await page.getByRole('button', { name: '我的', exact: true }).tap()
    // No sign-in happens in between, so the name can only come from the session that registering
    // has opened.
    await expect(page.getByText('钱多多')).toBeVisible()
  })

test('where nobody rates, all that is done lies under one tab', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await settle(page, { platformSub: 'merith', h5config: true })
  await open('views/cityservice/event/eventinfo/index')
  await page.getByRole('tab', { name: '已完成' }).tap()
  // One of them was rated in the app.
  await expect(page.getByText('共2条')).toBeVisible()
})
