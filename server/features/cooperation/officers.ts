import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'

export const isOfficer = ({ roles }: Account) => roles.includes('ROLE_JDRH_SQMJ')
/** Those who take care of what comes to a station. */
export const officersAt = ({ accounts }: Server, deptId: unknown) =>
  accounts.all.filter((account) => isOfficer(account) && String(account.deptId) === String(deptId))
