import type { WorkEvent } from '../../../src/api/core/workeventinfo'
import { isWithin } from '../../city/departments'
import { type Account, isNamedIn } from '../../core/accounts'
import type { Server } from '../../core/server'
import { headline, near, settling } from '../events/workflows'
import { workersOf } from '../grids'
import { type Change, type Instance, type Step, workflow, workflowOf } from '../workflow/definition'
import { passOn } from '../workflow/passing'
import { begin } from '../workflow/saving'

const code = 'eventNewVersion'
export const last = 'Task_settle'

/** Where a registration begins, by the level at which somebody works. */
const starts = {
  Task_1up2xmf: '网格登记',
  Task_06dfp3r: '社区登记',
  Task_1ly2wpe: '街道登记',
  Task_1h0au07: '区成员单位登记',
  Task_0n4va23: '区中心登记',
  Task_1jh4v05: '市成员单位登记',
  Task_15rnnve: '市中心登记',
}

export interface KeptEvent extends WorkEvent {
  /** Nobody had answered it for days, and a colleague was told. */
  offered?: true
  /** Who was asked to answer it beside whoever did: they go on reading it. */
  asked?: number[]
}

const told = ({ eventOccurDescribe }: Partial<WorkEvent>) => eventOccurDescribe

/** Whom a report names neither finds nor handles it. */
export const notNamedIn = (event: Partial<WorkEvent>) => (user: Account) => !isNamedIn(told(event), user)

/** Staff read what happens where they work. */
export const reads = (server: Server, event: Partial<KeptEvent>, user: Account) =>
  server.can(user, 'DXROLE_CITY') &&
  (isWithin(String(event.eventWgId).slice(1), user.deptId) || !!event.asked?.includes(user.userId)) &&
  notNamedIn(event)(user)

/** Events that are registered at a desk, and reports that a grid worker has accepted. */
export function eventWorkflow(
  server: Server,
  may: (user: Account) => void,
  changed: (instance: Instance<WorkEvent>, change: Change, node: number) => void,
  tellEnd: (instance: Instance<WorkEvent>, outcome: string) => void,
) {
  const start: Omit<Step<WorkEvent>, 'name'> = { start: true, handleButton: '提交', revokeSwitch: true, next: [last] }
  workflow<WorkEvent>(server, {
    code,
    name: '事件登记',
    binds: true,
    told,
    readers: (user, form) =>
      reads(server, form, user) || (form.eventUserId === user.userId && server.can(user, 'DXROLE_WORK')),
    forms: [{ name: '事件', component: 'views/core/event/page/workflow/index-norvik' }],
    may: (_, user) => may(user),
    title: ({ eventOccurAddress, eventOccurDescribe }) => headline(eventOccurAddress, eventOccurDescribe) || '事件登记',
    steps: {
      ...Object.fromEntries(Object.entries(starts).map(([id, name]) => [id, { ...start, name }])),
      [last]: {
        ...settling<WorkEvent>(server, last, ({ form: { eventWgId, eventReceiveUserId } }, _, may) => {
          const accepted = server.accounts.having('ROLE_WORK').filter(({ userId }) => userId === eventReceiveUserId)
          const nearest = near(server, 'ROLE_WORK', String(eventWgId).slice(1), may)
          return [...new Set([...workersOf(server, eventWgId, may), ...nearest, ...accepted])]
        }),
        backSwitch: true,
        backList: [...Object.keys(starts), last],
      },
    },
    tellEnd,
    changed(instance, change) {
      const settles = instance.streams.some(({ taskId }) => taskId === last)
      changed(instance, change, change.kind === 'finished' ? 5 : settles ? 4 : 1)
    },
  })
}

/** Puts an accepted report into the hands of whoever accepted it. */
export function beginHandling(server: Server, event: WorkEvent, worker: Account) {
  const { stream } = begin(server, workflowOf(server, { code }), worker, { ...event })
  const choice = { task: { taskId: last, taskName: '' }, selectUserList: String(worker.userId) }
  passOn(server, worker, {
    id: stream.id,
    pzText: '受理',
    nextInfo: [{ ...choice, UserList: [], moreTimeLimit: [], dqTime: '' }],
  })
}
