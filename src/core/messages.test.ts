/*
 * Checks the unread badge and the session list while pushes, loads and chat visits overlap. Before
 * each test a signed-in user follows messages and the first list settles, with 3 unread in the
 * pinned A and 95 in B. Pushes go straight into the handler that followMessages gave the mocked
 * channel, so they take the path of real deliveries. The list and its counters are module state,
 * so each test ends the following it began.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ImDelivery, imMsgApi, type ImSession } from '@/api/core/immsg'
import type { UserInfo } from '@/api/auth'
import { on } from '@/platform/events'
import { pages } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { compareIds, friendKey, withNewest } from './conversations'
import { enterChat, followMessages, leaveChat, loadSessions, lookAway, sessions } from './messages'
import { openPushChannel, type PushMessage } from './pushChannel'

// The mocked channel answers a function because end() calls it as close.
vi.mock('./pushChannel', () => ({ openPushChannel: vi.fn(() => () => {}) }))
vi.mock('@/platform/player', () => ({ createPlayer: () => ({ play: vi.fn() }) }))

const session = (receiveCode: string, msgNum = 0, msgIstop: number | string = 0) =>
  ({ receiveType: '好友聊天', receiveCode, receiveName: receiveCode, msgNum, msgIstop }) as ImSession
const reply = <Data>(data: Data) => ({ code: 0, msg: '', data })

const badge = () => pages.badges[1]
const push = (imMsgInfo: ImSession) => {
  const info = { imMsgInfo } as ImDelivery
  vi.mocked(openPushChannel).mock.lastCall![0]({ type: 'msg', info } satisfies PushMessage)
}
/** The next list is asked for and answered when the test says so. */
function heldList() {
  let answer!: (list: ImSession[]) => void
  const list = new Promise<ImSession[]>((resolve) => (answer = resolve))
  // Only the next call gets this promise; later ones fall back to the list set in beforeEach.
  vi.mocked(imMsgApi.myMsgList).mockReturnValueOnce(list.then(reply))
  return answer
}
let end: () => void

beforeEach(async () => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 2 } as UserInfo
  vi.spyOn(imMsgApi, 'read').mockResolvedValue(reply(null))
  vi.spyOn(imMsgApi, 'myMsgList').mockResolvedValue(reply([session('A', 3, 1), session('B', 95)]))
  end = followMessages()
  await flushPromises()
})
afterEach(() => {
  end()
  vi.restoreAllMocks()
})

test('news comes behind what is pinned, news of a pinned conversation to the very top', () => {
  // msgIstop comes as number or text, so '1' must count as pinned and '0' as not.
  const [A, B] = [session('A', 0, 1), session('B', 0, '1')]
  const [C, D] = [session('C'), session('D', 0, '0')]
  const codes = (list: ImSession[]) => list.map(({ receiveCode }) => receiveCode).join('')
  expect(codes(withNewest([A, B, C, D], session('D')))).toBe('ABDC')
  expect(codes(withNewest([A, B, C], session('B', 0, 1)))).toBe('BAC')
  expect(codes(withNewest([A], session('D')))).toBe('AD')
  expect(codes(withNewest([], session('D')))).toBe('D')
})

test('two users come to one key, however long their ids are', () => {
  expect([friendKey(12, 7), friendKey('7', 12), friendKey(7, 7)]).toEqual(['7_12', '7_12', '7_7'])
  // As numbers both would round to the same value, being far above 2^53, and compare as equal.
  expect(compareIds('1780000000000000002', '1780000000000000001')).toBeGreaterThan(0)
})

test('the tab counts unread messages; those of the open chat are read at once', async () => {
  expect(badge()).toBe('98')
  // The pushed session replaces B's old count: 3 + 97 = 100, one more than the badge spells out.
  push(session('B', 97))
  expect(badge()).toBe('99+')

  const open = session('B')
  enterChat(open)
  expect(badge()).toBe('3')
  const received = vi.fn()
  const stop = on('receiveChat', received)
  // show() sets this count to 0 and calls read, yet receiveChat still goes out for the open page.
  push(session('B', 1))
  stop()
  expect(badge()).toBe('3')
  expect(received).toHaveBeenCalledOnce()
  expect(imMsgApi.read).toHaveBeenCalledWith(open)

  lookAway()
  push(session('B', 1))
  expect(badge()).toBe('4')
  enterChat(open)
  expect(badge()).toBe('3')
})

test('a message that comes while the list is loaded is still counted', async () => {
  const answer = heldList()
  void loadSessions()
  // Lets loadSessions get past its wait for reading and empty pushed; a push before that would be
  // missing from the merge.
  await flushPromises()
  push(session('C', 1))
  answer([session('A', 3, 1)])
  await flushPromises()
  expect(sessions.value.map(({ receiveCode }) => receiveCode)).toEqual(['A', 'C'])
  expect(badge()).toBe('4')
})

test('who leaves a chat at once does not find its last message unread', async () => {
  let marked!: () => void
  vi.mocked(imMsgApi.read).mockReturnValue(new Promise((resolve) => (marked = () => resolve(reply(null)))))
  enterChat(session('B'))
  push(session('B', 1))
  vi.mocked(imMsgApi.myMsgList).mockClear()
  // loadSessions first waits for the held read; asked earlier, the list could still count the
  // message just seen.
  void leaveChat()
  await flushPromises()
  expect(imMsgApi.myMsgList).not.toHaveBeenCalled()
  marked()
  await flushPromises()
  expect(imMsgApi.myMsgList).toHaveBeenCalledOnce()
})

test('when the session ends, nothing of the conversations stays', async () => {
  useUserStore().forget()
  await flushPromises()
  expect([badge(), sessions.value]).toEqual(['', []])
})

test('the next user does not see a count that arrives late', async () => {
  void loadSessions()
  // end() raises latest, so the load that is under way finds itself outdated and shows nothing.
  end()
  await flushPromises()
  expect(badge()).toBe('')
})
