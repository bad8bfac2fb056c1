import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** What a resident has left for the city's staff. */
export interface CitizenMessage {
  id: number
  userId: number
  userName: string
  tel: string
  content: string
  /** "1" once it has been answered. */
  status: string
  /** A key of the dictionary `zq_lylx`. */
  type: string
  createTime: string
}

const quiet = { isPrompt: false, load: false }
const base = 'cityservice/dxmessageboard'
const plain = resource<CitizenMessage>(base)
const { fetchList, putObj } = resource<CitizenMessage>(`${base}/`, quiet)

export const messageBoardApi = {
  fetchList,
  /** Those that the user may answer. */
  managerPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<CitizenMessage>>(`${base}/managerPage`, query, quiet),
  getObj: plain.getObj,
  addObj: (record: Partial<CitizenMessage>) => request.post(`${base}/`, record, quiet),
  putObj,
  delObj: plain.delObj,
}
