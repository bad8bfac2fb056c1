import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import type { KeptCategory, KeptEntry } from './entries'

/** Some categories are for certain roles; the others anybody reads, also without a session. */
export function isFor({ auditStatus, categoryId }: KeptEntry, server: Server, user?: Account) {
  const roles = server.table<KeptCategory>('core/knowledgecategory').find(categoryId)?.roleIds?.split(',')
  const has = (user: Account) => server.accounts.rolesOf(user).some(({ roleId }) => roles!.includes(String(roleId)))
  return auditStatus === 1 && (!roles || (!!user && has(user)))
}
