import { type WorkReport, workReportApi } from '@/api/citydata/dxwwworklog'
import { files, longText, mapPoint, text, upTo } from '@/components/form/rowKinds'
import { type FormLine, unlessEmpty } from '@/components/form/rows'

export const load = ({ id = '' }) => workReportApi.getReport(id)

/** The work that was owed; it comes with the person or the one who is responsible. */
export const owed = text<WorkReport>('包保工作', 'bbgzName', { viewMode: true })

/** What was done, and where. */
export const done = (maxlength: number): FormLine<WorkReport>[] => [
  longText('工作详情', 'workDetail', upTo(maxlength)),
  mapPoint('地址', ['detailAddress', 'lng', 'lat']),
  unlessEmpty(files('现场照片', 'photo')),
]

/** A report to read. */
export const rows: FormLine<WorkReport>[] = [
  text('包保责任人', 'zrPeopleName'),
  text('包保人员', 'name'),
  owed,
  ...done(1024),
]
