import type { ImConversation, ImSession } from '@/api/core/immsg'

type Id = string | number

/** A page of messages that holds fewer is the last one. */
export const pageSize = 20

/** Ids are whole numbers, often longer than a number can hold exactly. */
export const compareIds = (one: Id, other: Id) =>
  String(one).length - String(other).length ||
  (String(one) < String(other) ? -1 : Number(String(one) !== String(other)))

/** The key of a conversation of two: both users come to the same. */
export const friendKey = (one: Id, other: Id) => [one, other].sort(compareIds).join('_')

/** Whom a user writes to in a conversation of two. */
export function otherOf(key: Id, own: Id) {
  const [one = '', other = ''] = String(key).split('_')
  return one === String(own) ? other : one
}

export const sameConversation = (
  one: Pick<ImConversation, 'receiveType' | 'receiveCode'>,
  other: Pick<ImConversation, 'receiveType' | 'receiveCode'>,
) => one.receiveType === other.receiveType && String(one.receiveCode) === String(other.receiveCode)

const isPinned = ({ msgIstop }: ImSession) => String(msgIstop) !== '0'

/** Puts the conversation that has news in its place: a pinned one at the top, another behind all that are pinned. */
export function withNewest(sessions: ImSession[], newest: ImSession): ImSession[] {
  const others = sessions.filter((session) => !sameConversation(session, newest))
  const place = isPinned(newest) ? 0 : others.findIndex((session) => !isPinned(session))
  const above = place < 0 ? others : others.slice(0, place)
  return [...above, newest, ...others.slice(above.length)]
}
