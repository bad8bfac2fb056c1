import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import type { KeptCategory, KeptEntry } from './entries'

/** Some categories are for certain roles; the others anybody reads, also without a session. */
export function isFor({ auditStatus, categoryId }: KeptEntry, server: Server, user?: Account) {
  const category = server.table<KeptCategory>('core/knowledgecategory').find(categoryId)
  return auditStatus === 1 && server.accounts.isFor(category?.roleIds, user)
}
