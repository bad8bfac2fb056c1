import { resource } from '@/utils/request'

export interface Enrolment {
  id: number
  doingsId: number
  /** "0" awaits its review. */
  spStatus: string
  createUserId: number
}

export const doingsEnrollApi = resource<Enrolment>('civora/dxdoingstyenroll', { isPrompt: false, load: false })
