import { path, request } from '@/utils/request'
import type { YwCopyInfo } from './workflowywcopyinfo'

type Id = number | string

/** An extra button of a step. */
export interface WorkflowButton {
  buttonName: string
  /** "传递" passes on, "保存" saves; anything else only saves without a word. */
  buttonType: string
  /** The step it aims at. */
  taskId?: string
  /** Ids of the roles that see it; nobody named means everybody. */
  roles?: number[]
  nextFastMode?: boolean
  nextWinName?: string
}

/** What a workflow's configuration says of one step. */
export interface StepConfig {
  taskId: string
  taskName: string
  /** What sub-forms tell steps apart by. */
  taskCode?: string
  /** "普通" is handled by one person, "会签" by all who are chosen. */
  taskType?: string
  taskExplain?: string
  taskIcon?: string
  taskIconColor?: string
  /** "查看": the form is read-only. */
  formMode?: string
  formConfig?: { key: string; display?: boolean; disabled?: boolean }[]
  formParameter?: Record<string, unknown>
  wfWinComponent?: { name: string; component: string }[]
  attachFileConfig?: { fjName: string; fjXz?: string }[]
  handleButton?: string
  buttonConfig?: WorkflowButton[]
  saveSwitch?: boolean
  revokeSwitch?: boolean
  backSwitch?: boolean
  backList?: string[]
  delay?: boolean
  delayMode?: string
  rootNodeWeight?: number
  rootRole?: number[]
  handleText?: string
  TextSwitch?: string
  handleResult?: boolean
  handleResultType?: { label: string; value: Id }[]
  handleResultDefault?: Id
  nextFastMode?: boolean
  nextWinName?: string
  nextAnnexMode?: string
  nextAnnexTitle?: string
  personnelDefault?: string
  copyInfoSpecial?: boolean
}

export interface WorkflowDefinition {
  id: number
  wfCode: string
  wfName: string
  /** "组件", "数据应用", else one designed form. */
  wfWinConfig: string
  /** JSON text of {buttonConfig, restartSwitch, wfConfigScriptModel}. */
  wfConfigBase?: string | null
}

interface WorkflowRelease {
  id: number
  /** JSON text of a `ReleaseConfig`. */
  wfConfig: string
}

/** Texts in it are JSON themselves. */
export interface ReleaseConfig {
  wfConfigLine?: string | null
  wfConfigNode?: string | null
  wfConfigGateway?: string | null
  wfInfoSvg?: string | null
  wfWinConfig?: string
  wfWinFormConfig?: string | null
  wfWinComponent?: string | null
  editionType?: string
}

export interface FlowElement {
  type?: string
  incoming?: string[]
  outgoing?: string[]
  sourceRef?: string
  targetRef?: string
}
export type FlowGraph = Record<string, FlowElement> & { StartTask?: string[] }

/** An instance. */
export interface YwMain {
  id: number
  wfId: number
  ywMainCode: string
  ywTitle: string
  ywState: '办理中' | '挂起中' | '已办结' | '已撤销'
  /** How far it has come, as its steps count it. */
  ywProgress?: number | null
  formData: string
  fqRyId: number
  fqRyName: string
  fqDwId: number
  fqDwName: string
  fqBmId: number
  fqBmName: string
  fqTime: string
  bjRyId?: number | null
  bjTime?: string | null
  ywDqTime?: string | null
  ywDqYellowTime?: string | null
  ywDqRedTime?: string | null
  sourceService?: string | null
  sourceId?: Id | null
}

/** One handling of a step. */
export interface YwStream {
  id: number
  ywId: number
  /** The handling it came from; 0 for the first. */
  pid: number
  taskId: string
  taskName: string
  blRyId: number
  blRyName: string
  blDwName: string
  blBmName: string
  ksTime: string
  jsTime: string | null
  cyTime: string | null
  dqTime: string | null
  taskPz: string | null
  /** JSON text of `SysFile[]`. */
  taskFj: string | null
  retreatInfo: string | null
  /** Who made it needless before its handler had done anything. */
  endedBy?: string
  /** Those from whom it was taken over. */
  standsFor?: number[]
}

export interface YwAttachfile {
  id?: number
  /** The handling at which it was added. */
  stId?: number
  groupName: string
  fileName?: string
  fileUrl: string
  fileType?: string | number
  fileSize?: number
  upRyId?: Id
  upRyName?: string
  upTime?: string
}

