// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { ImSession } from '../../../src/api/core/immsg'
import type { ReceivedNotice } from '../../../src/api/core/tzgltzjs'
import { deptOf } from '../../city/departments'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import messages from '../messages'
import notices from '.'

// Only the interval is faked, and before the server is built, so its repeated jobs run when a test
// moves the clock, while dates stay real.
vi.useFakeTimers({ toFake: ['setInterval'] })
/**
 * All tests share this server and what earlier ones left in it. The first expects a single notice
 * titled 停电 in the neighbour's inbox, so it has to come before the others that use this title.
 */
const { fetch, server } = buildServer([notices, messages])
const call = callsTo(() => fetch, 'core/')
const page = async (as: string, query: string) =>
  (await call<{ records: ReceivedNotice[] }>(as, `GET tzgltzjs/page?size=100&${query}`)).data.records

const notice = { xxTitle: '停电', xxContet: '明天', categoryId: 1 }

it('reaches the own department at its time, and is nobody else’s business', async () => {
  expect((await call('resident', 'POST tzglnotice', notice)).code).toBe(1)
  const { data } = await call<{ id: number }>('director', 'POST tzglnotice', notice)
  // Same title, but due far in the future. That the search below finds one record and not two
  // shows that it is held back.
  await call('director', 'POST tzglnotice', { ...notice, dsTime: '2999-01-01 08:00:00' })

  expect(await page('neighbour', 'ckry=wo&xxTitle=停电')).toMatchObject([{ xxLyid: data.id, isRead: '未读' }])
  // The publisher sees the record of each receiver, while the neighbour, asking for the same
  // notice, gets just their own. The publisher is not among the receivers.
  const receivers = (await page('director', `xxLyid=${data.id}`)).map(({ jsYrname }) => jsYrname)
  expect(receivers.toSorted()).toEqual(['孙玉珍', '林晓雯', '陈建国'])
  expect(await page('neighbour', `xxLyid=${data.id}`)).toHaveLength(1)
  expect(await page('official', `xxLyid=${data.id}`)).toEqual([])
  expect((await call('official', `GET tzgltzjs/getObjByNotice/${data.id}`)).code).toBe(1)
  expect((await call('official', `GET tzglnotice/${data.id}`)).code).toBe(1)
})

it('is read together with the message that tells of it, once', async () => {
  const unread = async () => {
    const { data } = await call<ImSession[]>('neighbour', 'GET immsg/mymsglist')
    return data.find(({ receiveName }) => receiveName === '通知公告')!.msgNum
  }
  // Without `isPush` a notice reaches the inbox but sends no message, so the notices of the test
  // before do not count here.
  for (const xxTitle of ['停气', '停暖'])
    await call('director', 'POST tzglnotice', { ...notice, xxTitle, isPush: '开' })
  expect(await unread()).toBe(2)
  const [older] = await page('neighbour', 'ckry=wo&xxTitle=停气')
  await call('neighbour', `GET tzgltzjs/updateIsRead/${older!.id}`)
  // Opening it a second time must not take another one off: the count goes from 2 to 1, not to 0.
  await call('neighbour', `GET tzgltzjs/gxck/${older!.id}`)
  expect(await unread()).toBe(1)
})

// With a receipt asked for, opening settles the message alone and the notice stays unread until
// the receipt is given.
it.each([
  ['关', '已读'],
  ['开', '未读'],
])('opened from its message, a notice with the receipt %s is %s', async (isReceipt, isRead) => {
  const xxTitle = `回执${isReceipt}`
  await call('director', 'POST tzglnotice', { ...notice, xxTitle, isReceipt })
  const [opened] = await page('neighbour', `ckry=wo&xxTitle=${xxTitle}`)
  await call('neighbour', `GET tzgltzjs/gxck/${opened!.id}`)
  expect(await page('neighbour', `ckry=wo&xxTitle=${xxTitle}`)).toMatchObject([{ isRead }])
})

it('takes a category that the administration has added, and is a colleague’s once its publisher has left', async () => {
  const { data: kind } = await call<{ id: number }>('admin', 'POST tzglcategory', { categoryName: '招聘' })
  const { data } = await call<{ id: number }>('staff22', 'POST tzglnotice', { ...notice, categoryId: kind.id })
  expect((await call('staff21', `GET tzglnotice/${data.id}`)).code).toBe(1)
  // Closing the account hands its notices to a colleague, so staff21 now finds the one that was
  // refused to them just before.
  server.accounts.close(server.accounts.byName('staff22')!)
  const { data: own } = await call<{ records: object[] }>('staff21', 'GET tzglnotice/page')
  expect(own.records).toMatchObject([{ id: data.id }])

  const deputy = server.accounts.add({ username: 'deputy', roles: ['ROLE_ADMIN'], deptId: deptOf('澜川市') })
  const { data: wide } = await call<{ id: number }>(deputy.userId, 'POST tzglnotice', notice)
  server.accounts.close(deputy)
  expect((await call('admin', `GET tzglnotice/${wide.id}`)).code).toBe(0)
})

it('reaches many people some at a time, and each of them once', async () => {
  // With those who live there already, this makes more than two portions of 100, so the interval
  // has several to work through.
  for (let index = 0; index < 250; index++)
    server.accounts.add({ username: `p${index}`, deptId: deptOf('石桥村'), roles: ['ROLE_PEOPLE'] })
  const { data } = await call<{ id: number }>('staff35', 'POST tzglnotice', notice)
  const told = () => server.table('core/tzgltzjs').rows.filter(({ xxLyid }) => xxLyid === data.id)
  // The request itself serves the first portion only.
  expect(told()).toHaveLength(100)
  vi.advanceTimersByTime(10_000)
  // `published` is set once a last portion finds nobody left, so waiting for it means that
  // everybody has been reached.
  await vi.waitFor(() => expect(server.table('core/tzglnotice').find(data.id)).toMatchObject({ published: true }))
  expect(new Set(told().map(({ jsYrid }) => jsYrid)).size).toBe(told().length)
  expect(told().length).toBeGreaterThan(250)

  await call('staff35', 'POST tzglnotice/cuiban', { id: data.id })
  const urged = () => server.table('imMessages').rows.filter(({ msgContent }) => msgContent === '请尽快阅读：停电')
  // Urging goes by the same portions: 100 at once, the others with the next run of the interval.
  expect(urged()).toHaveLength(100)
  vi.advanceTimersByTime(10_000)
  await vi.waitFor(() => expect(urged()).toHaveLength(told().length))
})
