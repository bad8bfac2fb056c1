import { type PageQuery, type PageResult, request } from '@/utils/request'

/** What the police ask of somebody, one record for each who receives it. */
export interface TaskInstruction {
  id: number
  title: string
  /** A key of the dictionary `zl_task_type`. */
  taskType: string
  taskContent: string
  /** The content without its markup. */
  taskConcentText: string
  publishTime: string
  createDeptId: number | string
  createUserName: string
  createUserPhone: string
  tattachments: string
  receiveUserId?: number
  receiveUserName: string
  receiveUserPhone: string
  /** 0 waits, 1 was read, 2 accepted, 3 answered. */
  status: number
  feedbackTime?: string
  feedbackContent?: string
  attachments?: string
}

const base = 'citydata/dxjdrhtaskfeedback'
type Asked = Partial<PageQuery> & { id?: string; taskId?: string }

export const jdrhTaskFeedbackApi = {
  fetchList: (query: Asked) => request.get<PageResult<TaskInstruction>>(`${base}/appPage`, query),
  saveReceive: (task: TaskInstruction) => request.post(`${base}/saveReceive`, task),
  updateById: (task: TaskInstruction) => request.put(base, task),
}
