import { type PageQuery, type PageResult, path, request } from '@/utils/request'

/** What the police make known, as one receiver sees it. */
export interface CooperationNotice {
  id: number
  title: string
  /** A key of the dictionary `notify_publish_type`. */
  publishType: string
  publishContent: string
  /** The content without its markup. */
  publishContentText: string
  publishTime: string
  publishDeptId: number | string
  publishUser: string
  publishUserPhone: string
  attachments: string
  /** Both are 0 until it was read. */
  feedbackStatus: number
  status: number
}

const received = 'citydata/dxjdrhnotifyfeedback'

export const jdrhNotifyApi = {
  myNotifyList: (query: PageQuery) =>
    request.get<PageResult<CooperationNotice>>(`${received}/fetchMyNotifyList`, query),
  readNotify: (id: string | number) => request.get(`${received}/${path`readNotify/${id}`}`),
  getMergeByNotifyIdAndReceiveId: (query: { id: string; userId?: string | number }) =>
    request.get<CooperationNotice>('citydata/dxjdrhnotify/getMergeByNotifyIdAndReceiveId', query),
}
