// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { callsTo } from './callsTo'
import { period } from './period'
import { buildServer } from './server'

interface Wish {
  id: number
  title: string
  state: string
  time?: string
  createUserId: number
  reviewed?: string
  keeper?: string
  tel?: string
}

let { server, fetch } = {} as ReturnType<typeof buildServer>

beforeEach(() => {
  ;({ server, fetch } = buildServer([
    (server) => {
      server.get('civora/wish/mine', ({ user }) => user.nickname)
      // Record 1 belongs to user 2, who is the resident below, and the others to user 4. Odd ids
      // are 待认领, even ones 已完成, and the day in `time` equals the id, so expected ids can be read
      // off a query.
      server.table<Wish>('civora/wish', {
        rows: Array.from({ length: 12 }, (_, index) => ({
          title: `心愿No${index + 1}`,
          time: `2027-01-${String(index + 1).padStart(2, '0')} 09:30:12`,
          state: index % 2 ? '已完成' : '待认领',
          createUserId: index === 0 ? 2 : 4,
        })),
        see: 'users',
        add: 'users',
        change: 'owner',
        delete: 'owner',
        fixed: ['reviewed'],
        persons: [['keeper', 'tel']],
        like: ['title'],
        finds: { text: ['title', 'state'] },
        filters: { from: (wish, value) => wish.id >= Number(value), ...period('since', 'until', 'time') },
      })
      server.table('citydata/register', { rows: [{ fullName: '甲' }], see: 'city' })
    },
  ]))
})

/**
 * Takes a function because `fetch` is still undefined here and is replaced before each test.
 */
const call = callsTo<{ total: number; records: Wish[] }>(() => fetch)

// An empty value and a name that no record has narrow nothing, so `title=1` alone finds 1, 10, 11
// and 12. Without `dir` the order is descending, and records of the same state keep their places:
// 2, 4, 6, 8. The end of a period counts to the minute: 09:30:12 still falls within 09:30:00.
it.each([
  { query: '', total: 12, ids: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] },
  { query: 'current=2&size=5', total: 12, ids: [6, 7, 8, 9, 10] },
  { query: 'state=已完成&size=3', total: 6, ids: [2, 4, 6] },
  { query: 'title=1&state=&unknown=1', total: 4, ids: [1, 10, 11, 12] },
  { query: 'keyWord=愿no7', total: 1, ids: [7] },
  { query: 'text=NO7', total: 1, ids: [7] },
  { query: 'since=2027-01-02&until=2027-01-03 09:30:00', total: 2, ids: [2, 3] },
  { query: 'sort=state&size=4', total: 12, ids: [2, 4, 6, 8] },
  { query: 'from=11&createUserId=4', total: 2, ids: [11, 12] },
])('finds $ids with "$query"', async ({ query, total, ids }) => {
  const { data } = await call('resident', `GET civora/wish/page/?${query}`)
  expect([data.total, data.records.map(({ id }: Wish) => id)]).toEqual([total, ids])
  // The same query as a body has to give the same page as in the address.
  const posted = await call('resident', 'POST civora/wish/page', Object.fromEntries(new URLSearchParams(query)))
  expect(posted.data).toEqual(data)
})

it('keeps what a change does not name, and takes owner, id and server fields from nobody', async () => {
  const claimed = { createUserId: 4, id: 1, reviewed: 'yes' }
  const { data } = await call('resident', 'POST civora/wish', { ...claimed, title: '新心愿', state: '待认领' })
  expect(data).toMatchObject({ id: 13, createUserId: 2, title: '新心愿' })
  expect(data).not.toHaveProperty('reviewed')

  // The id comes as text and still finds record 13, since `having` compares ids as strings. The
  // claimed owner and `reviewed` are dropped before anything is written.
  await call('resident', 'PUT civora/wish', { ...claimed, id: '13', state: '已完成' })
  const kept = await call('neighbour', 'GET civora/wish/13')
  expect(kept.data).toMatchObject({ id: 13, createUserId: 2, title: '新心愿', state: '已完成' })
  expect((await call('resident', 'GET civora/wish/page')).data.records[0]?.id).toBe(13)
})

