import { path, request, type RequestOptions } from '@/utils/request'

export interface MobileNotice {
  id: number
  title: string
  /** HTML. */
  content: string
  /** Seconds before it can be closed. */
  duration?: number | null
  /** 1: it can be closed. */
  canCancel: number
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const mobileNoticeApi = {
  /** Those that this user has yet to see. `pushTime`: when one was last confirmed on this phone. */
  mobileInfo: (query: { channel: string; version: string | number; pushTime?: number }) =>
    request.list<MobileNotice>('core/mobilenotice/mobileInfo', query, quiet),
  read: (id: number) => request.get(path`core/mobilenotice/read/${id}`, undefined, quiet),
  getTemporary: (key: string) =>
    request.get<MobileNotice | null>(path`core/mobilenotice/getTemporary/${key}`, undefined, quiet),
}
