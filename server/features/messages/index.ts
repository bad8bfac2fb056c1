/*
 * Registers the routes of the messenger on a server, all working on the same two tables: sessions,
 * one user's view of a conversation with its preview and unread count, and messages, where one
 * message is stored as a separate copy for each recipient. Copies of one message share a msgId but
 * have their own id, so deleting touches a single copy while recalling touches them all. Sending
 * checks everything first, then writes the copies and pushes them. Whatever removes or alters a
 * copy has to renew the preview of its session afterwards.
 */
import dayjs from 'dayjs'
import type { ImConversation, NewMessage } from '../../../src/api/core/immsg'
import { compareIds, pageSize, sameConversation } from '../../../src/core/conversations'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { hangUp } from '../../core/push'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { testing } from '../../core/testing'
import { now } from '../../core/time'
import contacts from './contacts'
import { membersOf } from './conversations'
import {
  collect,
  collection,
  type Content,
  deliver,
  deliveryOf,
  isFile,
  messagesOf,
  previewOf,
  sessionOf,
  sessionsOf,
  setUnread,
  write,
} from './deliver'
import { partIn } from './part'
import samples from './samples'

/**
 * Compared with whole seconds, fractions cut off: 119.9 seconds count as 119 and pass, 120 are
 * refused. The refusal below spells out two minutes, so change both together.
 */
const recallSeconds = 120

type Key = Pick<ImConversation, 'receiveType' | 'receiveCode'>

