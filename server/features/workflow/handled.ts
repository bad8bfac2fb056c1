import type { ServerFormColumn } from '../../../src/components/server-form/option'
import { department } from '../../city/departments'
import type { Server } from '../../core/server'
import { backTo, type Change, type Instance, type Step, type Workflow, workflow } from './definition'
import { handlers } from './handlers'
import { sample } from './sample'
import { streamsOf } from './store'

interface Handled<Form extends object> {
  code: string
  name: string
  /** What was reported, as the workflow shows it. */
  column: ServerFormColumn[]
  title: (form: Partial<Form>) => string
  told?: Workflow<Form>['told']
  may?: Workflow<Form>['may']
  /** Steps at which the office may begin; one unless told otherwise. */
  starts?: string[]
  /** What else there is to say of the step that settles it. */
  settling?: Partial<Step<Form>>
  /** The feature's own record follows its instance. */
  follow: (instance: Instance<Form>, change: Change) => void
}

/** Whoever settles a report says whether that has solved it. */
export const solvedOrNot: Partial<Step<object>> = {
  handleResult: true,
  handleResultDefault: '1',
  handleResultType: [
    { label: '已解决', value: '1' },
    { label: '未解决', value: '2' },
  ],
}

/** What a report says of its end: whether it is solved, by whom, when and how. Before that, nothing. */
export const solutionOf = ({ main }: Instance<object>, { kind, text = '', result, user }: Change) =>
  kind === 'finished' && {
    solveState: result === '未解决' ? 2 : 1,
    solveSituation: text,
    solveRyname: user.nickname,
    solveDeptId: user.deptId,
    solveDeptName: department(user.deptId)?.name ?? '',
    solveTime: main.bjTime!,
  }

/**
 * A report that an office accepts and another one settles. `accept` gives samples: the instance of a record, which has
 * come to its end if there is an opinion with which it was settled.
 */
export function handled<Form extends object>(
  server: Server,
  { starts = ['accept'], column, settling, follow, ...names }: Handled<Form>,
) {
  const accept = { name: '受理', start: true as const, formMode: '查看', handleButton: '交办', next: ['settle'] }
  workflow<Form>(server, {
    ...names,
    binds: true,
    needs: 'DXROLE_CITY',
    form: { column },
    readers: (user) => server.can(user, 'DXROLE_CITY'),
    steps: {
      ...Object.fromEntries(starts.map((id) => [id, accept])),
      settle: {
        name: '办理',
        who: () => handlers(server),
        formMode: '查看',
        attachFileConfig: [{ fjName: '办理照片' }],
        handleButton: '办结',
        ...backTo(...starts),
        ...settling,
      },
    },
    changed: follow,
  })
  return {
    accept(form: Form, by: string, opinion: string | false, daysAgo: number) {
      const main = sample(server, names.code, by, form, opinion ? [by, by] : [by], daysAgo)
      if (opinion) streamsOf(server, main.id).at(-1)!.taskPz = opinion
      return main
    },
  }
}
