/*
 * Offers the actions that fit a held message and runs the chosen one under a mask. Recalling,
 * collecting and deleting ask the server first; a refusal is shown and ends the action, so the
 * chat changes only after a success. The session list is reloaded without waiting for it.
 */
import dayjs from 'dayjs'
import { type ImMessage, imMsgApi } from '@/api/core/immsg'
import { loadSessions } from '@/core/messages'
import { masked, showActionSheet, showToast } from '@/platform/feedback'
import { useUserStore } from '@/store/user'
import { refusalOf, replyTo, succeeded } from '@/utils/request'
import type { Conversation } from './useConversation'

const recallTime = 120_000

/** The chat page. */
type Host = Conversation & { forward: (message: ImMessage) => unknown }

interface Operation {
  name: string
  offered?: (message: ImMessage) => boolean
  run: (message: ImMessage, chat: Host) => Promise<unknown>
}

const isOwn = ({ sendUserId }: ImMessage) => String(sendUserId) === String(useUserStore().userId)
const isCollected = ({ receiveType }: ImMessage) => receiveType === '我的收藏'

const operations: Operation[] = [
  {
    name: '撤回',
    // In milliseconds: 119 seconds after sending it is offered, after 120 no more.
    offered: (message) => !isCollected(message) && isOwn(message) && dayjs().diff(message.sendTime) < recallTime,
    async run(message, chat) {
      const reply = await replyTo(imMsgApi.recall(message))
      if (!succeeded(reply)) return showToast(refusalOf(reply))
      showToast('撤回成功！！')
      void loadSessions()
      // A changed copy takes the message's place, and state '0' makes it show as a trace.
      chat.take({ ...message, msgState: '0' })
    },
  },
  {
    name: '收藏',
    offered: (message) => !isCollected(message),
    async run(message) {
      const reply = await replyTo(imMsgApi.collect(message))
      if (!succeeded(reply)) return showToast(refusalOf(reply))
      showToast('已收藏')
      void loadSessions()
    },
  },
  {
    name: '删除',
    async run(message, chat) {
      const [newest, next] = chat.messages.value.toReversed()
      // Deleting the newest message names the one before it, or 0 if there is none; any other
      // deletion sends -1.
      const reply = await replyTo(imMsgApi.remove(message, newest?.id === message.id ? (next?.msgId ?? 0) : -1))
      if (!succeeded(reply)) return showToast(refusalOf(reply))
      showToast('删除成功')
      void loadSessions()
      chat.drop(message)
    },
  },
  { name: '转发', run: async (message, { forward }) => forward(message) },
]

/** Offers what can be done with a message that the user holds. */
export async function operate(message: ImMessage, chat: Host) {
  const offered = operations.filter((one) => one.offered?.(message) ?? true)
  // The index counts within the offered ones, not within all. One outside the list chooses
  // nothing.
  const chosen = offered[await showActionSheet(offered.map(({ name }) => name))]
  if (chosen) await masked(() => chosen.run(message, chat))
}
