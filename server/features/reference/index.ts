/*
 * Registers the lookups the app makes on its own: administrative divisions, app settings,
 * parameters and log entries. The dictionaries of people are registered first, by a call to people
 * with the same server. The division routes hand each code to the city helpers, while the settings
 * depend on the request's headers. Dictionary and parameter names that reach the catch-all routes
 * end in a refusal that repeats the name.
 */
import { type Switches, switchesOf } from '../../../src/config/deployments'
import { deptOf } from '../../city/departments'
import { city } from '../../city/places'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { division, divisionPath, divisions, divisionsBelow } from '../../city/divisions'
import people from './people'

/** Switches that this server sets for the app. The pickers begin below the region, so that communities can be chosen. */
function switchesFor({ headers }: Request): Partial<Switches> {
  // A missing header counts as an empty text, so a request without either still gets the settings
  // common to all.
  const deployment = headers.get('platformSub') ?? ''
  const { deptId } = switchesOf(headers.get('platform') ?? '', deployment)
  return {
    deptPid: 1,
    // Its own department goes by another number here.
    ...(deptId && { deptId: deptOf(city) }),
    ...(deployment === 'qesk' && { codeLoginSwitch: true }),
    codeRegisterSwitch: true,
    mianMaskTime: 0,
  }
}

export default (server: Server) => {
  const { open } = server
  people(server)
  open.get('admin/dict/:kind/:name', ({ params }) => {
    throw refuse(`没有字典${params.name}`)
  })

  open.get('core/dmxingzhengquhua/list', () => divisions)
  // Keeps a division when some step on its path has the code as its parent, so deeper levels match
  // too, not just direct children.
  open.get('core/dmxingzhengquhua/list/:code', ({ params }) =>
    divisions.filter(({ dmCode }) => divisionPath(dmCode).some((above) => above.dmUplv === params.code)),
  )
  open.get('core/dmxingzhengquhua/getLvData/:code', ({ params }) => divisionsBelow(params.code))
  open.get('core/dmxingzhengquhua/getRootData/:code', ({ params }) => divisionPath(params.code))
  open.get('core/dmxingzhengquhua/infoByCode/:code', ({ params }) => {
    const found = division(params.code)
    if (!found) throw refuse('没有该行政区划')
    return found
  })

  // The id in the path plays no part; the headers decide. The settings travel as JSON text inside
  // the answer, so the reader has to parse twice.
  open.get('core/mobileconfig/getByAppId/:id', ({ request }) => ({
    mobileJsonConfig: JSON.stringify(switchesFor(request)),
  }))

  open.get('admin/param/publicValue/PREVIEW_SERVER', ({ origin }) => `${origin}/preview`)
  open.get('admin/param/publicValue/:key', ({ params }) => {
    throw refuse(`没有参数${params.key}`)
  })

  const log = server.table('admin/log')
  open.post('admin/log/saveLog', ({ body, user }) => {
    const { type, title, serviceId, requestUri } = body()
    // A log entry may come without a user, and its createUserId is then undefined. The time is the
    // server's.
    log.add({ type, title, serviceId, requestUri, createUserId: user?.userId, createTime: now() })
  })
}
