import type { Server } from '../../core/server'
import { accounts, roles } from '../../city/people'
import own from './own'
import session from './session'

export default (server: Server) => {
  server.accounts.roles.push(...roles)
  for (const account of accounts) server.accounts.add(account)
  session(server)
  own(server)
}
