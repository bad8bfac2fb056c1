import { request, resource } from '@/utils/request'

/** A standard wording for opinions. */
export interface PhraseTemplate {
  id: number
  /** Key of the dictionary "model_type"; the types below it stand in the dictionary of that name. */
  systemType: string
  modelType: string
  /** Free text; the code of the workflow where it is meant for one only. */
  modelExclusiveType: string
  scriptModel: string
  createUserId: number
}

const base = 'core/workflowywmodel'

export const workflowYwModelApi = {
  page: resource<PhraseTemplate>(base, { isPrompt: true }).fetchList,
  getScript: (query: Pick<PhraseTemplate, 'modelExclusiveType' | 'modelType' | 'createUserId'>) =>
    request.search<PhraseTemplate>(`${base}/getScript`, query, { load: false }),
}
