import type { YwStream } from '../../../src/api/core/workflowywmain'
import type { Destination, PeopleForm } from '../../../src/views/epidemiccontrol/workflow/parts/people'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { type Change, type Instance, type Step, workflow } from '../workflow/definition'
import { holderNow } from '../workflow/handlers'
import { mains } from '../workflow/store'
import { answering, type Controlled, isReleased, named, people } from './people'
import { states } from './records'

export type Steps = Record<string, Step<PeopleForm>>

/**
 * Whom a workflow is about: of those in its form the people for whom its starter answers, or whoever has followed him, and
 * those who are in one of his already.
 */
export function peopleIn(server: Server, form: Partial<PeopleForm>, starter: Account | undefined) {
  const { peopleList = [], userList = [], list = [] } = form
  const starters = [starter, holderNow(server, starter?.userId)]
  const isIn = ({ pointWfId }: Controlled) => pointWfId && mains(server).find(pointWfId)?.fqRyId === starter?.userId
  return [...peopleList, ...userList, ...list].flatMap(({ id }) => {
    const person = people(server).find(id)
    return person && (isIn(person) || starters.some((one) => people(server).sees(person, one))) ? [person] : []
  })
}

/** Who handles the steps of such workflows. */
export function handlers(server: Server) {
  const staff = (ids: unknown[] = []) =>
    [...new Set(ids.flatMap((id) => holderNow(server, id) ?? []))].filter((account) =>
      server.can(account, 'DXROLE_WORK'),
    )
  return {
    staff,
    /** Those of the district in which it began. */
    district: ({ main }: Instance<PeopleForm>) =>
      server.accounts.having('ROLE_CO_QU').filter(({ deptId }) => isWithin(main.fqBmId, deptId)),
    /** Those whom the form of the step before has found. */
    proposed: ({ form }: Instance<PeopleForm>) => staff(form.nextUserList),
  }
}

/** Whether somebody handles a step, or has it from this user. */
const isFor =
  (userId: number) =>
  ({ blRyId, standsFor = [] }: YwStream) =>
    [blRyId, ...standsFor].includes(userId)

/** Days that somebody stays isolated. */
const period = 7

/** Somebody's control goes on in another way, which the person's page tells; `to` is where, unless it is the same place. */
export function enter(server: Server, person: Controlled, state: string, by: Account, to?: Partial<Destination>) {
  person.state = state
  // Whoever was to be well by a later day is looked at anew where he is now.
  if (['已解除管控人员', '治愈人员'].includes(person.decided?.identity ?? '')) person.decided = null
  const isKept = ['集中隔离', '医学治疗'].includes(state)
  // Whoever takes somebody over is in charge where nobody else is named.
  if (to || !person.keeperId) person.keeperId = (isKept && holderNow(server, to?.userId ?? by.userId)?.userId) || null
  if (to && state === '集中隔离') person.lastPointId = to.id
  // In a hospital nobody knows the day beforehand.
  const end = { 居家隔离: daysFrom(period), 集中隔离: daysFrom(period), 医学治疗: '' }[state]
  if (end !== undefined) person.stateJson = { ...person.stateJson, gl_kssj: { value: now() }, gl_jssj: { value: end } }
  const record = [to?.name, `经办人：${by.nickname}`].filter(Boolean).join('，')
  states(server).add({ controlId: person.id, state, changeTime: now(), record })
}

/** What an order has changed doesn't hold once it is revoked. */
function restore(server: Server, person: Controlled, by: Account) {
  const { was } = person
  if (!was) return
  if (was.state !== person.state) enter(server, person, was.state!, by)
  const keeperId = holderNow(server, was.keeperId)?.userId ?? null
  Object.assign(person, { changedTo: undefined, changedAt: undefined, decided: null }, was, { keeperId })
}

/** Whoever isn't released after all is thought of again a day later, but not before the time is over. */
function postpone(person: Controlled) {
  if (isReleased(person)) return
  const end = person.stateJson?.gl_jssj?.value
  if (end && end < daysFrom(1)) person.stateJson = { ...person.stateJson, gl_jssj: { value: daysFrom(1) } }
}

