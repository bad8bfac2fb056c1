import type { FormRow } from '@/components/form/rows'
import { useUserStore } from '@/store/user'

interface Reviewed {
  psPerson: number
  score?: number
}

/** Points for or against whoever reported. */
export const points = <Report extends Reviewed>(): FormRow<Report> => ({
  label: '加扣分',
  prop: 'score',
  control: 'vNumberBox',
  required: true,
  min: -999,
  max: 99999999,
})

/** A report is judged by the one who was chosen for it, and once; all others only read. */
export function settledFor<Report extends Reviewed>(isJudged: (report: Partial<Report>) => boolean) {
  const { userId } = useUserStore()
  return (report: Partial<Report>) => report.psPerson != userId || isJudged(report)
}
