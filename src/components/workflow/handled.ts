import { openWorkflow } from '@/core/workflow'
import { choice, longText, options, text } from '../form/rowKinds'
import type { FormRow, StateTag } from '../form/rows'
import type { PageButton } from '../page/press'

/**
 * Reports that somebody accepts, a workflow handles and a citizen rates: what their lists and pages have in common.
 * They differ in the names of two fields.
 */
const solutions: Record<string, [string, StateTag['type']]> = {
  0: ['待解决', 'default'],
  1: ['已解决', 'success'],
  2: ['未解决', 'warning'],
}
const progress: Record<string, StateTag['type']> = { 办理中: 'default', 已办结: 'success' }

/** The three states of such a report beside each other. */
export function band(solution: unknown, workflowId: unknown, state: string | null, name = '办理状态') {
  const [text = '', type] = solutions[String(solution)] ?? []
  return [
    { label: '解决状态', text, type },
    {
      label: '受理状态',
      ...(workflowId ? { text: '已受理', type: 'success' as const } : { text: '未受理', type: 'warning' as const }),
    },
    { label: name, text: state ?? '', type: progress[state ?? ''] ?? 'warning' },
  ]
}

interface Solved {
  solveRyname: string
  solveDeptName: string
  solveTime: string
}

/** Whether it is solved; if so, also by whom and how. */
export function solution<Row extends Solved>(state: string & keyof Row, how: string & keyof Row): FormRow<Row>[] {
  const when = (row: Partial<Row>) => String(row[state]) === '1'
  const names = Object.fromEntries(Object.entries(solutions).map(([value, [name]]) => [value, name]))
  return [
    choice('解决状态', state, options(names)),
    text('解决人姓名', 'solveRyname', { when }),
    text('解决人部门', 'solveDeptName', { when }),
    text('解决时间', 'solveTime', { when }),
    longText('解决情况', how, { when }),
  ]
}

/** Leads to the workflow of an accepted report. */
export const showsWorkflow: PageButton<{ workflowId?: number | string | null }> = {
  text: '查看流程',
  when: ({ workflowId }) => workflowId,
  run: ({ workflowId }) => openWorkflow(workflowId),
}
