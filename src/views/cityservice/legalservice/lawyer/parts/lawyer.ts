/*
 * Chooses a lawyer's picture and opens the pages for a question or a reservation, with the
 * lawyer's data in the query.
 */
import type { LawyerProfile } from '@/api/cityservice/legalservicelawyer'
import { navTo } from '@/core/navigation'

export const portraitOf = ({ photo, sex }: LawyerProfile) =>
  photo || `/static/sysImg/lawyer-${String(sex) === '2' ? 'woman' : 'man'}.png`

/**
 * `lawyerId` is the profile's `userId`, so both pages get the same key.
 */
const forLawyer = ({ userId, name, phone }: LawyerProfile) => ({ lawyerId: userId, lawyerName: name, lawyerTel: phone })
export const consult = (lawyer: LawyerProfile) =>
  navTo('views/cityservice/legalservice/consule/iwantconsule', forLawyer(lawyer), '1')
export const reserve = (lawyer: LawyerProfile) =>
  navTo('views/cityservice/legalservice/lawyer-reserve/people/index', forLawyer(lawyer), '0')
