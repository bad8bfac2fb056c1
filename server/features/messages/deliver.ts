import { randomUUID } from 'node:crypto'
import type { ImConversation, ImDelivery, ImMessage, ImSession } from '../../../src/api/core/immsg'
import { sameConversation } from '../../../src/core/conversations'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { membersOf } from './conversations'

/** A conversation as one user sees it. */
interface UserSession extends ImSession {
  userId: number
}

/** One user's copy of a message: the lists hold those of all, the newest first. */
interface UserMessage extends ImMessage {
  userId: number
  /** Read by itself, while older or newer ones of its conversation may be unread. */
  seen?: boolean
}

export type Content = Partial<Omit<ImMessage, 'id' | 'receiveType' | 'receiveCode'>>

export const sessionsOf = (server: Server) => server.table<UserSession>('imSessions')
export const messagesOf = (server: Server) => server.table<UserMessage>('imMessages')

type Key = Pick<ImConversation, 'receiveType' | 'receiveCode'>

/** Everybody has one of their own. */
export const collection: ImConversation = { receiveType: '我的收藏', receiveCode: '我的收藏', receiveName: '我的收藏' }

export const sessionOf = (server: Server, userId: number, key: Key) =>
  sessionsOf(server)
    .having('userId', userId)
    .findLast((session) => sameConversation(session, key))

/** So many are still unread; whatever phones the user has count them anew. */
export function setUnread(server: Server, session: UserSession, msgNum: number) {
  if (session.msgNum === msgNum) return
  session.msgNum = msgNum
  server.push(session.userId, { type: 'read' })
}

export const previewOf = ({ msgType, msgTitle, sendTime, msgState, sendUserName }: ImMessage) =>
  msgState === '0'
    ? { msgType: '文本', msgTitle: `${sendUserName}撤回了一条消息`, sendTime }
    : { msgType, msgTitle, sendTime }

export function deliveryOf(session: ImSession, message: ImMessage): ImDelivery {
  const { id, msgId, msgState, receiveType, receiveCode, ...imMsgSend } = message
  return { imMsgInfo: { ...session }, imMsgReceive: { id, msgId, msgState, receiveType, receiveCode }, imMsgSend }
}

/** What the list of conversations says of a message that is no text. */
const titles: Record<string, string> = { 图片: '[图片]', 音频: '[音频]', 视频: '[视频]', 文件: '[文件]' }

/** Whether a message of this kind is a stored file. */
export const isFile = (msgType: string) => Object.hasOwn(titles, msgType)

const complete = (content: Content) => ({
  msgId: randomUUID(),
  msgState: '1',
  msgType: '文本',
  msgContent: '',
  msgTitle: titles[content.msgType ?? ''] ?? content.msgContent ?? '',
  sendTime: now(),
  ...content,
})

/** Puts a copy into a user's conversation, which is there from then on. */
function lay(server: Server, userId: number, conversation: ImConversation, content: ReturnType<typeof complete>) {
  const { receiveType, receiveCode, receiveName } = conversation
  const message = messagesOf(server).add({ ...content, receiveType, receiveCode, userId })
  const session =
    sessionOf(server, userId, conversation) ??
    sessionsOf(server).add({ ...conversation, userId, msgNum: 0, msgIstop: 0 })
  const msgNum = session.msgNum + Number(content.sendUserId !== userId)
  return deliveryOf(Object.assign(session, previewOf(message), { receiveName, msgNum }), message)
}

/** A message of the server to one user. */
export function deliver(
  server: Server,
  userId: number,
  { receiveType, receiveCode, receiveName, ...content }: ImConversation & Content,
) {
  const info = lay(server, userId, { receiveType, receiveCode, receiveName }, complete(content))
  server.push(userId, { type: 'msg', info })
  return info
}

/** A user's message: a copy for each member, in one go. Answers what reaches whom. */
export function write(server: Server, sender: Account, { receiveType, receiveCode }: Key, content: Content) {
  const message = complete({ ...content, sendUserId: sender.userId, sendUserName: sender.nickname })
  return membersOf(server, { receiveType, receiveCode }).map(({ account, receiveName }) => ({
    userId: account.userId,
    info: lay(server, account.userId, { receiveType, receiveCode, receiveName }, message),
  }))
}

/** Puts a message among those that a user has collected, where it is never unread. */
export function collect(server: Server, { userId, msgId, msgType, msgTitle, msgContent, ...rest }: UserMessage) {
  const { msgParameter, msgState, sendUserId, sendUserName } = rest
  const content = { msgId, msgType, msgTitle, msgContent, msgParameter, msgState, sendUserId, sendUserName }
  lay(server, userId, collection, { ...content, sendTime: now() })
  sessionOf(server, userId, collection)!.msgNum = 0
}
