// @vitest-environment node
import { createServer, type Server as HttpServer } from 'node:http'
import { type AddressInfo, connect } from 'node:net'
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { WebSocket } from 'ws'
import type { TopMenuItem } from '../src/api/admin/menu'
import type { CardButton, CardEntry } from '../src/components/home/cards'
import { deployments } from '../src/config/deployments'
import { clientCredentials, passwordKey, samplePassword, sampleSmsCode } from '../src/config/standIn'
import { encryption } from '../src/utils/encryption'
import { listener, upgrade } from './app'

let http: HttpServer
let address = ''

beforeAll(async () => {
  http = createServer(listener).on('upgrade', upgrade).listen(0)
  address = `127.0.0.1:${(http.address() as AddressInfo).port}/api/`
  // The first call waits until all features are read, which takes its time on a busy machine.
  await call('POST test/reset')
}, 60_000)
afterAll(() => void http.close())
beforeEach(() => call('POST test/reset'))

async function call(request: string, body?: BodyInit | object, token = '', headers = {}) {
  const [method, path] = request.split(' ')
  const ready = body === undefined || body instanceof FormData || body instanceof URLSearchParams
  const response = await fetch(`http://${address}${path}`, {
    method,
    headers: { ...(token && { Authorization: `Bearer ${token}` }), ...headers },
    body: ready ? body : JSON.stringify(body),
  })
  return { status: response.status, ...(await response.json()) }
}

const asApp = { Authorization: `Basic ${clientCredentials}` }

function signIn(username: string, password = samplePassword) {
  const sent = encryption({ data: { username, password }, key: passwordKey, param: ['password'] })
  const form = new URLSearchParams({ ...sent, code: '' })
  return call('POST auth/oauth/token?grant_type=password', form, '', asApp)
}
const tokenOf = async (username: string) => (await signIn(username)).access_token as string

describe('session', () => {
  it('begins with the right password, goes on with a refresh and ends with the logout', async () => {
    const refused = await signIn('resident', 'wrong')
    expect(refused).toMatchObject({ status: 500, msg: '用户名或密码错误' })

    const first = await signIn('resident')
    expect(first.user_info).toMatchObject({ id: 2, nickname: '林晓雯', deptId: 71, orgaId: 31 })
    expect(first.user_info.authorities).toContainEqual({ authority: 'DXROLE_REALNAME' })

    const refresh = () =>
      call(`POST auth/oauth/token?grant_type=refresh_token&refresh_token=${first.refresh_token}`, undefined, '', asApp)
    const second = await refresh()
    for (const { access_token } of [first, second])
      expect(await call('GET admin/user/info', undefined, access_token)).toMatchObject({ status: 200, code: 0 })

    await call('DELETE auth/token/logout', undefined, second.access_token)
    for (const path of ['admin/user/info', 'core/tzgltzjs/page'])
      expect((await call(`GET ${path}`, undefined, first.access_token)).status).toBe(424)
    expect((await call('DELETE auth/token/logout', undefined, first.access_token)).status).toBe(200)
    expect((await refresh()).status).toBe(424)
    expect((await call('GET admin/user/info')).status).toBe(401)
  })

  it('begins with a code that was sent to the phone, once', async () => {
    const mobile = `SMS@13800000002:${sampleSmsCode}`
    const enter = () =>
      call('POST auth/mobile/token/sms', new URLSearchParams({ mobile, grant_type: 'mobile' }), '', asApp)
    expect((await enter()).status).toBe(401)
    await call('GET admin/mobile/13800000002')
    expect((await enter()).user_info.username).toBe('resident')
    expect((await enter()).status).toBe(401)
  })

  it('takes the new password after a change, on this account alone', async () => {
    const token = await tokenOf('neighbour')
    const form = { password: samplePassword, newpassword1: 'Noch#8neuer', newpassword2: 'Noch#8neuer' }
    expect(await call('PUT admin/user/editpass', { ...form, password: 'wrong' }, token)).toMatchObject({ code: 1 })
    expect(await call('PUT admin/user/editpass', form, token)).toMatchObject({ code: 0 })
    expect((await signIn('neighbour')).status).toBe(500)
    expect((await signIn('neighbour', 'Noch#8neuer')).status).toBe(200)
    expect((await signIn('resident')).status).toBe(200)
  })
})

function upload(name: string, text: string, headers = {}) {
  const form = new FormData()
  form.append('file', new Blob([text]), name)
  return call('POST admin/sys-file/upload', form, '', headers)
}

it('registers a resident whose name is verified and told to the phone', async () => {
  const phone = '13911112222'
  const { data: photo } = await upload('钱多多 153002199001010016.png', 'photo', asApp)
  const sfzfj = JSON.stringify([photo])
  const form = { phone, nickname: '钱多多', idcard: '153002199001010016', deptId: 74, sfzfj }
  const password = { password: 'Neu#71heit', cpassword: 'Neu#71heit', roles: ['ROLE_ADMIN'], smrzState: '认证成功' }
  const register = () =>
    call('POST cityservice/memberinfo/newregister', { ...form, ...password, smsCode: sampleSmsCode })
  expect(await register()).toMatchObject({ code: 1, msg: '验证码已失效，请重新获取' })
  await call(`GET admin/mobile/register/${phone}`)
  expect(await register()).toMatchObject({ code: 0 })

  const { access_token: token, user_info: user } = await signIn(phone, 'Neu#71heit')
  expect(user.authorities).toEqual([{ authority: 'ROLE_3' }, { authority: 'DXROLE_PEOPLE' }])
  const socket = new WebSocket(`ws://${address}core/ws/info?access_token=${token}`)
  const told = await new Promise((resolve) => socket.on('message', (data) => resolve(String(data))))
  expect(told).toBe('{"type":"smrz"}')
  socket.close()
  const { data } = await call(`GET cityservice/memberinfo/memberByUserId/${user.id}`, undefined, token)
  expect(data.smrzState).toBe('认证成功')
})

