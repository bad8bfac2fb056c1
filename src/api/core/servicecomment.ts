import { request, type RequestOptions, resource } from '@/utils/request'

/** Names an item of any kind: a news article, a notice, a knowledge entry. */
export interface ItemKey {
  infoId: string | number
  infoSourceMain: string
  infoSourceDeputy: string
}

/** How many users did it, and whether the signed-in one did. */
export interface ItemCount {
  sum?: number
  my?: number
}

export interface ServiceComment extends ItemKey {
  id: number
  title: string
  userId: number
  userName: string
  /** "0" waits for its review, "9" shows. */
  checkStatus: '0' | '9'
  infoComment: string
  publishTime: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const { fetchList, addObj } = resource<ServiceComment>('core/servicecomment', quiet)

export const serviceCommentApi = {
  fetchList,
  addObj,
  getBySum: (item: ItemKey) => request.post<ItemCount | null>('core/servicecomment/getBySum', item, quiet),
}