export interface WorkflowConfig {
  config: WorkflowDefinition
  release: WorkflowRelease
  dataconfig?: { appCode: string; formConfig?: string | null } | null
}

export interface WorkflowInstance extends WorkflowConfig {
  ywMain: YwMain
  ywStreams: YwStream[]
  ywStreamAll: YwStream[]
  ywAttachfiles: YwAttachfile[]
  copyInfoList: YwCopyInfo[]
  /** An open step that the user may take over from a colleague. */
  standIn?: YwStream
}

export interface SaveRequest extends Partial<YwMain> {
  formData: string
  wfId: number
  wfReleaseId: number
  userId?: Id
  taskId: string
  /** 0 for a new instance. */
  streamId: number
  ywAttachfiles: YwAttachfile[]
  fqRyInfo: string
  dqFileGroup: string
}

export type SaveReply = Pick<WorkflowInstance, 'ywMain' | 'ywStreams' | 'ywStreamAll' | 'ywAttachfiles'> & {
  /** The handling that the user now holds. */
  ywStream: YwStream
}

export interface Candidate {
  orgaId: Id
  orgaName: string
  deptId: Id
  deptName: string
  userId: Id
  userName: string
  jobtitle?: string | null
}
interface TimeLimit {
  /** Hours. */
  timeLimit: number
  dqTime: string
}
export interface NextStep {
  TaskId: string
  UserList: Candidate[]
  moreTimeLimit?: TimeLimit[] | null
}
/** What was chosen for a next step. `selectUserList` holds "organisation-department-user". */
export interface NextChoice {
  task: StepConfig
  UserList: (Candidate & { id: string; name: string })[]
  selectUserList: string | string[]
  moreTimeLimit: TimeLimit[]
  dqTime: string
}
export interface NextRequest {
  id: number
  pzText: string
  pzFj: string
  nextInfo: NextChoice[]
  userIds: Id[]
  nextTaskId: string
  handleResult?: Id
  handleResultText?: string
}
export interface BackRequest {
  streamId: number
  backId: number
  backText: string
  backType: '退回'
}

export interface CreateRequest {
  wfCode: string
  userId?: Id
  /** JSON text. */
  formData: string
  /** The start step, or "". */
  taskId: string
}

const base = 'core/workflowywmain'
const instance = { lists: ['ywStreams', 'ywStreamAll', 'ywAttachfiles', 'copyInfoList'] }

export const workflowYwMainApi = {
  getConfig: (query: { wfCode?: string; id?: Id }) => request.get<WorkflowConfig | null>(`${base}/getconfig`, query),
  getYwConfig: (id: Id) =>
    request.get<WorkflowInstance | null>(`${base}/${path`getywconfig/${id}`}`, undefined, instance),
  ywSave: (body: SaveRequest) => request.post<SaveReply>(`${base}/ywsave`, body, instance),
  /** What follows may depend on what is decided. */
  getNext: (stream: Id, taskId = '', handleResult?: Id) =>
    request.list<NextStep>(
      `${base}/${path`getnext/${stream}/${taskId || 'noTask'}`}`,
      handleResult === undefined ? undefined : { handleResult },
      { lists: ['UserList'] },
    ),
  nextStream: (body: NextRequest) => request.post(`${base}/nextstream`, body),
  backStream: (body: BackRequest) => request.post(`${base}/backstream`, body),
  ywRevoke: (stream: Id, reason: string) =>
    request.get(`${base}/${path`ywrevoke/${stream}/${reason}`}`, undefined, { once: true }),
  ywRestart: (id: Id, reason: string) =>
    request.get(`${base}/${path`ywrestart/${id}/${reason}`}`, undefined, { once: true }),
  standIn: (stream: Id) => request.post(`${base}/${path`standin/${stream}`}`),
  readStream: (stream: Id) => request.get(`${base}/${path`readstream/${stream}`}`, undefined, { silent: true }),
  readCopyInfo: (id: Id) => request.get(`${base}/${path`readcopyinfo/${id}`}`, undefined, { silent: true }),
  InsetYwCreate: (body: CreateRequest) =>
    request.post<{ ywMain: Pick<YwMain, 'id' | 'ywMainCode'> }>(`${base}/ywcreate`, body),
}
