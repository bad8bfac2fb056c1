import type { Server } from '../../core/server'
import { now } from '../../core/time'

interface SignIn {
  id: number
  doingsId?: number
  signUserId: number
  signUserName: string
  signTime: string
  address?: string
}

/** Who was there: sign-ins at activities and at enterprises. */
export default (server: Server) => {
  server.table<SignIn>('civora/dxdoingstysign', {
    owner: 'signUserId',
    fixed: ['signUserName', 'signTime'],
    adding: (signIn, { user }) => Object.assign(signIn, { signUserName: user.nickname, signTime: now() }),
  })
}
