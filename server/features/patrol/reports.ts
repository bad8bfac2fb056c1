/*
 * Defines the workflow by which a finding at a checkpoint is reported and then handled. A report
 * goes through two steps, from whoever is on patrol to the director, and its form is built from
 * the columns listed first. The address of the page that starts it is registered as a router code.
 */
import type { ServerFormColumn } from '../../../src/components/server-form/option'
import type { Server } from '../../core/server'
import { workflow } from '../workflow/definition'

const column: ServerFormColumn[] = [
  { type: 'input', prop: 'spotName', label: '打卡点位', readonly: true },
  { type: 'addressMapForm', prop: 'lng', label: '位置' },
  { type: 'textarea', prop: 'found', label: '发现的情况', required: true, rules: [{ required: true }] },
  { component: 'v-avue-files', prop: 'photo', label: '现场照片' },
]

/** What staff find at a checkpoint; the page of the patrol hands over which one it is. */
export function reports(server: Server) {
  const code = 'patrol_report'
  workflow<{ spotName: string }>(server, {
    code,
    name: '巡逻打卡上报',
    needs: 'DXROLE_CITY',
    form: { column },
    // The title is made from the form's spotName; without one it is just 巡逻上报.
    title: ({ spotName = '' }) => `${spotName}巡逻上报`,
    steps: {
      report: { name: '上报', start: true, handleButton: '上报', next: ['handle'] },
      handle: {
        name: '处理',
        // Looked up when the step needs somebody, not at start-up. The account named director has
        // to exist, as nothing stands in for it.
        who: () => [server.accounts.byName('director')!],
        assigned: true,
        formMode: '查看',
        handleButton: '处理完成',
      },
    },
  })
  // The address carries the same code as the workflow above; were they to differ, the page would
  // ask for another workflow.
  const value = `views/core/workflow/workflowYwMain/workflowApply?type=create&code=${code}`
  server.routerCodes.push({ value, label: '巡逻打卡上报_1', description: '中心城区巡逻路线' })
}
