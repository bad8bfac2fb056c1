import { type PageQuery, type PageResult, request } from '@/utils/request'

/** A workflow step that waits for the user, with what is to be known of its instance. */
export interface ProcessingStep {
  ywId: number
  ywTitle: string
  wfName: string
  taskName: string
  /** Names of those who handle the step. */
  blRyNames: string
  ksTime: string
  dqTime: string | null
  /** When it was finished. */
  jsTime: string | null
  /** When its handler first read it. */
  cyTime: string | null
}

/** An instance that the user has started. */
export interface StartedRow {
  id: number
  ywTitle: string
  ywState: string
  fqTime: string
  blTaskNames: string
  blRyNames: string
  bjTime: string | null
  cxTime: string | null
}

/** How far the instances of a workflow have come. */
export interface WorkflowTotals {
  zs: number
  /** Finished, and their share in percent. */
  ybj: number
  zbjl: number
  /** Started today. */
  jrzs: number
}

export const workflowYwStreamApi = {
  mystartworkflow: (query: Partial<PageQuery>) =>
    request.get<PageResult<StartedRow>>('core/workflowywstream/mystartworkflow', query, { isPrompt: false }),
  myProcessingWorkflow: (query: Partial<PageQuery>) =>
    request.get<PageResult<ProcessingStep> | null>('core/workflowywstream/myprocessingworkflow', query, {
      isPrompt: false,
    }),
  myalreadyworkflow: (query: Partial<PageQuery>) =>
    request.get<PageResult<ProcessingStep>>('core/workflowywstream/myalreadyworkflow', query, { isPrompt: false }),
  getBigScreenTj: (body: { deptId: number; returnParamt: string; wfCode: string; tableName: string }) =>
    request.search<WorkflowTotals>('core/workflowywstream/getBigScreenTj', body),
}
