import { resource } from '@/utils/request'

export interface LawyerProfile {
  id: number
  /** Names the lawyer in reservations, consultations and favourites. */
  userId: number
  deptId: number
  name: string
  phone: string
  serviceExpertise: string
  /** JSON text of pairs: a group's code and that of one of its categories. */
  businessExpertise: string
}

const plain = resource<LawyerProfile>('cityservice/legalservicelawyer')
export const lawyerApi = { getPage: plain.fetchList, getObj: plain.getObj }
