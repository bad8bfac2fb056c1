import { resource } from '@/utils/request'

/** Where somebody under control has been. */
export interface Sojourn {
  id: number
  controlId: number | string
  controlName: string
  ljsKstime: string
  ljsJstime: string
  ljsAddress: string
  /** Means of transport. */
  ljsJtgj?: string
}

const { fetchList, addObj } = resource<Sojourn>('control/dxcontrolsojourn', { isPrompt: false, load: false })
export const controlSojournApi = { getPage: fetchList, addObj }
