import type { Server } from '../../core/server'
import notices from './notices'
import sessions from './sessions'
import welcome from './welcome'

export default (server: Server) => {
  welcome(server)
  notices(server)
  sessions(server)
}
