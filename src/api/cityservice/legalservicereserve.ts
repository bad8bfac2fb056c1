import { resource } from '@/utils/request'

export interface LawyerReservation {
  id: number
  name: string
  tel: string
  certificateType: string
  certificateNumber: string
  caseContent: string
  /** The lawyer's user id. */
  lawyerId: number
  lawyerName: string
  lawyerDeptId?: number
  expectedHandleDate: string
  reserveHandleDate: string | null
  reserveHandleLocation: string
  lawyerTel: string
  /** Why it was refused: a key of `lawyer_refuse_reason`, or free text. */
  reply: string
  reservationStatus: number
  createUserId: number
  createTime: string
}

const plain = resource<LawyerReservation>('cityservice/legalservicereserve')
export const lawyerReserveApi = {
  getPage: plain.fetchList,
  getObj: plain.getObj,
  addObj: plain.addObj,
  updateObj: plain.putObj,
}
