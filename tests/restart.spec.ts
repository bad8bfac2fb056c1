import { clientCredentials, passwordKey, samplePassword, sampleSmsCode } from '../src/config/standIn'
import { encryption } from '../src/utils/encryption'
import { startServer } from './support/server'
import { expect, test } from './support/test'

let address = ''

async function call(request: string, body?: object, token?: string) {
  const [method, path] = request.split(' ')
  const authorization = token ? `Bearer ${token}` : `Basic ${clientCredentials}`
  const response = await fetch(`${address}/api/${path}`, {
    method,
    headers: { Authorization: authorization },
    body: body instanceof FormData || body instanceof URLSearchParams || !body ? body : JSON.stringify(body),
  })
  const reply = await response.json()
  if (!response.ok || reply.code === 1) throw new Error(`${request}: ${reply.msg}`)
  return reply
}

async function signIn(username: string, password = samplePassword): Promise<string> {
  const sent = encryption({ data: { username, password }, key: passwordKey, param: ['password'] })
  const form = new URLSearchParams({ ...sent, code: '' })
  return (await call('POST auth/oauth/token?grant_type=password', form)).access_token
}

const phone = '13911112222'

/** Answers the token of a new account. */
async function register() {
  await call(`GET admin/mobile/register/${phone}`)
  const person = { phone, nickname: '钱多多', idcard: '153002199001010016', deptId: 74, sfzfj: '[]' }
  const secrets = { password: 'Neu#71heit', cpassword: 'Neu#71heit', smsCode: sampleSmsCode }
  await call('POST cityservice/memberinfo/newregister', { ...person, ...secrets })
  return signIn(phone, 'Neu#71heit')
}

/** Answers the address of the photo. */
async function report(token: string) {
  const form = new FormData()
  form.append('file', new Blob(['a photo']), 'photo.png')
  const { data } = await call('POST admin/sys-file/upload', form, token)
  const { url: fileUrl, userId: upRyId, userName: upRyName, upTime } = data
  const { config } = (await call('GET core/workflowywmain/getconfig?wfCode=event_mssx', undefined, token)).data
  const { ywStream } = (
    await call(
      'POST core/workflowywmain/ywsave',
      {
        wfId: config.id,
        formData: JSON.stringify({ description: '井盖破损' }),
        ywAttachfiles: [{ groupName: '现场照片', fileUrl, upRyId, upRyName, upTime }],
      },
      token,
    )
  ).data
  await call('POST core/workflowywmain/nextstream', { id: ywStream.id }, token)
  return fileUrl
}

const talk = { receiveType: '好友聊天', receiveCode: '2_4' }
const write = (token: string, msgContent: string) =>
  call('POST core/immsg/sendchat', { ...talk, msgType: '文本', msgContent }, token)
async function readBy(token: string): Promise<string[]> {
  const { data } = await call(`GET core/immsg/mymsginfolist?${new URLSearchParams(talk)}`, undefined, token)
  return data.map(({ msgContent }: { msgContent: string }) => msgContent).sort()
}

test('what was answered is there after the server was killed in the middle of work', async () => {
  const file = test.info().outputPath('city.sqlite')
  let server = await startServer(file)
  address = server.address
  const newcomer = await register()
  const photo = await report(newcomer)
  const neighbour = await signIn('neighbour')
  const chosen = { password: samplePassword, newpassword1: 'Noch#8neuer', newpassword2: 'Noch#8neuer' }
  await call('PUT admin/user/editpass', chosen, neighbour)

  const resident = await signIn('resident')
  const answered: string[] = []
  const texts = Array.from({ length: 20 }, (_, index) => `第${index + 1}条`)
  await Promise.allSettled(
    texts.map(async (text) => {
      await write(resident, text)
      answered.push(text)
      if (answered.length === 8) server.stop('SIGKILL')
    }),
  )

  server = await startServer(file)
  address = server.address
  const [event] = (await call('GET cityservice/eventinfo/page?wode=1', undefined, newcomer)).data.records
  expect(event).toMatchObject({ description: '井盖破损', taskGroup: '吹哨', createUserName: '钱多多' })
  const { data: instance } = await call(`GET core/workflowywmain/getywconfig/${event.mainId}`, undefined, newcomer)
  expect(instance.ywAttachfiles).toMatchObject([{ fileUrl: photo }])
  expect(await (await fetch(`${address}/api${photo}`)).text()).toBe('a photo')

  await expect(signIn('neighbour')).rejects.toThrow('用户名或密码错误')
  const again = await signIn('neighbour', 'Noch#8neuer')
  const { data: conversations } = await call('GET core/immsg/mymsglist', undefined, again)
  const kept = await readBy(again)
  expect(conversations).toContainEqual(expect.objectContaining({ ...talk, msgNum: kept.length }))
  expect(kept).toEqual(expect.arrayContaining(answered))
  expect(await readBy(resident)).toEqual(kept)
  server.stop()
})
