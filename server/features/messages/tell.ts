import { sameConversation } from '../../../src/core/conversations'
import type { PageAddress } from '../../../src/config/pageTable'
import type { Server } from '../../core/server'
import { type Content, deliver, messagesOf, sessionOf, setUnread } from './deliver'

const under = (title: string) => ({ receiveType: '系统通知', receiveCode: title, receiveName: title })

/**
 * Tells a user what concerns him; what is told under one `title` stands together. A tap on it opens a page: the one
 * named, or that of the record which messages of this `msgType` are about.
 */
export const tell = (
  server: Server,
  userId: number,
  title: string,
  msgContent: string,
  opens: PageAddress | (Content & { msgType: string }),
) =>
  deliver(server, userId, {
    ...under(title),
    msgContent,
    ...(typeof opens === 'string'
      ? { msgParameter: JSON.stringify({ appUrl: opens, buttonText: '查看详情' }) }
      : opens),
  })

/** Puts right what a message about a page says; answers whether this user has one. */
export function retell(server: Server, userId: number, page: PageAddress, msgContent: string) {
  const told = messagesOf(server)
    .having('userId', userId)
    .find(({ msgParameter }) => msgParameter?.includes(`"${page}"`))
  if (!told) return false
  const session = sessionOf(server, userId, told)
  if (session && session.msgTitle === told.msgTitle) session.msgTitle = msgContent
  Object.assign(told, { msgContent, msgTitle: msgContent })
  return true
}

/** Whoever has read the record that a message tells of need not read the message too. */
export function markTold(server: Server, userId: number, title: string, businessId: number | string) {
  const session = sessionOf(server, userId, under(title))
  const told = messagesOf(server)
    .having('userId', userId)
    .filter((one) => !one.seen && sameConversation(one, under(title)))
    .toReversed()
    .slice(0, session?.msgNum)
    .find((one) => String(one.businessId) === String(businessId))
  if (!session || !told) return
  told.seen = true
  setUnread(server, session, session.msgNum - 1)
}
