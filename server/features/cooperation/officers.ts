import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'

const officer = 'ROLE_JDRH_SQMJ'
const administrator = 'ROLE_ADMIN'

export const isOfficer = ({ roles }: Account) => roles.includes(officer)
export const officersAt = ({ accounts }: Server, deptId: unknown) =>
  accounts.having(officer).filter((account) => String(account.deptId) === String(deptId))

/** Those who take care of what comes to a station: administrators once its last officer has left. */
export function clerksAt(server: Server, deptId: unknown) {
  const officers = officersAt(server, deptId)
  return officers.length ? officers : server.accounts.having(administrator)
}
export const isClerkAt = (server: Server, deptId: unknown, { roles, userId }: Account) =>
  [officer, administrator].some((role) => roles.includes(role)) &&
  clerksAt(server, deptId).some((clerk) => clerk.userId === userId)
