import type { WorkEvent } from '../../../src/api/core/workeventinfo'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { near } from '../events/workflows'
import { workersOf } from '../grids'
import { type Instance, type Step, workflow, workflowOf } from '../workflow/definition'
import { passOn } from '../workflow/passing'
import { begin } from '../workflow/saving'

const code = 'eventNewVersion'
const settling = 'Task_settle'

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

/** Events that are registered at a desk, and reports that a grid worker has accepted. */
export function eventWorkflow(
  server: Server,
  may: (user: Account) => void,
  changed: (instance: Instance<WorkEvent>, node: number, result?: string) => void,
) {
  const start: Omit<Step<WorkEvent>, 'name'> = { start: true, handleButton: '提交', next: [settling] }
  workflow<WorkEvent>(server, {
    code,
    name: '事件登记',
    readers: (user) => server.can(user, 'DXROLE_WORK'),
    forms: [{ name: '事件', component: 'views/core/event/page/workflow/index-norvik' }],
    may: (_, user) => may(user),
    title: ({ eventOccurDescribe }) => eventOccurDescribe?.slice(0, 20) || '事件登记',
    steps: {
      ...Object.fromEntries(Object.entries(starts).map(([id, name]) => [id, { ...start, name }])),
      [settling]: {
        name: '处置',
        who: ({ form: { eventWgId } }) => [
          ...new Set([...workersOf(server, eventWgId), ...near(server, 'ROLE_WORK', String(eventWgId).slice(1))]),
        ],
        formMode: '查看',
        handleButton: '办结',
        attachFileConfig: [{ fjName: '处置照片' }],
      },
    },
    changed(instance, { kind, text }) {
      const { main, streams } = instance
      const settles = streams.some(({ taskId }) => taskId === settling)
      changed(instance, main.ywState === '已办结' ? 5 : settles ? 4 : 1, kind === 'finished' ? text : undefined)
    },
  })
}

/** Puts an accepted report into the hands of whoever accepted it. */
export function beginHandling(server: Server, event: WorkEvent, worker: Account) {
  const { stream } = begin(server, workflowOf(server, { code }), worker, { ...event })
  const choice = { task: { taskId: settling, taskName: '' }, selectUserList: String(worker.userId) }
  passOn(server, worker, {
    id: stream.id,
    pzText: '受理',
    nextInfo: [{ ...choice, UserList: [], moreTimeLimit: [], dqTime: '' }],
  })
}