/** A workflow about people under control: the steps are named by the codes that its form knows. */
export function peopleWorkflow(
  server: Server,
  definition: {
    code: string
    name: string
    /** One of the forms in their folder. */
    form: string
    steps: Steps
    /**
     * What becomes of each person with a step. Where several handle it, each settles those whom he answers for or
     * receives, and the last one the others.
     */
    done?: (person: Controlled, form: Partial<PeopleForm>, change: Change) => void
  },
) {
  const { code, name, form: component, steps, done } = definition

  /** Whoever has begun it, or handles it for the person, hears of that: a page that is open still shows the person. */
  function tellTakenOut(person: Controlled, { main, streams }: Pick<Instance, 'main' | 'streams'>, by: Account) {
    const concerned = [main.fqRyId, ...answering(person)]
    for (const userId of new Set(streams.map(({ blRyId }) => blRyId)))
      if (userId !== by.userId && concerned.includes(userId))
        tell(
          server,
          userId,
          '重点人员',
          `${by.nickname}已将${person.name}移出“${name}”`,
          `views/halvet/peopleTransfer/index?id=${person.id}`,
        )
  }

  workflow<PeopleForm>(server, {
    code,
    name,
    // The office has begun it: somebody waits.
    binds: true,
    notes: ['information'],
    forms: [{ name, component: `views/epidemiccontrol/workflow/${component}` }],
    title: (form, starter) => `${name}：${named(peopleIn(server, form, starter))}`,
    may(form, starter) {
      const found = peopleIn(server, form, starter)
      if (!found.length) throw refuse('没有由您负责的人员')
      const busy = found.find(({ pointWfId }) => pointWfId)
      if (busy) throw refuse(`${busy.name}已经在其他流程中`)
    },
    copies: ({ main, form }) =>
      handlers(server)
        .staff(form.copyInfoUserList)
        .filter(({ userId }) => userId !== main.fqRyId),
    steps: Object.fromEntries(
      Object.entries(steps).map(([taskCode, step]) => [taskCode, { taskCode, copyInfoSpecial: true, ...step }]),
    ),
    changed({ main, form, streams }, change) {
      const { kind, step, user } = change
      const found = peopleIn(server, form, server.accounts.find(main.fqRyId))
      // Whoever is taken out of it, or comes to its end, is free for the next one.
      const before = people(server).rows.filter(({ pointWfId }) => pointWfId === main.id)
      for (const person of before) person.pointWfId = null
      if (kind === 'saved')
        for (const person of before)
          if (!found.includes(person)) {
            tellTakenOut(person, { main, streams }, user)
            if (form.selectIdentity) postpone(person)
          }
      if (main.ywState === '办理中') for (const person of found) person.pointWfId ??= main.id
      if (kind === 'finished') for (const person of found) person.settledAt = main.fqTime
      if (kind === 'revoked')
        for (const person of found) {
          restore(server, person, user)
          postpone(person)
        }
      for (const person of before) if (!person.pointWfId) person.was = null
      if (kind !== 'passed' && kind !== 'finished') return

      const mine = streams.findLast(({ taskId, blRyId }) => taskId === step && blRyId === user.userId)
      // Somebody else has it now, and nothing is done yet.
      if (mine?.endedBy) return
      const handlings = streams.filter(({ taskId, pid, endedBy }) => taskId === step && pid === mine?.pid && !endedBy)
      const left = handlings.filter((one) => one === mine || !one.jsTime)
      const passed = `${step} ${mine?.pid}`
      for (const person of found) {
        const concerned = [Number(form.pointObj?.[person.id]?.userId), ...answering(person)]
        const own = concerned.find((id) => left.some(isFor(id)))
        if (person.passed === passed || !(own ? isFor(own)(mine!) : left.length < 2)) continue
        person.passed = passed
        const { identity, changedTo, changedAt, diagnosis, decided, state, stateJson, keeperId } = person
        if (person.pointWfId)
          person.was ??= { identity, changedTo, changedAt, diagnosis, decided, state, stateJson, keeperId }
        done?.(person, form, change)
      }
    },
  })
}