it('keeps what others have changed in a record that is saved as a whole, where the call tells what is new', async () => {
  const whole = { id: 1, title: '心愿1', state: '待认领' }
  // Sends the whole record each time, as a form does that was opened before the others saved.
  // Without a mark all of it counts; an empty `seen` says that the present `updateTime` is unknown
  // to the sender, so only the fields in `changed` do.
  const save = (mark: string, changes: object) => call('resident', `PUT civora/wish${mark}`, { ...whole, ...changes })
  await save('', { title: '路灯' })
  // The old title is sent too but not named as changed, so 路灯 stays. `note` is taken without being
  // named, because the record has no such field yet.
  await save('?seen=&changed=state', { state: '已完成', note: '新' })
  const { data } = await call('resident', 'GET civora/wish/1')
  expect(data).toMatchObject({ title: '路灯', state: '已完成', note: '新' })

  // The phone of whoever is no longer the keeper is set right, and not taken for stored.
  await save('', { keeper: '刘淑芬', tel: '2' })
  // The new phone was meant for 陈建国, but the stored keeper is 刘淑芬. Taking the phone alone would
  // give her his number, so the whole call is refused, the title included.
  const late = await save('?seen=&changed=tel,title', { keeper: '陈建国', tel: '3', title: '灯' })
  expect(late).toMatchObject({ code: 409, msg: '他人刚刚修改了相关的内容（刘淑芬），请核对后再提交' })
  // Of the same keeper, two may say more.
  const both = await save('?seen=&changed=title', { keeper: '刘淑芬', tel: '1', title: '路灯' })
  expect(both.data).toMatchObject({ title: '路灯', tel: '2' })
  // So is the point of whoever knew another address.
  await save('', { lng: 121, lat: 43, address: '和平街1号' })
  await save('?seen=&changed=address', { lng: 120, lat: 42, address: '和平街2号' })
  const others = { keeper: '刘淑芬', tel: '2', lng: 121, lat: 43, address: '和平街1号' }
  // The new address alone would stand beside the stored point, so none of the three fields is
  // taken.
  expect((await call('resident', 'GET civora/wish/1')).data).toMatchObject(others)
})

it('keeps what the server itself has changed in a record since it was opened, and a text that comes back as a number', async () => {
  const wish = server.table<Wish>('civora/wish').find(1)!
  // Changed directly, not by a call. `ownFields` narrows a body only where the record has an
  // `updateTime`, so this change must have brought one by the time the PUT is looked at.
  wish.tel = '2'
  await call('resident', 'PUT civora/wish?seen=&changed=title', { id: 1, title: '路灯', tel: '1' })
  expect(wish).toMatchObject({ title: '路灯', tel: '2' })
  await call('resident', 'PUT civora/wish', { id: '1', tel: 2 })
  expect(wish).toMatchObject({ id: 1, tel: '2' })
})

it('finds records by a value while some go and others come', () => {
  const wishes = buildServer([]).server.table<Wish>('civora/wish')
  for (const createUserId of [2, 4, 2, 2]) wishes.add({ createUserId })
  const own = () => wishes.having('createUserId', 2).map(({ id }) => id)
  expect(own()).toEqual([1, 3, 4])
  // `remove` puts a filtered copy into the index, so the array that this loop goes through stays
  // whole. Records 1 and 4 lie at the two ends of the list.
  for (const { id } of wishes.having('createUserId', 2)) if (id !== 3) wishes.remove(id)
  wishes.add({ createUserId: 2 })
  // Record 5 continues after `lastId` 4, although 4 is gone. Records 5, 3 and 2 are left.
  expect([own(), wishes.find(4), wishes.rows.length]).toEqual([[3, 5], undefined, 3])
})

// The rule `owner` doesn't widen to the administration, so the admin can't delete record 2.
// Whoever may not see a record is told that it doesn't exist. `mine` also fits the pattern
// `civora/wish/:id`, but must reach its own route and not be looked up as an id.
it.each([
  { who: undefined, request: 'GET civora/wish/page', msg: '请先登录' },
  { who: 'resident', request: 'PUT civora/wish', body: { id: 2 }, msg: '您没有权限修改该记录' },
  { who: 'admin', request: 'DELETE civora/wish/2', msg: '您没有权限修改该记录' },
  { who: 'resident', request: 'DELETE civora/wish/1', msg: 'success' },
  { who: 'resident', request: 'GET citydata/register/1', msg: '该记录不存在或已被删除' },
  { who: 'resident', request: 'POST citydata/register', body: {}, msg: '您没有权限添加记录' },
  { who: 'worker', request: 'GET citydata/register/1', msg: 'success' },
  { who: 'resident', request: 'GET civora/wish/mine', msg: 'success' },
])('answers $who: $request with "$msg"', async ({ who, request, body, msg }) => {
  expect((await call(who, request, body)).msg).toBe(msg)
})
