import type { Server } from '../../core/server'
import welcome from './welcome'

export default (server: Server) => {
  welcome(server)
}
