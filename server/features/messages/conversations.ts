import type { ImConversation } from '../../../src/api/core/immsg'
import { friendKey } from '../../../src/core/conversations'
import { department } from '../../city/departments'
import type { Account, Accounts } from '../../core/accounts'

interface Kind {
  /** Nobody when there is no such conversation. */
  members: (accounts: Accounts, code: string) => Account[]
  /** Each member may know it by another name. */
  name: (code: string, members: Account[], reader: Account) => string
}

/** Conversations that users write into. All others are channels on which only the server speaks. */
const kinds: Record<string, Kind> = {
  好友聊天: {
    members(accounts, code) {
      const ids = code.split('_')
      const both = ids.flatMap((id) => accounts.find(id) ?? [])
      return both.length === 2 && friendKey(ids[0]!, ids[1]!) === code ? [...new Set(both)] : []
    },
    name: (_, members, reader) => (members.find((member) => member !== reader) ?? reader).nickname,
  },
  部门群聊: {
    members: (accounts, code) => accounts.all.filter(({ deptId }) => String(deptId) === code),
    name: (code) => department(code)?.name ?? '',
  },
}

/** Who takes part in a conversation, and how each of them calls it. */
export function membersOf(accounts: Accounts, { receiveType, receiveCode }: Partial<ImConversation>) {
  const code = String(receiveCode)
  const kind = Object.hasOwn(kinds, receiveType ?? '') ? kinds[receiveType!]! : undefined
  const members = kind?.members(accounts, code) ?? []
  return members.map((account) => ({ account, receiveName: kind!.name(code, members, account) }))
}
