import type { Account } from '../../core/accounts'

export const clerkRole = 'ROLE_GSL'
/** Whoever works for the federation of commerce. */
export const isClerk = ({ roles }: Account) => roles.includes(clerkRole)
