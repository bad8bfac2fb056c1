import { path, request, type RequestOptions } from '@/utils/request'

export interface WorkLog {
  id: number
  logTitle: string
  /** The work done; a new entry sends it as `log`. */
  logDetail: string
  /** Who gets a copy: user ids joined by ",". */
  toIds: string
  userAvatar?: string
  createTime: string
  /** "other": a copy of somebody else's. */
  flag?: string
}

export type NewWorkLog = Pick<WorkLog, 'logTitle' | 'toIds' | 'userAvatar'> & { log: string }

const telling: RequestOptions = { isPrompt: true, load: false }

export const workLogApi = {
  createLog: (log: NewWorkLog) => request.post('core/worklog/createLog', log, telling),
  /** All entries of one day. */
  fetchList: (createTime: string) => request.search<WorkLog>('core/worklog/getAppLogPage', { createTime }, telling),
  getEntityById: (id: string) => request.get<WorkLog>(path`core/worklog/${id}`),
  /** The text of the user's previous entry. */
  getWorkLinkData: (createUserId: number | undefined) =>
    request.post<string | null>('core/worklog/getWorkLinkData', { createUserId }, { load: true }),
}
