import { workflowPage } from '@/core/workflow'
import { prepare } from '@/platform/pages'

/** Brings the form while the kind of report is being chosen. */
export function prepareReport() {
  prepare(workflowPage)
  void import('../../eventinfo/workflowForm/form.vue').catch(() => undefined)
}
