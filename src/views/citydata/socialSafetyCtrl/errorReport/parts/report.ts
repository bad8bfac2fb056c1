/*
 * Loads a report about a key person and gives the rows of its form: reporter and time, which are
 * only shown, then the person and a description. Whether the record has an id tells a stored
 * report from a new one.
 */
import { type AbnormalReport, abnormalReportApi } from '@/api/citydata/dxwwerrorreport'
import { longText, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { useUserStore } from '@/store/user'
import { minuteText } from '@/utils/time'
import { about } from '../../parts/about'

export const load = ({ id = '' }) => abnormalReportApi.getObj(id)

// The server notes both: until then it is the user, now.
const reporter: FormLine<AbnormalReport> = {
  label: '汇报人',
  // The store is read when the text is asked for, not at import, so it names whoever is logged in
  // then.
  text: ({ id, createUserName }) => (id ? createUserName : useUserStore().userInfo?.nickname),
}
export const reportedAt: FormLine<AbnormalReport> = {
  label: '汇报时间',
  text: ({ id, createTime }) => minuteText(id ? createTime : new Date()),
}

/** Who reports when, of whom and what. */
export const rows = (maxlength: number): FormLine<AbnormalReport>[] => [
  reporter,
  reportedAt,
  about<AbnormalReport>('重点人员', 'peopleName', ({ id, fullName }) => ({ peopleId: id, peopleName: fullName })),
  longText('情况说明', 'statusText', upTo(maxlength)),
]
