import { isWithin } from '../../city/departments'
import { type Account, isNamedIn } from '../../core/accounts'
import { plain } from '../../core/guard'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { later, now } from '../../core/time'
import { names } from './definition'
import { colleagues } from './handlers'
import { giveTo } from './passing'
import { definitionOf, instanceOf, type KeptStream, mains, streams, streamsOf } from './store'
import { tellOf } from './tell'

const isLate = ({ dqTime, ksTime }: KeptStream) => (dqTime ?? later(ksTime, 72)) < now()

/**
 * Whether somebody may take a step over from a colleague who is ill or away: those of the same office and of the ones
 * above it. What is decided there, or kept from others, is for those alone to whom it could have been given. Where there
 * are none, it comes to an administrator whom it does not name, once it waits too long.
 */
export function mayStandIn(server: Server, stream: KeptStream, user: Account) {
  if (stream.jsTime || !server.can(user, 'DXROLE_CITY')) return false
  const main = mains(server).find(stream.ywId)!
  const holder = server.accounts.find(stream.blRyId)!
  if (main.ywState !== '办理中' || main.fqRyId === user.userId) return false
  if (!isWithin(holder.deptId, user.deptId) || !server.can(holder, 'DXROLE_WORK')) return false
  if (streamsOf(server, main.id).some(({ jsTime, blRyId }) => !jsTime && blRyId === user.userId)) return false
  const definition = definitionOf(server, main)
  const { start, who, handleResult } = definition.steps[stream.taskId]!
  if (start && !definition.binds) return false
  const instance = instanceOf(server, main)
  if (!handleResult && (definition.readers?.(user, instance.form) ?? true)) return true
  const able = (who?.(instance, false) ?? []).filter(
    ({ userId, deptId }) =>
      userId !== holder.userId && isWithin(holder.deptId, deptId) && server.accounts.isInUse(userId),
  )
  if (able.length) return able.some(({ userId }) => userId === user.userId)
  const isNamed = isNamedIn(main.formData, user) || names(definition, instance.form, user)
  return isLate(stream) && server.can(user, 'DXROLE_ADMIN') && !isNamed
}

export function standIns(server: Server) {
  server.city.post('core/workflowywmain/standin/:id', ({ params, user }) => {
    const stream = streams(server).find(params.id)
    if (!stream || !mayStandIn(server, stream, user)) throw refuse('该环节已经办理，或不能由您接办')
    giveTo(server, stream, user, `接办：原办理人${stream.blRyName}`)
    tellOf(server, stream.ywId, stream.blRyId, '审批信息', `${stream.ywTitle}，已由${user.nickname}接办`)
  })

  // Whoever is ill reads nothing: once it is late, the nearest of those hear of it who may take it over.
  server.every(
    600,
    () =>
      streams(server).all.filter((row) => {
        const stream = plain(row)
        return !stream.jsTime && !stream.cyTime && !stream.offeredTo && isLate(stream)
      }),
    (stream) => {
      const { ywId, ywTitle, taskName, blRyId, blRyName } = stream
      const may = (user: Account) => mayStandIn(server, stream, user)
      const able = server.accounts.orAdmins(colleagues(server, blRyId).filter(may), may)
      stream.offeredTo = able.filter(({ deptId }) => deptId === able[0]!.deptId).map(({ userId }) => userId)
      for (const userId of stream.offeredTo)
        tellOf(server, ywId, userId, '催办', `${ywTitle}，${blRyName}一直没有查阅，您可以接办“${taskName}”`)
    },
  )
}
