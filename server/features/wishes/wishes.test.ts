// @vitest-environment node
import { expect, it } from 'vitest'
import type { StepCount, Wish, WishStory } from '../../../src/api/civora/dxwishbusiness'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import identities from '../identities'
import { volunteer } from '../identities/samples'
import menu from '../menu'
import wishes from '.'

/**
 * One server serves all the tests here, so what one changes the next one finds: claimed wishes
 * stay claimed and closed accounts stay closed. The order of the tests matters.
 */
const { server, fetch } = buildServer([identities, menu, wishes])
const call = callsTo(() => fetch, 'civora/dxwishbusiness')
/**
 * Finds a wish of this publisher that still waits at step 10. When none is left, the `!` hides an
 * undefined and reading `id` throws.
 */
const waiting = async (wishType: string, by: string) => {
  const query = `wishType=${wishType}&step=10&releaseUserId=${userOf(by)}`
  return (await call<{ records: Wish[] }>('admin', `GET /page?${query}`)).data.records[0]!.id
}

// The resident is a volunteer, the neighbour a party member who reports to the community.
it.each([
  ['1', 'neighbour', 'resident', 1],
  ['1', 'newcomer', 'newcomer', 1],
  ['1', 'newcomer', 'neighbour', 0],
  ['1', 'neighbour', 'newcomer', 0],
  ['2', 'resident', 'neighbour', 1],
  ['2', 'neighbour', 'newcomer', 1],
  ['2', 'resident', 'resident', 1],
  ['2', 'neighbour', 'resident', 0],
])('what is of kind %s, published by %s, can be claimed by %s: %i', async (kind, by, as, code) => {
  // Each publisher has one wish of the kind waiting, and a successful claim uses it up. So the
  // refused cases stand before the successful one. The resident's request is claimed by nobody
  // here and is left for the next test.
  const id = await waiting(kind, by)
  // Code 0 stands for success, 1 for a refusal.
  expect((await call(as, 'POST /renLing', { id })).code).toBe(code)
  // Nobody claims it a second time.
  if (!code) expect((await call(as, 'POST /renLing', { id })).code).toBe(1)
})

