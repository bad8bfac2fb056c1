import { request } from '@/utils/request'

export interface ActivityType {
  id: number
  typeMc: string
  /** Whom it is for, joined by ","; left out, for everybody. */
  roleIds?: string | null
}

export const doingsTypeApi = {
  fetchAll: (query: { doingsMc?: string; createUserId: string }) =>
    request.list<ActivityType>('civora/dxdoingstytype/list', query, { isPrompt: false, load: false }),
}
