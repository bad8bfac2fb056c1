// @vitest-environment node
import { expect, it } from 'vitest'
import { userOf } from '../city/people'
import type { Account } from './accounts'
import { callsTo } from './callsTo'
import { buildServer } from './server'

/**
 * Two tables with states are driven through real calls, `wish` through a whole life and `case`
 * through its beginnings only. A move without `from` creates a record, one without `to` edits it
 * where it stands, and `by` says who may. The first test follows one wish from 0 over 10 and 20 to
 * 30, so each call relies on the state that the one before left.
 */
interface Wish {
  id: number
  step: number
  title: string
  tel?: string
  createUserId: number
  handleUserId?: number
  handleExplain?: string
}

const told: string[] = []
/**
 * As a `by` rule it compares the record with the user, so only the one who claimed the wish may
 * finish it.
 */
const claimed = ({ handleUserId }: Wish, { userId }: Account) => handleUserId === userId

const { fetch } = buildServer([
  (server) => {
    const wishes = server.table<Wish>('wish', {
      see: 'users',
      states: {
        field: 'step',
        notify: ({ createUserId }, text) => told.push(`${createUserId} ${text}`),
        moves: [
          { to: 0, by: 'users', sets: ['title', 'tel'] },
          { from: 0, to: 10, by: 'staff' },
          { from: 0, to: 'gone', by: 'owner' },
          { from: 10, to: 20, by: 'users', adds: (_, { userId }) => ({ handleUserId: userId }), tell: '已认领' },
          { from: 20, to: 30, by: claimed, sets: ['handleExplain'] },
          { from: 20, by: 'owner', sets: ['tel'] },
          { from: 30, to: 30, by: 'owner' },
        ],
      },
    })
    server.table<Wish>('case', {
      see: 'users',
      states: {
        field: 'step',
        moves: [
          { to: 1, by: 'users', sets: ['title'], adds: ({ id }) => ({ handleExplain: `N${id}` }) },
          { to: 3, by: 'staff', sets: ['title'] },
          { to: 5, by: ({ title }) => title === '急' },
        ],
      },
    })
    // Takes nothing but the id from the body; the state is fixed here and the claimant comes from
    // the move's `adds`, so a caller can't claim for somebody else.
    server.post('wish/claim', (call) => wishes.change(call, { id: call.body<Wish>().id, step: 20 }))
  },
])

const call = callsTo<Wish>(() => fetch)

it('takes a record from state to state, each step by those who may, and sets nothing else', async () => {
  const changed = '该记录的状态已改变，请返回后重新打开'
  const barred = '您没有权限进行此操作'

  // The body asks for step 30 and an explanation, but the only creating move leads to 0 and sets
  // `title` and `tel`; the rest is dropped.
  const { data } = await call('resident', 'POST wish', { title: '一辆轮椅', step: 30, handleExplain: '已送到' })
  expect(data).toMatchObject({ title: '一辆轮椅', step: 0, createUserId: 2 })
  expect(data).not.toHaveProperty('handleExplain')
  const { id } = data
  const put = (as: string, body: object) => call(as, 'PUT wish', { id, ...body })

  // The wish is still at 0 and a claim starts from 10, hence the answer about the state. The next
  // call has a fitting move, but one for staff.
  expect((await call('neighbour', 'POST wish/claim', { id })).msg).toBe(changed)
  expect((await put('neighbour', { step: 10 })).msg).toBe(barred)
  await put('worker', { step: 10, title: '别的' })
  expect((await call('resident', `DELETE wish/${id}`)).msg).toBe(changed)

  expect((await call('neighbour', 'POST wish/claim', { id })).data).toMatchObject({
    title: '一辆轮椅',
    step: 20,
    handleUserId: userOf('neighbour'),
  })
  // Who decides at the same time comes too late, though the record is where the body wants it.
  expect((await call('newcomer', 'POST wish/claim', { id })).msg).toBe(changed)
  expect(told).toEqual(['2 已认领'])

  expect((await put('newcomer', { step: 30 })).msg).toBe(barred)
  // Without a step this is the owner's edit at 20, which sets only `tel`: the new title is ignored
  // without a refusal.
  expect((await put('resident', { title: '别的', tel: '110' })).data).toMatchObject({
    title: '一辆轮椅',
    tel: '110',
    step: 20,
  })
  expect((await put('neighbour', { step: 30, handleExplain: '已送到' })).data).toMatchObject({ step: 30 })
  expect((await put('neighbour', { step: 30, handleExplain: '放在门口' })).msg).toBe(changed)
  // What one could have written before it was done.
  expect((await put('resident', { tel: '119' })).msg).toBe(changed)

  // Nobody decides on their own, at work or not.
  for (const as of ['resident', 'worker']) {
    // The resident fails the `staff` rule anyway; the worker, who could move the resident's wish
    // to 10 above, is barred only because this one is their own.
    const own = await call(as, 'POST wish', { title: '一盆花' })
    expect((await call(as, 'PUT wish', { id: own.data.id, step: 10 })).msg).toBe(barred)
  }
})

it('a new record begins in the state that is asked for, for those who may', async () => {
  const add = (as: string, body: object) => call(as, 'POST case', body)
  expect((await add('worker', { title: '一', step: 3 })).data.step).toBe(3)
  // Without a step the first creating move applies. `adds` already knows the new id: this is the
  // second case, hence `N2`.
  expect((await add('worker', { title: '一' })).data).toMatchObject({ step: 1, handleExplain: 'N2' })
  expect((await add('resident', { title: '一', step: 3 })).msg).toBe('您没有权限进行此操作')
  // The rule for step 5 looks at the title that was sent, so the same resident who was barred from
  // 3 gets in with this one. No move leads to 4, so the last call stores nothing it could give
  // back.
  expect((await add('resident', { title: '急', step: 5 })).data.step).toBe(5)
  expect((await add('resident', { title: '一', step: 4 })).data).toBeNull()
})
