/*
 * Keeps the message conversations of all users in one table and passes new messages on to their
 * phones. A group conversation has a separate row for each user, so unread numbers and pins are
 * personal. deliver finds or creates the row, updates it and then pushes the message; the routes
 * list a user's rows and reset the unread number. A row holds only the latest message, not the
 * history.
 */
import type { ImDelivery, ImSession } from '../../../src/api/core/immsg'
import { deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import { hangUp } from '../../core/push'
import type { Server } from '../../core/server'
import { testing } from '../../core/testing'
import { daysFrom, now } from '../../core/time'

/** A conversation as one user sees it; the table "imSessions" holds those of all. */
export interface UserSession extends ImSession {
  /**
   * The owner of the row; together with receiveType and receiveCode it identifies a conversation.
   */
  userId: number
}

/**
 * The tuples keep the samples short: first the other side of the conversation, then the last
 * message with its time and unread number.
 */
const conversation = (
  user: string,
  [receiveType, receiveCode, receiveName]: [string, string | number, string],
  [msgTitle, sendTime, msgNum]: [string, string, number],
  msgIstop = 0,
): Partial<UserSession> => ({
  userId: userOf(user),
  receiveType,
  receiveCode,
  receiveName,
  msgType: '文本',
  msgTitle,
  sendTime,
  msgNum,
  msgIstop,
})

const community: [string, number, string] = ['部门群聊', deptOf('杨柳社区'), '杨柳社区']
const notice = '周六上午9点，社区广场有便民义诊。'

const samples = [
  conversation('resident', community, [notice, daysFrom(-1, '17:20:00'), 2], 1),
  conversation('resident', ['好友聊天', '2_5', '陈建国'], ['您反映的路灯已经修好了。', daysFrom(-2, '10:05:00'), 1]),
  conversation('worker', community, [notice, daysFrom(-1, '17:20:00'), 0], 1),
  conversation('worker', ['好友聊天', '2_5', '林晓雯'], ['您反映的路灯已经修好了。', daysFrom(-2, '10:05:00'), 0]),
]

/**
 * The other side must be named, since deliver finds the conversation by it; the rest has defaults.
 */
export type NewMessage = Partial<ImDelivery['imMsgSend']> &
  Pick<ImSession, 'receiveType' | 'receiveCode' | 'receiveName'>

/**
 * Shared by all users and kept in memory, so numbering begins at 1 again when the process
 * restarts.
 */
let lastMessage = 0

/** Puts a message into a user's conversation and sends it to the user's phones. */
export function deliver(server: Server, userId: number, message: NewMessage): ImDelivery {
  const sessions = server.table<UserSession>('imSessions')
  const { receiveType, receiveCode, receiveName } = message
  // Codes are compared as text because they may be numbers or strings: 12 and "12" mean the same
  // conversation.
  const known = sessions.rows.find(
    (one) =>
      one.userId === userId && one.receiveType === receiveType && String(one.receiveCode) === String(receiveCode),
  )
  // A new conversation starts with 0 unread, so that the step below brings it to 1.
  const session = known ?? sessions.add({ userId, receiveType, receiveCode, receiveName, msgNum: 0, msgIstop: 0 })
  // The message is spread last, so what it gives replaces the defaults.
  const sent = { msgType: '文本', msgContent: '', sendTime: now(), sendUserId: 0, sendUserName: '', ...message }
  // Without a title the list shows the content.
  const msgTitle = message.msgTitle ?? sent.msgContent
  // Changes the stored row in place.
  Object.assign(session, { msgType: sent.msgType, msgTitle, sendTime: sent.sendTime, msgNum: session.msgNum + 1 })

  const msgId = ++lastMessage
  const info: ImDelivery = {
    imMsgInfo: session,
    imMsgReceive: {
      id: msgId,
      msgId,
      msgSource: '接收',
      msgState: '1',
      receiveType,
      receiveCode,
      receiveState: '0',
      receiveUserId: userId,
    },
    imMsgSend: { ...sent, msgTitle },
  }
  // Comes after the update, so the phone receives the new unread number along with the message.
  server.push(userId, { type: 'msg', info })
  return info
}

/**
 * Pinned conversations come first, then the newest. The times are compared as text, which works as
 * long as they share one format with the year in front.
 */
const byPinAndTime = (one: UserSession, other: UserSession) =>
  Number(other.msgIstop) - Number(one.msgIstop) || other.sendTime.localeCompare(one.sendTime)

export default (server: Server) => {
  // These routes exist only while testing; they let a test send a message to a named user and
  // interrupt the push connection.
  if (testing) {
    server.open.post('test/message', ({ body }) => {
      const { to, ...message } = body<NewMessage & { to: string }>()
      return deliver(server, userOf(to ?? ''), message as NewMessage)
    })
    server.open.post('test/hangUp', ({ body }) => hangUp(body<{ seconds: number }>().seconds))
  }

  const sessions = server.table<UserSession>('imSessions')
  for (const sample of samples) sessions.add(sample)

  // filter makes a new array, so sorting leaves the order of the table alone.
  server.get('core/immsg/mymsglist', ({ user }) =>
    sessions.rows.filter(({ userId }) => userId === user.userId).sort(byPinAndTime),
  )
  server.post('core/immsg/readmsg', ({ body, user }) => {
    const { receiveType, receiveCode } = body<ImSession>()
    for (const session of sessions.rows) {
      // Other members of the same group have rows with the same type and code, so the owner is
      // checked as well before resetting.
      const isIt = session.receiveType === receiveType && String(session.receiveCode) === String(receiveCode)
      if (isIt && session.userId === user.userId) session.msgNum = 0
    }
  })
}
