import type { MonitorRecord } from '@/api/control/dxcomonitor'

const fever = 37.3

/** Whether a health report gives cause for concern. */
export const isUnwell = ({ monitorResult, physicalSymptoms }: MonitorRecord) =>
  Number(monitorResult) >= fever || !!physicalSymptoms
