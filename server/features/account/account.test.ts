// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { sampleSmsCode as smsCode } from '../../../src/config/standIn'
import { deptOf } from '../../city/departments'
import { callsTo } from '../../core/callsTo'
import { buildServer, type Server } from '../../core/server'
import memberFeature from '../member'
import accountFeature from '.'

/**
 * Built anew before each test, so numbers registered in one test are not taken in the next.
 */
let server: Server
let fetch: ReturnType<typeof buildServer>['fetch']
beforeEach(() => ({ server, fetch } = buildServer([accountFeature, memberFeature])))

/**
 * Takes a getter, since `fetch` is still unset here and is replaced before each test.
 */
const callAs = callsTo(() => fetch)
const call = async (request: string, body?: object, userId?: number) => (await callAs(userId, request, body)).msg

/**
 * Ends with the refusal of the first call if there is one, so a taken number shows its own text
 * and no person is posted.
 */
async function register(phone: string) {
  const sent = await call(`GET admin/mobile/register/${phone}`)
  if (sent !== 'success') return sent
  const person = { phone, smsCode, nickname: '钱多多', idcard: '153002199001010016', deptId: deptOf('杨柳社区') }
  return call('POST cityservice/memberinfo/newregister', person)
}

const phone = '13911110001'

it.each([
  ['has another one now', 'editphone', { phone: '13911110002', smsCode }],
  ['has closed the account', 'editlockFlag', { lockFlag: 9 }],
])('a number registers anew once its holder %s', async (_, path, change) => {
  expect(await register(phone)).toBe('success')
  const { userId } = server.accounts.byPhone(phone)!
  expect(await register(phone)).toBe('该手机号已被其他账号使用')

  // Needed for the change of number only; closing the account does not look at a code.
  await call('GET admin/mobile/bindPhone/13911110002', undefined, userId)
  expect(await call(`PUT admin/user/${path}`, change, userId)).toBe('success')
  expect(await register(phone)).toBe('success')
  // The number leads to a new account, not back to the one that had it.
  expect(server.accounts.byNameOrPhone(phone)!.userId).not.toBe(userId)
})

it('the only administrator stays, since nobody could take over', async () => {
  const { userId, ...admin } = server.accounts.byName('admin')!
  const close = () => call('PUT admin/user/editlockFlag', { lockFlag: 9 }, userId)
  expect(await close()).toContain('唯一的系统管理员')
  // A copy under another name and number keeps the roles, so the first administrator is no longer
  // the only one.
  server.accounts.add({ ...admin, username: 'admin2', phone })
  expect(await close()).toBe('success')
})
