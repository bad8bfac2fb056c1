/*
 * Describes reservations with a lawyer for the lists and pages of both sides. `reservations` shows
 * them as cards with the state from the table below and opens a tapped one. `applicant` and
 * `applied` are rows for a single reservation, which `load` fetches with its reason in readable
 * form.
 */
import { booking } from '@/api/cityservice/booking'
import { lawyerReserveApi, type LawyerReservation } from '@/api/cityservice/legalservicereserve'
import { dateTime, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordList } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import { navTo } from '@/core/navigation'
import { useDictStore } from '@/store/dict'

/**
 * The keys come from `booking`, so the codes themselves are kept in one place.
 */
export const { state, at } = states('reservationStatus', {
  [booking.asked]: ['正在预约', 'warning'],
  [booking.seen]: ['已查看'],
  [booking.accepted]: ['预约成功', 'success'],
  [booking.refused]: ['预约拒绝', 'danger'],
  [booking.withdrawn]: ['取消预约'],
  other: ['未知'],
})

/** The reservations of one side; a tap opens them on that side's page. */
export const reservations = (side: 'people' | 'work', whose: object): RecordList<LawyerReservation> => ({
  call: lawyerReserveApi.getPage,
  parameters: whose,
  card: {
    title: 'caseContent',
    written: true,
    state,
    lines: [{ label: '创建时间:', value: 'createTime', dateformat: 'YYYY-MM-DD HH:mm' }],
    // The side is a folder in the path: 'work' opens "lawyer-reserve/work/detail".
    open: ({ id }) => navTo(`views/cityservice/legalservice/lawyer-reserve/${side}/detail`, { id }),
  },
})

/** The lawyer calls; nobody calls himself. */
export const applicant = (dial = false): FormLine<LawyerReservation>[] => [
  { heading: '基本信息' },
  text('申请人姓名', 'name'),
  text('联系电话', 'tel', { dial }),
  text('证件类型', 'certificateType'),
  text('身份证号', 'certificateNumber'),
]

export const applied = dateTime<LawyerReservation>('申请时间', 'createTime', { dateformat: 'YYYY-MM-DD HH:mm' })

/** A reason for a refusal was typed, or chosen from a dictionary and comes as its key. */
export async function load({ id = '' }) {
  // The dictionary is asked for only when there is a reply to look up.
  const reply = await lawyerReserveApi.getObj(id)
  const reasons = reply.data?.reply ? await useDictStore().getDict('lawyer_refuse_reason') : []
  // Compared as text, since the key may come as a number. A typed reason matches no key and stays
  // as it was written; a match is replaced in the reply itself, which is then returned.
  const reason = reasons.find(({ value }) => value === String(reply.data.reply))
  if (reason) reply.data.reply = reason.label
  return reply
}
