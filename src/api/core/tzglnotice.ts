import { request, resource } from '@/utils/request'

export interface NoticeCategory {
  id: number
  categoryName: string
}

type Switch = '开' | '关'
export interface NoticeSwitches {
  isReceipt: Switch
  isPraise: Switch
  isComment: Switch
  /** Comments wait for a review. */
  isCommentCheck: Switch
}

export interface NoticeRecord extends NoticeSwitches {
  id: number
  xxTitle: string
  categoryId: number
  categoryName: string
  xxContet: string
  /** JSON text of stored files. */
  xxFile: string
  /** When it is to be published; left out, at once. */
  dsTime?: string
  isSendMessage: Switch
  isPush: Switch
  tztgFl: 1
  createTime: string
  createUserId: number
  /** How many have not read it. */
  unread?: number
}

const quiet = { isPrompt: false }
const { fetchList, getObj, addObj } = resource<NoticeRecord>('core/tzglnotice', quiet)

export const tzglnoticeApi = {
  getAll: (typeModel?: string) => request.list<NoticeCategory>('core/tzglcategory/list/', { typeModel }, quiet),
  getPage: fetchList,
  getObj,
  addObj,
  /** Tells once more those who have not read it. */
  urge: (id: number) => request.post('core/tzglnotice/cuiban', { id }),
}
