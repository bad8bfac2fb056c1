import { type PageResult, request, type RequestOptions } from '@/utils/request'

/** A notice as one of its receivers holds it. */
export interface ReceivedNotice {
  id: number
  /** The notice itself. */
  xxLyid: number
  categoryId: number
  xxTitle: string
  /** HTML. */
  xxContet: string
  fbrName: string
  fbTime: string
  isRead: '已读' | '未读'
  jsYrname: string
  createTime: string
}

export const tzgltzjsApi = {
  /** `ckry`: only the user's own. */
  getPage: (
    query: { current: number; size: number; isRead?: ReceivedNotice['isRead']; ckry?: string },
    options?: RequestOptions,
  ) => request.get<PageResult<ReceivedNotice> | null>('core/tzgltzjs/page/', query, { isPrompt: false, ...options }),
}
