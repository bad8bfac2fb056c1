import { path, request, resource } from '@/utils/request'

/** A care visit. */
export interface CareRecord {
  controlId: number | string
  createUserName: string
  createTime: string
  workContent: string
  /** Paths of photos, joined by ",". */
  workPhones?: string | null
}

export const controlWorkApi = {
  addObj: resource<CareRecord>('control/dxcontrolwork', { isPrompt: false, load: false }).addObj,
  list: (person: number | string) => request.list<CareRecord>(path`control/dxcontrolwork/list/${person}`),
}
