import { path, request } from '@/utils/request'

/** A state of control that began. */
export interface ControlStateChange {
  state: string
  changeTime: string
  record: string
}

export const controlStateApi = {
  getByControlId: (person: number | string) =>
    request.list<ControlStateChange>(path`control/dxcontrolstate/getByControlId/${person}`),
}
