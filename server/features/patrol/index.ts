import type { Server } from '../../core/server'
import { checkpoints } from './checkpoints'
import { reports } from './reports'
import { tracks } from './tracks'

/** Staff on their rounds: along checkpoints, or anywhere with their track recorded. */
export default (server: Server) => {
  checkpoints(server)
  reports(server)
  tracks(server)
}
