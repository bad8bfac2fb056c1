import { type AbnormalReport, abnormalReportApi } from '@/api/citydata/dxwwerrorreport'
import { longText, text, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { minuteText } from '@/utils/time'
import { about } from '../../parts/about'

export const load = ({ id = '' }) => abnormalReportApi.getObj(id)

export const reportedAt: FormLine<AbnormalReport> = {
  label: '汇报时间',
  text: ({ createTime }) => minuteText(createTime),
}

/** Who reports when, of whom and what. */
export const rows = (maxlength: number): FormLine<AbnormalReport>[] => [
  text('汇报人', 'createUserName', { viewMode: true }),
  reportedAt,
  about<AbnormalReport>('重点人员', 'peopleName', ({ id, fullName }) => ({ peopleId: id, peopleName: fullName })),
  longText('情况说明', 'statusText', upTo(maxlength)),
]
