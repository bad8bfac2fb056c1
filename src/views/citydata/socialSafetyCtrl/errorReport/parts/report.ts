import { type AbnormalReport, abnormalReportApi } from '@/api/citydata/dxwwerrorreport'
import { longText, text, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { about } from '../../parts/about'

export const load = ({ id = '' }) => abnormalReportApi.getObj(id)

/** Who reports when, of whom and what. */
export const rows = (maxlength: number): FormLine<AbnormalReport>[] => [
  text('汇报人', 'createUserName', { viewMode: true }),
  text('汇报时间', 'createTime', { viewMode: true }),
  about<AbnormalReport>('重点人员', 'peopleName', ({ id, fullName }) => ({ peopleId: id, peopleName: fullName })),
  longText('情况说明', 'statusText', upTo(maxlength)),
]
