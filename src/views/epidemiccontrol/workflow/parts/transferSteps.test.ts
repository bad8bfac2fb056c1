/*
 * Runs single entries of the step table against a few made-up travellers and checks whom a user
 * sees and who comes next. The people in `all` differ in verdict, receiver and keeper, so one
 * fixture reaches the filters, their fallbacks and the administrator. The later tests cover people
 * who are home already, double transfers, vehicles and copies.
 */
import { expect, test } from 'vitest'
import type { EpidemicPerson } from '@/api/epidemiccontrol/dxpersonnel2'
import { copiesOf, type IsMe, isTold, type Traveller, type Vehicle } from './people'
import { transferSteps } from './transferSteps'

/** Three people: the first meets what was judged, the other two don't; user 7 answers for the first two. */
const all = [
  { id: 'a', qrUserId: 7, sqUserId: 3, to: { mz: true, userId: '21', name: '湖畔酒店' }, keeper: '30' },
  { id: 'b', qrUserId: null, sqUserId: 7, to: { mz: false, userId: '22', name: '书香宾馆' }, keeper: '31' },
  { id: 'c', qrUserId: null, sqUserId: null, to: { mz: false, userId: '', name: null }, keeper: undefined },
].map(({ to, keeper, ...person }) => ({ person, to, keeper }) as unknown as Traveller)

// `b` has no `qrUserId`, so its `sqUserId` 7 answers; `c` has neither, hence the 1 in `[7, 1]`. An
// empty receiver drops out while others remain. Where a user fits nobody, as 9 in 名单确认, all three
// show.
test.each([
  // step, user, whom the user sees, who is next
  ['阳性转运操作1', 9, 'abc', ['21', '22']],
  ['方舱医院确认', 22, 'b', undefined],
  ['名单审核', 9, 'abc', [7, 1]],
  ['名单确认', 7, 'ab', undefined],
  ['名单确认', 9, 'abc', undefined],
  ['居家转运操作2', 9, 'a', [7]],
  ['居家接收操作4', 7, 'a', undefined],
  ['隔离转运操作2', 9, 'bc', ['22']],
  ['隔离接收操作2', 22, 'b', undefined],
  ['研判隔离点或居家', 9, 'abc', [7, 1]],
  ['居家接收操作3', 7, 'b', undefined],
  ['隔离研判操作', 9, 'a', undefined],
  ['隔离转运操作3', 9, 'a', ['21']],
  ['隔离接收操作3', 21, 'a', undefined],
  ['研判居中家或继续隔离', 9, 'abc', ['31']],
  ['继续隔离操作', 31, 'b', undefined],
  ['继续隔离操作', 30, 'abc', undefined],
] as const)('%s shows %s only %s and is followed by %j', (code, user, shown, next) => {
  const { shows, next: handlers } = transferSteps[code]!
  // Ids come as numbers and as texts, so both sides are compared as text; null and empty match
  // nobody.
  const isMe: IsMe = (id) => !!id && String(id) === String(user)
  // A step without `shows` leaves the list whole.
  expect((shows?.(all, isMe) ?? all).map(({ person }) => person.id).join('')).toBe(shown)
  expect(handlers?.(all)).toEqual(next)
})

test('whoever is home already is neither driven nor received there again', () => {
  const [first, ...rest] = all
  const home = { person: { ...first!.person, state: '居家隔离' }, to: { mz: true } }
  const { shows, next } = transferSteps.居家转运操作2!
  const both = [home, { ...rest[0]!, to: { mz: true } }]
  // `b` now meets the condition too but is not home yet, so it alone remains to be driven.
  expect(shows!(both, () => true)).toEqual(both.slice(1))
  expect(next!(both)).toEqual([7])
})

test('nobody is in two transfers at once; whoever is in this one stays in it', () => {
  const people = [{ name: '甲' }, { name: '乙', pointWfId: 5 }] as EpidemicPerson[]
  expect(transferSteps.申请!.refuses!(people, undefined)).toBe('乙已经在转运中，不能同时转运两次')
  // The transfer's own id arrives as a text and still matches the number 5.
  expect(transferSteps.申请!.refuses!(people, '5')).toBeUndefined()
})

test('a vehicle is one as soon as anything was typed of it', () => {
  // 居家转运 alone in `cardBz` doesn't count as typed.
  const told = ['', '居家转运', '负压车'].map((cardBz) => isTold({ cardBrand: '', cardBz } as Vehicle))
  expect(told).toEqual([false, false, true])
})

test('where nobody is in charge the administrator is next, and a copy goes to each level once', () => {
  // `c` has an empty receiver, so nothing is left and 1 steps in.
  expect(transferSteps.隔离转运操作2!.next!(all.slice(2))).toEqual([1])
  const people = [
    { qrUserId: 1, sqUserId: 3 },
    { qrUserId: 2, sqUserId: 3, jdUserId: 4 },
    { qrUserId: null, jdUserId: 5 },
    {},
  ] as EpidemicPerson[]
  // 3 occurs twice and gets one copy; 4 gets none beside 2 and 3, while 5 does.
  expect(copiesOf(people)).toEqual([1, 3, 2, 5])
})
