import type { SupplyDemandPost } from '../../../src/api/cityservice/gslsupplyinfo'
import type { ImConversation } from '../../../src/api/core/immsg'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { friendsOf, groupsOf, membersOf } from './conversations'
import { sessionOf } from './deliver'

/** Boards on which somebody may offer to be written to. */
const boards = ['cityservice/gslsupplydemand', 'cityservice/gslsupplyinfo']

/** A conversation as this user knows it, if they have a part in it: strangers are neither named to each other nor written to. */
export function partIn(server: Server, user: Account, key: Pick<ImConversation, 'receiveType' | 'receiveCode'>) {
  const members = membersOf(server, key)
  const own = members.find(({ account }) => account === user)
  const other = members.find(({ account }) => account !== user)?.account
  if (!own || !other || key.receiveType !== '好友聊天') return own
  const isOpen =
    server.accounts.knows(user, other) ||
    friendsOf(server, user).includes(other) ||
    groupsOf(server).rows.some(({ members }) => [user, other].every(({ userId }) => members.includes(userId))) ||
    boards.some((board) =>
      server
        .table<Pick<SupplyDemandPost, 'createUserId' | 'isCommunicate'>>(board)
        .having('createUserId', other.userId)
        .some(({ isCommunicate }) => Number(isCommunicate) === 1),
    ) ||
    sessionOf(server, user.userId, key)
  return isOpen ? own : undefined
}
