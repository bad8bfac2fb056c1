import { deptOf, isWithin, pathTo } from '../../city/departments'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'

/** Staff who take on matters of any kind. Lawyers and notaries have only those that are brought to them. */
export const handlers = (server: Server) =>
  server.accounts.having('ROLE_WORK').filter(({ deptId }) => !isWithin(deptId, deptOf('澜川市司法局')))

/** Who can take a matter over from somebody, those who work nearest to him first. */
export function colleagues(server: Server, userId: number) {
  const { deptId } = server.accounts.find(userId)!
  const nearness = (one: Account) =>
    pathTo(one.deptId).filter((above) => isWithin(deptId, above.deptId)).length + Number(one.deptId === deptId)
  return handlers(server)
    .filter((one) => one.userId !== userId)
    .toSorted((one, other) => nearness(other) - nearness(one))
}

/**
 * Whoever does this user's work now: where the account is closed, somebody of the same office, or else near to it; for an
 * administrator another one.
 */
export function holderNow(
  server: Server,
  userId: unknown,
  may = (one: Account) => server.can(one, 'DXROLE_CITY'),
): Account | undefined {
  const account = server.accounts.find(userId)
  if (!account || server.accounts.isInUse(userId)) return account
  const near = server.can(account, 'DXROLE_ADMIN') ? [] : colleagues(server, account.userId)
  return server.accounts.orAdmins(near, may)[0]
}
