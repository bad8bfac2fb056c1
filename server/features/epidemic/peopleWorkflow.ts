import type { PeopleForm } from '../../../src/views/epidemiccontrol/workflow/parts/people'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { type Change, type Instance, type Step, workflow } from '../workflow/definition'
import { type Controlled, people } from './people'
import { states } from './records'

export type Steps = Record<string, Step<PeopleForm>>

const idsIn = ({ peopleList = [], userList = [], list = [] }: Partial<PeopleForm>) =>
  [...peopleList, ...userList, ...list].map(({ id }) => String(id))

/** Who handles the steps of such workflows. */
export function handlers(server: Server) {
  const staff = (ids: unknown[] = []) =>
    ids.flatMap((id) => server.accounts.find(id) ?? []).filter((account) => server.can(account, 'DXROLE_WORK'))
  return {
    staff,
    district: () => server.accounts.having('ROLE_CO_QU'),
    /** Those whom the form of the step before has found. */
    proposed: ({ form }: Instance<PeopleForm>) => staff(form.nextUserList),
  }
}

/** Somebody's control goes on in another way, which the person's page tells. */
export function enter(server: Server, person: Controlled, state: string, place: string | null | undefined, by: string) {
  person.state = state
  const record = [place, `经办人：${by}`].filter(Boolean).join('，')
  states(server).add({ controlId: person.id, state, changeTime: now(), record })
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
    /** What becomes of each person once all who had to have done a step. */
    done?: (person: Controlled, form: Partial<PeopleForm>, change: Change) => void
  },
) {
  const { code, name, form: component, steps, done } = definition
  const found = ({ form }: Instance<PeopleForm>) =>
    people(server).rows.filter(({ id }) => idsIn(form).includes(String(id)))

  workflow<PeopleForm>(server, {
    code,
    name,
    forms: [{ name, component: `views/epidemiccontrol/workflow/${component}` }],
    title: (form) => `${form.ryType || name}（${idsIn(form).length}人）`,
    may(form) {
      const busy = people(server).rows.find(({ id, pointWfId }) => pointWfId && idsIn(form).includes(String(id)))
      if (busy) throw refuse(`${busy.name}已经在其他流程中`)
    },
    copies: ({ form }) => handlers(server).staff(form.copyInfoUserList),
    steps: Object.fromEntries(
      Object.entries(steps).map(([taskCode, step]) => [taskCode, { taskCode, copyInfoSpecial: true, ...step }]),
    ),
    changed(instance, change) {
      const { id, ywState } = instance.main
      const { kind, step } = change
      const isDone =
        (kind === 'passed' || kind === 'finished') &&
        instance.streams.every(({ taskId, jsTime }) => taskId !== step || jsTime)
      // Whoever is taken out of it, or comes to its end, is free for the next one.
      for (const person of people(server).rows) if (person.pointWfId === id) person.pointWfId = null
      for (const person of found(instance)) {
        if (ywState === '办理中') person.pointWfId ??= id
        if (isDone) done?.(person, instance.form, change)
      }
    },
  })
}
