import { resource } from '@/utils/request'

/** A danger that cannot wait for a workflow. */
export interface UrgentEvent {
  userName: string
  userTel: string
  /** Longitude and latitude, degrees. */
  jingDu: number
  weiDu: number
  address: string
  description: string
  /** Addresses of pictures, joined by ",". */
  attachments: string
}

export const eventUrgentApi = {
  eventurgentSave: resource<UrgentEvent>('cityservice/eventurgent', { isPrompt: true, load: true }).addObj,
}
