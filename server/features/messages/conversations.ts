import type { ImConversation } from '../../../src/api/core/immsg'
import { friendKey } from '../../../src/core/conversations'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { plain } from '../../core/guard'
import type { Server } from '../../core/server'

/** A group that a user has made. */
export interface Group {
  id: number
  groupname: string
  groupicon: string
  /** User ids. */
  members: number[]
}

export const groupsOf = (server: Server) => server.table<Group>('imGroups')

/** Two users who find each other among their friends. */
interface Friendship {
  id: number
  users: [number, number]
}

export const friendships = (server: Server) => server.table<Friendship>('imFriends')

export const friendsOf = (server: Server, { userId }: Account) =>
  friendships(server)
    .rows.filter((friendship) => plain(friendship).users.includes(userId))
    .flatMap(({ users: [one, other] }) => server.accounts.find(one === userId ? other : one) ?? [])
    .filter((friend) => server.accounts.isInUse(friend.userId))

interface Kind {
  /** Nobody when there is no such conversation. */
  members: (server: Server, code: string) => (Account | undefined)[]
  /** Each member may know it by another name. */
  name: (server: Server, code: string, members: Account[], reader: Account) => string | undefined
}

/** Conversations that users write into. All others are channels on which only the server speaks. */
const kinds: Record<string, Kind> = {
  好友聊天: {
    members({ accounts }, code) {
      const ids = code.split('_')
      const both = ids.flatMap((id) => accounts.find(id) ?? [])
      return both.length === 2 && friendKey(ids[0]!, ids[1]!) === code ? [...new Set(both)] : []
    },
    name: (_server, _code, members, reader) => (members.find((member) => member !== reader) ?? reader).nickname,
  },
  部门群聊: {
    // Residents have their community as department, too: what colleagues write to each other is not for them.
    members: ({ accounts, can }, code) =>
      accounts.all.filter((account) => String(account.deptId) === code && can(account, 'DXROLE_WORK')),
    name: (_, code) => department(code)?.name,
  },
  自建群聊: {
    members: (server, code) =>
      groupsOf(server).find(code)?.members.filter(server.accounts.isInUse).map(server.accounts.find) ?? [],
    name: (server, code) => groupsOf(server).find(code)?.groupname,
  },
}

/** Who takes part in a conversation, and how each of them calls it. */
export function membersOf(server: Server, { receiveType, receiveCode }: Partial<ImConversation>) {
  const code = String(receiveCode)
  const kind = Object.hasOwn(kinds, receiveType ?? '') ? kinds[receiveType!]! : undefined
  const members = kind?.members(server, code).filter((account) => account !== undefined) ?? []
  return members.map((account) => ({ account, receiveName: kind!.name(server, code, members, account) ?? '' }))
}
