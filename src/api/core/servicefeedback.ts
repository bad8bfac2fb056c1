/*
 * Sends feedback to the server and reads it back, by page or singly by id, with any reply held in
 * the same record.
 */
import { path, type PageQuery, type PageResult, request, type RequestOptions } from '@/utils/request'

export interface FeedbackRecord {
  id: number
  /** Of the dictionary `feedback`. */
  category: string
  categoryName: string
  content: string
  contact: string
  /** Pictures and videos, joined by "|". */
  attachments: string
  createTime: string
  createUserId: number
  isDel: string
  /** Set once somebody has replied. */
  replyUserId?: number
  replyUserName?: string
  replyContent?: string
  replyTime?: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
export const serviceFeedbackApi = {
  // Since the record is partial, the compiler does not notice a missing `content` or `category`.
  addObj: (feedback: Partial<FeedbackRecord>) => request.post('core/servicefeedback', feedback, quiet),
  /** One's own. */
  fetchList: (query: Partial<PageQuery>) =>
    request.get<PageResult<FeedbackRecord>>('core/servicefeedback/my', query, quiet),
  // The type allows null for the record, so callers have to check before they read a field.
  getObj: (id: number | string) =>
    request.get<FeedbackRecord | null>(path`core/servicefeedback/${id}`, undefined, quiet),
}
