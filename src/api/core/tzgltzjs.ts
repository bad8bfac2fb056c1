import { found, type PageQuery, type PageResult, request, type RequestOptions } from '@/utils/request'
import type { NoticeSwitches } from './tzglnotice'

/** A notice as one of its receivers holds it. */
export interface ReceivedNotice extends Partial<NoticeSwitches> {
  id: number
  /** The notice itself. */
  xxLyid: number
  categoryId: number
  xxTitle: string
  /** HTML, or the plain text that was typed. */
  xxContet: string
  /** JSON text of stored files. */
  xxFile?: string
  fbrName: string
  fbTime: string
  isRead?: '已读' | '未读'
  jsYrname: string
  /** When it was read. */
  jsTime?: string
  createTime: string
  /** JSON text; `khbz` of a task is HTML. */
  qtJson?: string
}

interface ReceivedQuery extends PageQuery {
  isRead?: ReceivedNotice['isRead']
  /** Given, only the user's own. */
  ckry?: string
  categoryId?: number
  xxLyid?: number | string
  xxTitle?: string
  /** In milliseconds. */
  startTime?: number
  endTime?: number
  isDel?: string
}

const base = 'core/tzgltzjs'
const quiet = { isPrompt: false }

/** These replies hold what they bring one level deeper. */
const inner = <Data>(action: string, id: number | string) =>
  request.get<{ data: Data }>(`${base}/${action}/${encodeURIComponent(id)}`, {}, quiet)

export const tzgltzjsApi = {
  fetchList: (query: Partial<ReceivedQuery>) => request.get<PageResult<ReceivedNotice>>(`${base}/page`, query, quiet),
  getPage: (query: Partial<ReceivedQuery>, options?: RequestOptions) =>
    request.get<PageResult<ReceivedNotice>>(`${base}/page/`, query, { ...quiet, ...options }),
  /** By the id of a receiver's record or of the notice. */
  getObjByNotice: async (id: number | string) => found(await inner<ReceivedNotice>('getObjByNotice', id)),
  /** Whether something in a category is unread. */
  getIsReadByCategoryId: (categoryId: number) => inner<boolean>('getIsReadByCategoryId', categoryId),
  updateIsRead: (id: number | string) => inner<null>('updateIsRead', id),
  /** Tells that the user has looked at it. */
  upgxck: (id: number | string) => inner<null>('gxck', id),
}