/** Conversations among users and the channels of the server, which pushes every new message to those it is for. */
export default (server: Server) => {
  const sessions = sessionsOf(server)
  const messages = messagesOf(server)

  // Starts from the user's own copies, so asking for a conversation of others gives an empty list
  // instead of a refusal. Reversed table order puts the latest row first.
  const listed = (user: Account, key: Partial<Key>) =>
    messages
      .having('userId', user.userId)
      .filter((message) => sameConversation(message, key as Key))
      .toReversed()

  // Without a session there is nothing to count, and the call passes silently.
  function markRead(user: Account, key: Partial<Key>) {
    const session = sessionOf(server, user.userId, key as Key)
    if (session) setUnread(server, session, 0)
  }

  // Pinned sessions come first (0 - 1 is negative), then the latest sendTime. The reversal makes a
  // copy for the in-place sort and, as that sort is stable, puts later rows first among equals.
  server.get('core/immsg/mymsglist', ({ user }) =>
    sessions
      .having('userId', user.userId)
      .toReversed()
      .sort(
        (one, other) => Number(other.msgIstop) - Number(one.msgIstop) || other.sendTime.localeCompare(one.sendTime),
      ),
  )

  server.get('core/immsg/mymsginfo', ({ query, user }) => {
    const key = query as unknown as Key
    const own = partIn(server, user, key)
    // A user without a part in the conversation still sees the name kept in their own session, if
    // there is one.
    const receiveName = own?.receiveName ?? sessionOf(server, user.userId, key)?.receiveName
    // Requiring own first keeps a stranger from learning whether an account was closed.
    const hasLeft = !!own && membersOf(server, key).some(({ account }) => !server.accounts.isInUse(account.userId))
    return { receiveName: hasLeft ? `${receiveName}（已注销）` : receiveName, showChat: !!own && !hasLeft }
  })

  server.get('core/immsg/mymsginfolist', ({ query, user }) => {
    // The cursor is exclusive: a page holds only messages older than maxId. Without it the newest
    // page is given.
    const { maxId } = query
    return listed(user, query)
      .filter(({ id }) => !maxId || compareIds(id, maxId) < 0)
      .slice(0, pageSize)
  })

  server.post('core/immsg/readmsg', ({ body, user }) => markRead(user, body<Key>()))

  server.post('core/immsg/sendchat', ({ body, user }) => {
    const { receiveType = '', receiveCode = '', msgType = '', ...rest } = body<NewMessage>()
    const msgContent = String(rest.msgContent ?? '')
    // Cards and links come from the server alone.
    if (msgType !== '文本' && !isFile(msgType)) throw refuse('不能发送这类消息')
    // Every refusal comes before write, so a rejected message leaves no copies behind.
    if (!msgContent) throw refuse('请输入要发送的内容')
    // Files are looked up by the last part of the address: /a/b/x.pdf asks for x.pdf. hasIt then
    // compares the whole address, so a matching name alone is not enough.
    const file = isFile(msgType) ? server.files.find(msgContent.split('/').at(-1)!) : undefined
    // What somebody has received can be passed on.
    const hasIt = () =>
      file?.url === msgContent ||
      messages.having('userId', user.userId).some((one) => one.msgType === msgType && one.msgContent === msgContent)
    if (isFile(msgType) && !hasIt()) throw refuse('文件不存在，请重新选择')
    const members = membersOf(server, { receiveType, receiveCode }).map(({ account }) => account)
    if (!partIn(server, user, { receiveType, receiveCode })) throw refuse('您不在该会话中')
    if (!members.every(({ userId }) => server.accounts.isInUse(userId))) throw refuse('对方已注销账号，收不到消息')
    // A file that is passed on but not found in the store goes without a parameter.
    const content = { msgType, msgContent, msgParameter: file ? JSON.stringify(file) : null }
    const copies = write(server, user, { receiveType, receiveCode }, content)
    // The writer's other phones show it, too.
    for (const { userId, info } of copies) server.push(userId, { type: 'msg', info })
    // Relies on write giving the sender a copy as well, which becomes the answer.
    return copies.find(({ userId }) => userId === user.userId)!.info
  })

  /** A conversation tells of the newest message left in it. */
  function renewPreview(userId: number, key: Key) {
    // Expects a session wherever there is a copy. With no message left only the title is emptied;
    // the other fields stay. The session itself is returned, for recall to push.
    const session = sessionOf(server, userId, key)!
    const newest = messages.having('userId', userId).findLast((one) => sameConversation(one, key))
    return Object.assign(session, newest ? previewOf(newest) : { msgTitle: '' })
  }

  // Takes the id of one copy, not the shared msgId; the other recipients keep theirs. A missing
  // copy and somebody else's get the same refusal.
  function remove(user: Account, id: unknown) {
    const copy = messages.find(id)
    if (copy?.userId !== user.userId) throw refuse('消息不存在')
    // Has to precede the renewal, or the removed copy could be picked as the newest again.
    messages.remove(copy.id)
    renewPreview(user.userId, copy)
  }

  // Finds all copies by the shared msgId, including those in collections, so a recalled message
  // changes there too.
  function recall(user: Account, msgId: unknown) {
    const copies = messages.having('msgId', msgId)
    const [first] = copies
    if (!first || first.sendUserId !== user.userId) throw refuse('只能撤回自己发送的消息')
    if (dayjs(now()).diff(first.sendTime, 'second') >= recallSeconds) throw refuse('发送超过2分钟的消息不能撤回')
    for (const copy of copies) {
      // Set before the preview and the delivery are built, as both are made from this copy.
      copy.msgState = '0'
      const session = renewPreview(copy.userId, copy)
      // Comes as the same message once more: it gives way wherever it shows.
      server.push(copy.userId, { type: 'msg', info: deliveryOf(session, copy) })
    }
  }

  server.post('core/immsg/delMsg', ({ body, user }) => {
    // The field msgId carries the id of a copy for 删除 and the shared msgId for any other type,
    // which means recall.
    const { msgId, type } = body<{ msgId: string; type: string }>()
    if (type === '删除') remove(user, msgId)
    else recall(user, msgId)
  })

  server.get('core/immsg/collectMsg/:msgId', ({ params, user }) => {
    // Narrowed to the user's own copies: nobody can collect what they did not receive. After
    // collecting there is a second copy under the same msgId, by which the check below recognises
    // a repetition.
    const copies = messages.having('msgId', params.msgId).filter((one) => one.userId === user.userId)
    const [message] = copies
    if (!message || message.msgState === '0') throw refuse('消息不存在')
    if (copies.some((copy) => sameConversation(copy, collection))) throw refuse('您已收藏过该消息')
    collect(server, message)
  })

  server.open.get('core/heartbeatController/monitor', () => true)

  if (testing) {
    server.open.post('test/message', ({ body }) => {
      const { to, ...message } = body<ImConversation & Content & { to: string }>()
      return deliver(server, userOf(to ?? ''), message as ImConversation)
    })
    server.open.post('test/hangUp', ({ body }) => hangUp(body<{ seconds: number }>().seconds))
  }

  contacts(server)
  samples(server)
}
