/*
 * Adds the calls for signing in and for one's own account.
 */
import type { Server } from '../../core/server'
import own from './own'
import session from './session'

export default (server: Server) => {
  session(server)
  own(server)
}
