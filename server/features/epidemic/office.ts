import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { testing } from '../../core/testing'
import { now } from '../../core/time'
import { workflowOf } from '../workflow/definition'
import { begin } from '../workflow/saving'
import { telling } from '../workflow/tell'
import { type Controlled, isReleased, people } from './people'
import { health, states } from './records'

/** What has to be done about somebody, and why. */
interface Matter {
  reason: string
  /** The department whose people it is done for together, and who can begin it, the nearest first. */
  area: unknown
  by: unknown[]
  /** People are taken somewhere, unless they become something else: by an order, or once somebody has decided on it. */
  way?: 'released' | 'judged'
}

/** These belong in a hospital. */
const positive = ['确诊', '无症状', '自测阳性', '阳性病例']

/** Until the time of control is over only the office itself, when `isAsked`, lets somebody go. */
function matterOf(server: Server, person: Controlled, isAsked: boolean): Matter | undefined {
  const { id, state, identity, changedAt = '', settledAt = '', decided, stateJson } = person
  const { sqBmId, xsqBmId, sqUserId, jdUserId, xsqUserId } = person
  const community = { area: sqBmId, by: [sqUserId, jdUserId, xsqUserId] }
  // Also whoever was taken out of a transfer on the way.
  if (['待转运', '转运中'].includes(state)) return { reason: '等待转运', ...community }
  const entered = states(server).having('controlId', id).at(-1)?.changeTime ?? ''
  if (state === '医学治疗') {
    const condition = health(server, person)
    // Who had recovered before the hospital took the person in again is ill once more.
    if (identity === '康复' && changedAt > entered && condition !== 'ill') return { reason: '已治愈', ...community }
    // Whoever was left there by a decision is asked about when more is known.
    return !decided && condition === 'well' ? { reason: '症状消失', way: 'judged', ...community } : undefined
  }
  // Whoever was taken elsewhere since then stays there by a decision.
  if (changedAt > entered && changedAt >= settledAt) {
    if (positive.includes(identity)) return { reason: '检测阳性', ...community }
    const isFree = ['普通人员', '康复', '死亡'].includes(identity)
    if (!isFree && isReleased(person)) return { reason: '重新管控', ...community }
  }
  if (['居家隔离', '集中隔离', '健康检测'].includes(state) && health(server, person) === 'ill')
    return { reason: '出现症状', ...community }
  if (decided) return undefined
  const end = stateJson?.gl_jssj?.value
  if (!isAsked && (!end || end > now())) return undefined
  if (state === '集中隔离') return { reason: '隔离期满', ...community }
  if (!['居家隔离', '健康检测'].includes(state)) return undefined
  return { reason: '解除管控', area: xsqBmId, by: [xsqUserId], way: 'released' }
}

/**
 * The epidemic office has no page in the app. It sees who has to be taken somewhere and whose control is over, and lays
 * that before those who answer for them.
 */
export default (server: Server) => {
  function lay({ reason, by, way }: Matter, ids: number[]) {
    const [starter] = server.accounts.orAdmins(server.accounts.named(by))
    if (!starter) return
    const list = ids.map((id) => ({ id }))
    const ways = {
      released: ['epidemic_identity_order', { selectIdentity: '已解除管控人员', identityDate: now(), list }],
      judged: ['epidemic_identity', { userList: list }],
      taken: ['epidemic_transfer', { peopleList: list }],
    } as const
    const [code, form] = ways[way ?? 'taken']
    telling(server, () => {
      const { stream } = begin(server, workflowOf(server, { code }), starter, form)
      return [Object.assign(stream, { cyTime: null, retreatInfo: reason })]
    })
  }

  function mattersOf(found: readonly Controlled[], isAsked = false) {
    const groups = new Map<string, [Matter, number[]]>()
    for (const person of found) {
      const matter = person.pointWfId ? undefined : matterOf(server, person, isAsked)
      if (!matter) continue
      // Who is ill is taken elsewhere than who may have caught it.
      const isIll = !matter.way && positive.includes(person.identity)
      const key = `${matter.reason} ${matter.area} ${isIll}`
      const [, ids] = groups.get(key) ?? groups.set(key, [matter, []]).get(key)!
      ids.push(person.id)
    }
    return [...groups.values()]
  }

  /** The office may also name people who leave before their time. */
  server.post('control/dxcontrolpersonnel/arrange', ({ body, user }) => {
    if (!server.can(user, 'DXROLE_CO_QUJICZ')) throw refuse('您没有权限进行此操作')
    const { ids = [] } = body<{ ids: number[] }>()
    const named = people(server)
      .select({}, user)
      .filter(({ id }) => ids.includes(id))
    for (const group of mattersOf(named, true)) lay(...group)
  })
  if (!testing)
    server.every(
      15,
      () => mattersOf(people(server).rows),
      (group) => lay(...group),
    )
}
