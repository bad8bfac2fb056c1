import type { Server } from '../../core/server'
import { puzzlesOf } from './puzzles'

const verdict = (repCode: string, repMsg = '', repData: unknown = null) => ({ repCode, repMsg, repData })

/** The slider captcha: a picture with a gap, and the piece that is to be moved into it. */
export default (server: Server) => {
  const puzzles = puzzlesOf(server)
  server.open.get('code', () => verdict('0000', '', puzzles.draw()))
  server.open.post('code/check', ({ query: { token = '', pointJson = '' } }) =>
    puzzles.solves(token, pointJson) ? verdict('0000') : verdict('6111', '验证失败'),
  )
}
