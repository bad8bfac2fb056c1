import { resource } from '@/utils/request'

export interface LeaderContact {
  id: number
  name: string
  departName: string
  /** Job title. */
  post: string
  /** Mobile. */
  telephone?: string
  /** Landline. */
  phone?: string
  groupName: string
}

const plain = resource<LeaderContact>('core/communicationmanagement', { isPrompt: false, load: false })

export const leaderContactApi = {
  /** All at once, in the order of the directory. */
  fetchList: (searchName: string) =>
    plain.fetchList({ current: 1, size: 9999, sort: 'user_index asc,groupName ', dir: 'desc', searchName }),
  getObj: plain.getObj,
}
