import type { PushClient } from '../../../src/api/core/mobileclient'
import type { UpdateRecord } from '../../../src/api/core/mobileversion'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'

interface Release extends UpdateRecord {
  id: number
  /** Empty: for all apps, for all systems. */
  appid: string
  system: string
}

const newer = (one: string, other: string) => one.localeCompare(other, 'en', { numeric: true }) > 0

/** Released packages of the app, and where the users' push messages go. */
export default (server: Server) => {
  const releases = server.table<Release>('core/mobileversion', { see: 'admin', ...administered })

  server.open.get('core/mobileversion/checkappver/:system/:appid/:version', ({ params }) => {
    const [newest] = releases.rows
      .filter(({ appid, system }) => (!appid || appid === params.appid) && (!system || system === params.system))
      .sort((one, other) => (newer(one.versionNum, other.versionNum) ? -1 : 1))
    return newest && newer(newest.versionNum, params.version) ? newest : undefined
  })

  const clients = server.table<PushClient & { userId: number }>('core/mobileclient')
  server.post('core/mobileclient', ({ body, user }) => {
    const { appid = '', clientid = '', version = '' } = body<PushClient>()
    // Also where somebody else had signed in on this phone before.
    clients.rows = clients.rows.filter((client) => client.userId !== user.userId && client.clientid !== clientid)
    clients.add({ appid, clientid, version, userId: user.userId })
  })
}
