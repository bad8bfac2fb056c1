import { request, resource } from '@/utils/request'

/** Somebody who lives with a person under control. */
export interface CoResident {
  controlId: number | string
  name: string
  idcard?: string
  tel: string
  gender: string
  age: number
  relationship: string
}

const base = 'control/dxcoowner'
const quiet = { isPrompt: false, load: false }

export const coOwnerApi = {
  getByAll: (controlId: number | string) => request.list<CoResident>(`${base}/pageByAll`, { controlId }, quiet),
  addObj: resource<CoResident>(base, quiet).addObj,
}
