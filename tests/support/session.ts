import type { Page } from '@playwright/test'
import { alike } from '../../src/utils/request/alike.ts'
import { encryption } from '../../src/utils/encryption.ts'
import { clientCredentials, passwordKey, samplePassword } from '../../src/config/standIn.ts'
import { leaveFor } from './view.ts'

async function enter(page: Page, address: string, username: string) {
  const { password } = encryption({ data: { password: samplePassword }, key: passwordKey, param: ['password'] })
  const reply = await page.request.post(
    `${address}/api/auth/oauth/token?randomStr=blockPuzzle&code=&grant_type=password`,
    { form: { username, password, code: '' }, headers: { Authorization: `Basic ${clientCredentials}` } },
  )
  if (!reply.ok()) throw new Error(`Nobody could sign in as ${username}: ${await reply.text()}`)
  return reply.json()
}

/** What somebody does who has no page in the app, such as an office. */
export async function callAs(
  page: Page,
  address: string,
  username: string,
  method: 'GET' | 'POST' | 'PUT' | 'DELETE',
  path: string,
  data?: object,
) {
  const { access_token } = await enter(page, address, username)
  const headers = { Authorization: `Bearer ${access_token}` }
  const reply = await page.request.fetch(`${address}/api/${path}`, { method, headers, data })
  const { code, ...said } = (await reply.json()) as { code: number | string; msg: string; data: unknown }
  return { ...said, code: Number(code) }
}

/** Signs in as one of the sample accounts; the next page opened finds the session in the phone's storage. */
export async function signIn(page: Page, address: string, username: string) {
  const { access_token, refresh_token, user_info } = await enter(page, address, username)
  await leaveFor(page, `${address}/settings.js`)
  await page.evaluate(
    (session) => {
      // What the app keeps of whoever was signed in before.
      localStorage.removeItem('member')
      for (const [key, value] of Object.entries(session)) localStorage.setItem(key, value)
    },
    {
      AccessToken: access_token,
      RefreshToken: refresh_token,
      userId: String(user_info.id),
      tenantId: String(user_info.tenantId),
      // As the app keeps it, however a server writes it.
      userInfo: JSON.stringify(alike(user_info)),
    },
  )
}

/** Signs in on the page where one does. */
export async function fillIn(page: Page, username: string) {
  await page.getByPlaceholder('请输入用户账户').fill(username)
  await page.getByPlaceholder('请输入用户密码').fill(samplePassword)
  await page.getByRole('checkbox', { name: '我已阅读并接受' }).tap()
  await page.getByRole('button', { name: '登录', exact: true }).tap()
}

/** The server forgets the session; the phone does not know yet. */
export async function endSession(page: Page, address: string) {
  const Authorization = `Bearer ${await page.evaluate(() => localStorage.AccessToken)}`
  await page.request.delete(`${address}/api/auth/token/logout`, { headers: { Authorization } })
}
