/*
 * Runs `useConversation` against a pretended server: `kept` is what it has, and the mocked calls
 * answer from that. Each test begins with conversation A open and 6 to 25 loaded, the newest 20 of
 * 25. Pushes go through the real event bus, so stopping the scope afterwards is what takes the
 * listeners off before the next test.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type EffectScope, effectScope } from 'vue'
import { type ImDelivery, type ImMessage, imMsgApi } from '@/api/core/immsg'
import { emit } from '@/platform/events'
import { useConversation } from './useConversation'

vi.mock('@/core/messages', () => ({ marksRead: <Reply>(call: Reply) => call }))

const conversation = (receiveCode: string) => ({ receiveType: '好友聊天', receiveCode, receiveName: receiveCode })
const message = (id: number, receiveCode = 'A', msgState = '1') =>
  ({ id, msgState, ...conversation(receiveCode) }) as unknown as ImMessage
const push = (one: ImMessage) =>
  emit('receiveChat', { imMsgInfo: one, imMsgReceive: one, imMsgSend: {} } as unknown as ImDelivery)

/** What the server has of each conversation, the newest last. */
let kept: ImMessage[]
const range = (first: number, last: number, code?: string) =>
  Array.from({ length: last - first + 1 }, (_, index) => message(first + index, code))

let scope: EffectScope
let chat: ReturnType<typeof useConversation>
const shown = () => chat.messages.value.map(({ id, msgState }) => (msgState === '0' ? `(${id})` : `${id}`)).join(' ')

beforeEach(async () => {
  kept = range(1, 25)
  vi.spyOn(imMsgApi, 'myMsgInfo').mockResolvedValue({ code: 0, data: { receiveName: '', showChat: true } })
  // Pages come newest first and end strictly below `maxId`: asked with 6, it gives 5 down to 1.
  vi.spyOn(imMsgApi, 'myMsgInfoList').mockImplementation(async ({ receiveCode }, maxId = Infinity) => {
    const data = kept.filter((one) => one.receiveCode === receiveCode && Number(one.id) < Number(maxId))
    return { code: 0, data: data.toReversed().slice(0, 20) }
  })
  scope = effectScope()
  chat = scope.run(useConversation)!
  await chat.open(conversation('A'))
})
afterEach(() => {
  scope.stop()
  vi.restoreAllMocks()
})

// The older page holds only five messages, less than a full one, so `more` turns false.
test('older messages come before the others until there are no more, also while the newest are renewed', async () => {
  expect(shown()).toMatch(/^6 .* 25$/)
  const older = chat.loadOlder()
  await chat.renew()
  await older
  expect(shown()).toMatch(/^1 2 .* 24 25$/)
  expect(chat.more.value).toBe(false)
})

test('a few missed messages fill in; after many the list begins anew', async () => {
  await chat.loadOlder()
  kept.push(...range(26, 30))
  push(message(30))
  await chat.renew()
  expect(shown()).toMatch(/^1 2 .* 29 30$/)

  // The page now reaches from 60 down to 41, past 30, the last id known to be complete, so the
  // list is emptied first. The push of 60 must not raise that mark while the page is on its way,
  // or the gap would go unnoticed.
  kept.push(...range(31, 60))
  const renewed = chat.renew()
  push(message(60))
  await renewed
  expect(shown()).toMatch(/^41 .* 60$/)
  expect(chat.more.value).toBe(true)
})

test('news of a matter takes the place of the older one, also when it was missed', async () => {
  const news = (id: number) => ({ ...message(id, 'B'), businessId: 7 })
  kept.push(news(100), message(101, 'B'))
  await chat.open(conversation('B'))
  kept.push(news(102))
  await chat.renew()
  expect(shown()).toBe('101 102')
})

// The page still has 25 unchanged, so the pushes are put in again after it. 2 stays out: it is
// older than 6, and what lies between is not loaded.
test('what happens while the page is on its way is not undone by it', async () => {
  const renewed = chat.renew()
  push(message(25, 'A', '0'))
  push(message(26))
  push(message(2, 'A', '0'))
  await renewed
  expect(shown()).toMatch(/^6 .* 24 \(25\) 26$/)
})

// The first reply fails on its question number, the second because `current` has changed, and the
// push because it belongs to A.
test('late replies do not reach the next conversation', async () => {
  kept.push(...range(100, 101, 'B'))
  void chat.renew()
  void chat.loadOlder()
  void chat.open(conversation('B'))
  push(message(26))
  await flushPromises()
  expect(shown()).toBe('100 101')
})
