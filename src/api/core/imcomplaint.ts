import { request } from '@/utils/request'

type Id = string | number

export interface ImComplaint {
  /** Kind of the conversation. */
  type: string
  userId: Id
  /** The other user of a conversation of two, else the department or group. */
  complaintUserId: Id
  reason: string
  describes?: string
  /** Server paths joined by "|". */
  evidence?: string
}

export const imComplaintApi = {
  save: (complaint: ImComplaint) => request.post('core/imcomplaint/save', complaint),
}
