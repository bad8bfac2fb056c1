import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'

export const officer = 'ROLE_JDRH_SQMJ'

export const isOfficer = ({ roles }: Account) => roles.includes(officer)
export const officersAt = ({ accounts }: Server, deptId: unknown) =>
  accounts.having(officer, deptId).filter((account) => String(account.deptId) === String(deptId))

/** Those who take care of what comes to a station: administrators once its last officer has left. */
export const clerksAt = (server: Server, deptId: unknown) => server.accounts.orAdmins(officersAt(server, deptId))
export const isClerkAt = (server: Server, deptId: unknown, { userId }: Account) =>
  clerksAt(server, deptId).some((clerk) => clerk.userId === userId)
