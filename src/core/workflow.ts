import { navTo } from './navigation'

export const workflowPage = 'views/core/workflow/workflowYwMain/workflowApply'

/** Begins a workflow with what is known already; `taskId` names the step where it has several to begin with. */
export const startWorkflow = (code: string, { formData = {}, taskId }: { formData?: object; taskId?: string } = {}) =>
  navTo(workflowPage, { type: 'create', code, taskId, formData: JSON.stringify(formData) }, '0')

/** Opens an instance: to handle it for whoever holds one of its steps, else to read. */
export const openWorkflow = (id: string | number | null | undefined) => navTo(workflowPage, { type: 'Open', id })
