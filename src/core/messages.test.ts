import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ImDelivery, imMsgApi, type ImSession } from '@/api/core/immsg'
import { emit, on } from '@/platform/events'
import { pages } from '@/platform/pages'
import { withNewest } from './conversations'
import { followMessages } from './messages'
import { openPushChannel, type PushMessage } from './pushChannel'

vi.mock('./pushChannel', () => ({ openPushChannel: vi.fn(() => () => {}) }))
vi.mock('@/platform/player', () => ({ createPlayer: () => ({ play: vi.fn() }) }))

const session = (receiveCode: string, msgNum = 0, msgIstop: number | string = 0) =>
  ({ receiveType: '好友聊天', receiveCode, receiveName: receiveCode, msgNum, msgIstop }) as ImSession

const badge = () => pages.badges[1]
const push = (imMsgInfo: ImSession) => {
  const info = { imMsgInfo } as ImDelivery
  vi.mocked(openPushChannel).mock.lastCall![0]({ type: 'msg', info } satisfies PushMessage)
}
let end: () => void

beforeEach(async () => {
  setActivePinia(createPinia())
  vi.spyOn(imMsgApi, 'read').mockResolvedValue({ code: 0, msg: '', data: null })
  vi.spyOn(imMsgApi, 'myMsgList').mockResolvedValue({ code: 0, msg: '', data: [session('A', 3, 1), session('B', 95)] })
  end = followMessages()
  await flushPromises()
})
afterEach(() => {
  end()
  vi.restoreAllMocks()
})

test('news comes behind what is pinned, news of a pinned conversation to the very top', () => {
  const [A, B] = [session('A', 0, 1), session('B', 0, '1')]
  const [C, D] = [session('C'), session('D', 0, '0')]
  const codes = (list: ImSession[]) => list.map(({ receiveCode }) => receiveCode).join('')
  expect(codes(withNewest([A, B, C, D], session('D')))).toBe('ABDC')
  expect(codes(withNewest([A, B, C], session('B', 0, 1)))).toBe('BAC')
  expect(codes(withNewest([A], session('D')))).toBe('AD')
  expect(codes(withNewest([], session('D')))).toBe('D')
})

test('the tab counts unread messages; those of the open chat are read at once', async () => {
  expect(badge()).toBe('98')
  push(session('B', 97))
  expect(badge()).toBe('99+')

  emit('openChat', { receiveType: '好友聊天', receiveCode: 'B', receiveName: 'B' })
  expect(badge()).toBe('3')
  const received = vi.fn()
  const stop = on('receiveChat', received)
  push(session('B', 1))
  stop()
  expect(badge()).toBe('3')
  expect(received).toHaveBeenCalledOnce()
  expect(imMsgApi.read).toHaveBeenCalledWith({ receiveType: '好友聊天', receiveCode: 'B', receiveName: 'B' })

  vi.mocked(imMsgApi.myMsgList).mockResolvedValue({ code: 0, msg: '', data: [] })
  emit('closeChat')
  await flushPromises()
  expect(badge()).toBe('')
})

test('the next user does not see a count that arrives late', async () => {
  emit('initSession')
  end()
  await flushPromises()
  expect(badge()).toBe('')
})
