import type { FormLine } from '@/components/form/rows'

/** What narrows a list of notices. */
export const panel: FormLine[] = [
  { label: '标题', prop: 'xxTitle' },
  { label: '开始时间', prop: 'startTime', control: 'vDateTime', dateType: 'minute' },
  { label: '结束时间', prop: 'endTime', control: 'vDateTime', dateType: 'minute' },
]