it('lets whoever was taken on as a volunteer claim requests; nobody takes on themselves', async () => {
  const offer = callsTo(() => fetch, 'cityservice/memberbenefitsapply')
  await offer('newcomer', 'POST ', { benefitsId: volunteer })
  const id = (await offer<{ records: { id: number }[] }>('newcomer', 'GET /page')).data.records[0]!.id
  for (const [as, code] of [
    ['newcomer', 1],
    ['lawyer', 1],
    ['director', 0],
  ] as const) {
    // Neither the applicant nor the lawyer can approve the application, but the director can. The
    // claim after it expects the same code, because the newcomer may claim requests only once
    // approved.
    expect((await offer(as, 'PUT ', { id, status: 1 })).code).toBe(code)
    expect((await call('newcomer', 'POST /renLing', { id: await waiting('2', 'resident') })).code).toBe(code)
  }
  // The other desk is closed now, not the way to the wish that was claimed there.
  const open = await callsTo(() => fetch, 'admin/menu/')('newcomer', 'GET getUserTopMenu?routerPath=people_home')
  // The lookbehind keeps the start of the path out of the match. `wishHandle/myIndex` is there
  // because the newcomer claimed the neighbour's wish in the first test and it is still at step
  // 20.
  const desks = JSON.stringify(open).match(/(?<="path":"views\/civora\/)\w+Handle\/\w+/g)
  expect(desks?.toSorted()).toEqual(['volunteerHandle/index', 'wishHandle/myIndex'])
  await offer('director', 'POST ', { benefitsId: volunteer })
  const own = (await offer<{ records: { id: number }[] }>('director', 'GET /page')).data.records[0]!
  // The director approved somebody else above, but is refused for an application of their own.
  expect((await offer('director', 'PUT ', { id: own.id, status: 1 })).code).toBe(1)
})

it('tells the ID number to nobody and the phone number to those who deal with the wish', async () => {
  // The form asks for step 30 and brings an ID number: the wish has to start at 0 all the same,
  // and the number must not come back.
  const form = { wishType: '1', title: '一张书桌', tel: '13800000002', idcard: '153002199001010016', step: 30 }
  const { data: wish } = await call<Wish>('resident', 'POST ', form)
  expect(wish.step).toBe(0)
  expect(wish).not.toHaveProperty('idcard')
  const read = (as: string) => call<WishStory | null>(as, 'POST /getByBusinessAll', { businessId: wish.id })
  // At step 0 the newcomer is neither publisher, claimant nor city staff, so the wish is hidden
  // from them. After the acceptance it can be read, though without the phone number.
  expect((await read('newcomer')).code).toBe(1)
  for (const [as, code] of [
    ['resident', 1],
    ['lawyer', 1],
    ['director', 0],
  ] as const)
    expect((await call(as, 'PUT ', { id: wish.id, step: 10, integralNum: 5 })).code).toBe(code)
  expect((await read('newcomer')).data?.businessInfo).not.toHaveProperty('tel')
  const { businessInfo } = (await read('resident')).data!
  expect(businessInfo.tel).toBe(form.tel)
  expect(businessInfo).not.toHaveProperty('idcard')
  // Part of the title is enough, as the table lists `title` under `like`.
  const counts = await call<StepCount[]>('newcomer', 'POST /getStepNum', { title: '书桌', wishType: '1' })
  expect(counts.data).toEqual([{ step: 10, stepNum: 1 }])
})

it('gives the present number of whoever helps, and looks further when the nearest volunteer has left', async () => {
  const neighbour = server.accounts.byName('neighbour')!
  const newcomer = userOf('newcomer')
  // Replaces all registrations, so that these two are the only volunteers. Their kind may claim
  // wishes but not requests, on which the expectations for type 2 below rest.
  server.table('civora/sqspzyzgl').rows = [neighbour.userId, newcomer].map((createUserId, id) => {
    return { id, createUserId, zyzlx: '2' }
  })
  // Gives the receivers of exactly this text in the order of the table's rows; other messages
  // yield an empty array, which `flatMap` drops.
  const told = (news: string) =>
    server.table('imMessages').rows.flatMap(({ msgContent, userId }) => (msgContent === news ? userId : []))
  const publish = async (wishType: string, title: string) => {
    const { data } = await call<Wish>('resident', 'POST ', { wishType, title, deptId: neighbour.deptId })
    await call('official', 'PUT ', { id: data.id, step: 10 })
    return data
  }
  const data = await publish('1', '收音机')
  // The newcomer could help as well but is not told, because the neighbour belongs to the
  // community that was asked.
  expect(told('“收音机”正在等待认领')).toEqual([neighbour.userId])
  await publish('2', '搬家')
  // With no volunteer for type 2 the clerks of the community are told. Once both accounts are
  // closed, the message for the next request goes to the admin.
  expect(told('“搬家”还没有志愿者，请帮忙联系')).toEqual(['director', 'worker'].map(userOf))
  for (const name of ['director', 'worker']) server.accounts.close(server.accounts.byName(name)!)
  await publish('2', '修灯')
  expect(told('“修灯”还没有志愿者，请帮忙联系')).toEqual([userOf('admin')])

  await call('neighbour', 'POST /renLing', { id: data.id })
  server.accounts.renumber(neighbour, '13911112222')
  const { processInfo } = (await call<WishStory>('resident', 'POST /getByBusinessAll', { businessId: data.id })).data
  // The claim was noted with the old number, so this shows that entries already written are
  // renewed.
  expect(processInfo.at(-1)?.handleUserTel).toBe('13911112222')
  server.accounts.close(neighbour)
  // Closing the claimant's account puts the wish back to step 10 and offers it again. With nobody
  // registered nearby any more, the newcomer is told; the neighbour's message is the one from the
  // first offer.
  expect(told('“收音机”正在等待认领')).toEqual([newcomer, neighbour.userId])
})
