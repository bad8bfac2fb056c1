import { request, resource } from '@/utils/request'

export interface MessageReply {
  id: number
  /** The message that it answers. */
  boardId: number | string
  rcontant: string
}

const quiet = { isPrompt: false, load: false }
const base = 'cityservice/dxmessagereply'
const plain = resource<MessageReply>(base)
const { fetchList, putObj } = resource<MessageReply>(`${base}/`, quiet)

export const messageReplyApi = {
  fetchList,
  getByboardId: (boardId: number | string) =>
    request.post<MessageReply | null>(`${base}/getByboardId`, { boardId }, quiet),
  getObj: plain.getObj,
  addObj: (record: Partial<MessageReply>) => request.post(`${base}/`, record, quiet),
  putObj,
  delObj: plain.delObj,
}
