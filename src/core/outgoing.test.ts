/*
 * Follows messages of equal words to one chat through failed sends, lost replies and repeats. Each
 * message keeps the newest id known at its first send, and a server message settles it only with a
 * later id, and only one of them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { type ImMessage, imMsgApi } from '@/api/core/immsg'
import { useUserStore } from '@/store/user'
import { outgoingTo, sendAgain, sendText, settle } from './outgoing'

const chat = { receiveType: '好友聊天', receiveCode: '2_5', receiveName: '陈建国' }
const shown = (...ids: number[]) =>
  ids.map((id) => ({ ...chat, id, msgType: '文本', msgContent: '好', sendUserId: 2 }) as unknown as ImMessage)

it('of several with the same words, only as many count as sent as the server has', async () => {
  setActivePinia(createPinia())
  useUserStore().SET_USER('{"id":2}')
  const send = vi.spyOn(imMsgApi, 'send').mockRejectedValue({ errMsg: '连接不上服务器' })
  // Makes 100 the newest known id, so both messages below start with after = 100.
  settle(shown(100))
  for (let time = 0; time < 2; time++) sendText(chat, '好')
  await vi.waitFor(() => expect(outgoingTo(chat).map(({ failed }) => failed)).toEqual([true, true]))
  // Each is one message to the server, however often it is sent.
  const list = vi.spyOn(imMsgApi, 'myMsgInfoList').mockResolvedValue({ code: 0, data: shown(100) } as never)
  sendAgain(outgoingTo(chat)[0]!)
  // Resending one also resends the other, which failed without being refused: 2 + 2 = 4 calls.
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(4))
  await vi.waitFor(() => expect(outgoingTo(chat).map(({ failed }) => failed)).toEqual([true, true]))
  expect(new Set(send.mock.calls.map(([, key]) => key)).size).toBe(2)
  // The first one had arrived all the same.
  settle(shown(100, 101))
  // 101 settled the first and raised the other's after to 101, so it can't settle both.
  expect(outgoingTo(chat)).toHaveLength(1)

  const data = { imMsgInfo: { ...chat, msgIstop: 0 }, imMsgReceive: { ...chat, id: 102 }, imMsgSend: {} }
  send.mockResolvedValue({ code: 0, data } as never)
  sendText(chat, '好')
  await vi.waitFor(() => expect(outgoingTo(chat)).toHaveLength(1))
  settle(shown(100, 101, 102))
  // The reply with id 102 raised this one's after to 102, so 102 doesn't settle it.
  expect(outgoingTo(chat)).toMatchObject([{ failed: true }])

  // It had arrived, too, and the conversation doesn't show it yet.
  list.mockResolvedValue({ code: 0, data: shown(103, 102) } as never)
  send.mockClear()
  sendAgain(outgoingTo(chat)[0]!)
  // 103 lies above after = 102, so the look at the server's list removes it before any send.
  await vi.waitFor(() => expect(outgoingTo(chat)).toEqual([]))
  expect(send).not.toHaveBeenCalled()
})
