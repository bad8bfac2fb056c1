import { request, resource } from '@/utils/request'

export interface LawyerProfile {
  id: number
  /** Names the lawyer in reservations, consultations and favourites. */
  userId: number
  deptId: number
  name: string
  /** "1" a man, "2" a woman. */
  sex: string
  photo: string
  phone: string
  qq: string
  weichat: string
  lawfirmId: number
  lawfirmJob: string
  practicingCertificateType: string
  jobtitle: string
  /** 1 practises, 2 has left, 3 is retired. */
  practiceStatus: number
  qualificationCertificate: string
  /** 1 a gold lawyer, 0 any other, -1 blacklisted. */
  state: number | string
  rateAvg: number
  helpCount: number
  /** JSON text of pairs: a group's code and that of one of its categories. */
  businessExpertise: string
  serviceExpertise: string
  /** Places such as "省->市->区", joined by ";". */
  rangesService: string
  honor: string
}

export interface LawFirm {
  value: number
  label: string
}

const plain = resource<LawyerProfile>('cityservice/legalservicelawyer')
export const lawyerApi = {
  getPage: plain.fetchList,
  getObj: plain.getObj,
  getAllLawfirm: () => request.list<LawFirm>('cityservice/legalservicelawfirm/list'),
}
