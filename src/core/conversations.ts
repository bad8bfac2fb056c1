import type { ImConversation, ImSession } from '@/api/core/immsg'

export const sameConversation = (one: ImConversation, other: ImConversation) =>
  one.receiveType === other.receiveType && String(one.receiveCode) === String(other.receiveCode)

const isPinned = ({ msgIstop }: ImSession) => String(msgIstop) !== '0'

/** Puts the conversation that has news in its place: a pinned one at the top, another behind all that are pinned. */
export function withNewest(sessions: ImSession[], newest: ImSession): ImSession[] {
  const others = sessions.filter((session) => !sameConversation(session, newest))
  const place = isPinned(newest) ? 0 : others.findIndex((session) => !isPinned(session))
  const above = place < 0 ? others : others.slice(0, place)
  return [...above, newest, ...others.slice(above.length)]
}
