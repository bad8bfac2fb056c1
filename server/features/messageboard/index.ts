import type { Server } from '../../core/server'
import { answered } from './answered'
import { reviewed } from './reviewed'

/** Two boards: on one staff answer what residents write, on the other they decide what is made public. */
export default (server: Server) => {
  answered(server)
  reviewed(server)
}
