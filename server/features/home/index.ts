/*
 * Registers the welcome pages first, then the notices.
 */
import type { Server } from '../../core/server'
import notices from './notices'
import welcome from './welcome'

export default (server: Server) => {
  welcome(server)
  notices(server)
}