it('keeps staff in their department when they move house', async () => {
  const token = await tokenOf('worker')
  expect(await call('PUT cityservice/memberinfo/updateXiaquById', { deptId: 88 }, token)).toMatchObject({ code: 0 })
  const { data } = await call('GET cityservice/memberinfo/infoByUserId/5', undefined, token)
  expect(data).toMatchObject({ deptId: 88, orgaId: 4 })
  expect((await call('GET admin/user/info', undefined, token)).data.sysDept.name).toBe('杨柳社区')
})

it('lets nobody listen to pushed messages without a session, and outlives whoever tries', async () => {
  const { hostname, port } = new URL(`http://${address}`)
  const head = 'Connection: Upgrade\r\nUpgrade: websocket\r\n\r\n'
  for (const path of ['//', '/api/core/ws/info?access_token=old']) {
    const line = connect(Number(port), hostname)
    line.write(`GET ${path} HTTP/1.1\r\nHost: x\r\n${head}`)
    await new Promise((resolve) => line.once('data', resolve))
    line.resetAndDestroy()
  }
  const socket = new WebSocket(`ws://${address}core/ws/info?access_token=guess`)
  expect(await new Promise((resolve) => socket.on('error', ({ message }) => resolve(message)))).toContain('401')
})

describe('files', () => {
  it.each([
    { name: '照片.PNG', type: 'image/png', disposition: /^inline/ },
    { name: '页面.html', type: 'application/octet-stream', disposition: /^attachment/ },
    { name: 'drawing.svg', type: 'application/octet-stream', disposition: /^attachment/ },
  ])('hands $name out as $type', async ({ name, type, disposition }) => {
    const { data } = await upload(name, '<script>1</script>', asApp)
    expect(data).toMatchObject({ originName: name, fileSize: 18 })
    const file = await fetch(`http://${address.slice(0, -1)}${data.url}`, { headers: { Range: 'bytes=1-6' } })
    expect(file.status).toBe(206)
    expect(await file.text()).toBe('script')
    expect(file.headers.get('content-type')).toBe(type)
    expect(file.headers.get('content-disposition')).toMatch(disposition)
    expect(file.headers.get('x-content-type-options')).toBe('nosniff')
  })

  it('takes none from strangers', async () => {
    expect((await upload('a.png', 'x')).status).toBe(401)
  })

  it.each([
    { attachments: 'http://stranger.example/a.png', code: 1 },
    { attachments: '/a.png|https://stranger.example/a.png', code: 1 },
    { attachments: '[{"url":"https://stranger.example/a.png"}]', code: 1 },
    { attachments: '[{"url":"/admin/sys-file/velmora/a.png"}]', code: 0 },
    { content: '请看https://stranger.example/', code: 0 },
  ])('lie here, not with strangers: %j', async ({ code, ...fields }) => {
    const token = await tokenOf('resident')
    expect((await call('POST core/servicefeedback', { category: '1', ...fields }, token)).code).toBe(code)
    const attachments = `http://${address}admin/sys-file/velmora/a.png`
    expect((await call('POST core/servicefeedback', { attachments }, token)).code).toBe(0)
  })
})

it('disturbs the next call on request', async () => {
  await call('POST test/disturb', { method: 'GET', path: 'admin/dept/', msg: '维护中', status: 503 })
  expect(await call('GET admin/dept/74')).toMatchObject({ status: 503, msg: '维护中' })
  expect(await call('GET admin/dept/74')).toMatchObject({ status: 200, data: { name: '晨光社区' } })
})

it.each(Object.values(deployments).flatMap(Object.keys))('%s offers everybody each thing once', async (platformSub) => {
  for (const who of ['resident', 'worker', 'official', 'lawyer', 'admin']) {
    const token = await tokenOf(who)
    const ask = (path: string) => call(`GET ${path}`, undefined, token, { platformSub })
    const menu: TopMenuItem[] = (await ask('admin/menu/getUserTopMenu?routerPath=people_home')).data
    const apps = menu.flatMap(({ children }) => children!)
    const cards: CardEntry[] = JSON.parse((await ask('core/componentwelcomeapp/getinfo/1')).data.welcomeConfig)
    const of = (code: string) => cards.filter(({ componentCode }) => componentCode === code)
    const tiles = ['cardBtn', 'cardBtnMin']
      .flatMap(of)
      .flatMap(({ componentConfig }) => componentConfig!.showMenu as CardButton[])
    for (const offered of [
      apps.map(({ label }) => label),
      apps.map(({ path }) => path),
      [...tiles.map(({ clickLink }) => clickLink), ...(of('menu')[0]!.componentConfig!.menuIds as string[])],
    ])
      expect(offered.filter((one, place) => offered.indexOf(one) < place)).toEqual([])
  }
})
