import { resource } from '@/utils/request'

/** A workflow instance sent to a user for information. */
export interface YwCopyInfo {
  ywId: number | string
  ywTitle: string
  wfName: string
  /** Who received it. */
  jsRyId: number
  jsTime: string
  /** When it was read. */
  cyTime: string | null
  ksTime: string
}

const { fetchList } = resource<YwCopyInfo>('core/workflowywcopyinfo', { isPrompt: false })

export const workflowYwCopyInfoApi = { fetchList }
