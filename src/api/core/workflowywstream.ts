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

export const workflowYwStreamApi = {
  myProcessingWorkflow: (query: Partial<PageQuery>) =>
    request.get<PageResult<ProcessingStep> | null>('core/workflowywstream/myprocessingworkflow', query, {
      isPrompt: false,
    }),
}
