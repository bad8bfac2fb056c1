import { sampleSmsCode } from '../src/config/standIn.ts'
import { fill, press } from './support/form.ts'
import { expect, test } from './support/test.ts'

test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

const ways: Record<string, Record<string, string[]>> = {
  // Its own department has another number on this server.
  merith: {},
  taskol: { 职业: ['教师'] },
}

for (const [platformSub, more] of Object.entries(ways))
  test(`a newcomer registers in ${platformSub}, without a password, and is signed in`, async ({ page, open }) => {
    const body = `window.velmoraSettings = ${JSON.stringify({ platformSub })}`
    await page.route('**/settings.js', (route) => route.fulfill({ contentType: 'text/javascript', body }))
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
    await expect(page.getByText('钱多多')).toBeVisible()
  })
