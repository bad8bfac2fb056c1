import { type ApiResponse, request, resource } from '@/utils/request'

/** An assignment of a leader, whom participants may help and copied users may follow. */
export interface WorkTask {
  id: number
  taskName: string
  taskMainType: '部门任务' | '个人任务'
  taskTypeCode: string
  taskTypeLabel: string
  taskDescribe?: string
  /** JSON text of stored files. */
  file?: string
  leaderUserId: number | string
  leaderUserName: string
  taskDeptId: number | string
  taskDeptName: string
  /** Ids and names of several users are joined by ",". */
  canyurenUserId?: string
  canyurenUserName?: string
  copyUserId?: string
  copyUserName?: string
  createUserId: number
  createTime: string
  taskStartTime?: string
  taskEndTime?: string
  taskScore: number
  assessmentStandard?: string
  /** In percent. */
  taskProgress: number
  taskState: '待处理' | '处理中' | '待考核' | '已完成'
  priorityLevel: string
  /** Set once somebody has urged it. */
  isCui?: string
  /** The remark sent with an action. */
  keyWord?: string
}

export interface TaskAssessment {
  taskId: number
  taskName: string
  taskScore: number
  userId: number | string
  userName: string
  assessmentScore: number
  assessmentComment: string
  /** One to five stars. */
  assessmentSatisfaction: number
  assessmentUserName?: string
}

export interface TaskLogEntry {
  createUserName: string
  logTime: string
  logType: string
  logInfo: string
  /** Address of a picture. */
  logFile?: string
}

export interface TaskMain {
  task: WorkTask
  taskAssessment: TaskAssessment | null
  taskLogList: TaskLogEntry[]
}

const base = 'core/dxtask'
const quiet = { isPrompt: false }
const { fetchList, getObj, addObj } = resource<WorkTask>(base, quiet)

const action =
  <Body>(name: string) =>
  (body: Body): Promise<ApiResponse> =>
    request.put(`${base}/${name}`, body, quiet)

export const taskApi = {
  fetchList,
  getObj,
  addObj,
  getTaskMain: (id: string | number) =>
    request.get<TaskMain>(`${base}/taskmain/${encodeURIComponent(id)}`, {}, { ...quiet, lists: ['taskLogList'] }),
  /** Reports progress. */
  jindu: action<Partial<WorkTask>>('jindu'),
  /** Assesses. */
  kaohe: action<{ task: Pick<WorkTask, 'id'>; taskAssessment: TaskAssessment }>('kaohe'),
  /** Urges. */
  cuiban: action<Partial<WorkTask>>('cuiban'),
  /** Begins anew. */
  chongqi: action<Partial<WorkTask>>('chongqi'),
  /** Hands over to another leader. */
  zhuanban: action<Partial<WorkTask>>('zhuanban'),
}
