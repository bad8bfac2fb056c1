import { path, request } from '@/utils/request'

/** A care visit. */
export interface CareRecord {
  createUserName: string
  createTime: string
  workContent: string
  /** Paths of photos, joined by ",". */
  workPhones?: string | null
}

export const controlWorkApi = {
  list: (person: number | string) => request.get<CareRecord[] | null>(path`control/dxcontrolwork/list/${person}`),
}
