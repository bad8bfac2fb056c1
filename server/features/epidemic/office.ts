import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { testing } from '../../core/testing'
import { now } from '../../core/time'
import { workflowOf } from '../workflow/definition'
import { begin } from '../workflow/saving'
import { telling } from '../workflow/tell'
import { type Controlled, people } from './people'
import { handlers } from './peopleWorkflow'

/** What has to be done about somebody, and why. Until the time of control is over only who asks for it hears of that. */
function dueFor({ state, identity, stateJson }: Controlled, isAsked: boolean) {
  const end = stateJson?.gl_jssj?.value
  const isOver = isAsked || (!!end && end < now())
  if (state === '待转运') return '等待转运'
  if (state === '医学治疗' && identity === '康复') return '已治愈'
  if (state === '集中隔离' && isOver) return '隔离期满'
  return state === '居家隔离' && isOver ? '解除管控' : undefined
}

/**
 * The epidemic office has no page in the app. It sees who has to be taken somewhere and whose control is over, and lays
 * that before those who apply for it.
 */
export default (server: Server) => {
  const { district } = handlers(server)

  function arrange(found: readonly Controlled[], isAsked = false) {
    const groups = new Map<string, Controlled[]>()
    for (const person of found) {
      const reason = !person.pointWfId && dueFor(person, isAsked)
      // The people of a street go together.
      const key = `${reason} ${person.jdBmId}`
      if (reason) groups.set(key, [...(groups.get(key) ?? []), person])
    }
    for (const [key, group] of groups) {
      const [reason] = key.split(' ')
      const ids = group.map(({ id }) => ({ id }))
      const isRelease = reason === '解除管控'
      const code = isRelease ? 'epidemic_identity_order' : 'epidemic_transfer'
      const form = isRelease
        ? { selectIdentity: '已解除管控人员', identityDate: now(), list: ids }
        : { peopleList: ids }
      const handler = isRelease ? district()[0] : server.accounts.find(group[0]!.sqUserId)
      if (!handler) continue
      telling(server, () => {
        const { stream } = begin(server, workflowOf(server, { code }), handler, form)
        return [Object.assign(stream, { cyTime: null, retreatInfo: reason })]
      })
    }
  }

  /** The office may also name people who leave before their time. */
  server.post('control/dxcontrolpersonnel/arrange', ({ body, user }) => {
    if (!server.can(user, 'DXROLE_CO_QUJICZ')) throw refuse('您没有权限进行此操作')
    const { ids = [] } = body<{ ids: number[] }>()
    arrange(
      people(server).rows.filter(({ id }) => ids.includes(id)),
      true,
    )
  })
  if (!testing) server.every(15, () => arrange(people(server).rows))
}
