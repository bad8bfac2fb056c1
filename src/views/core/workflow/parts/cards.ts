import type { RecordFilter } from '@/components/page/recordList'
import { usePage } from '@/platform/pages'

/** "From day, to day" over the time that the server knows by this name. */
export const days = (name: string, time: 'FqTime' | 'JsTime'): RecordFilter[] => [
  { type: `startTimeBy${time}`, name: `${name}起`, searchType: 'date' },
  { type: `endTimeBy${time}`, name: `${name}止`, searchType: 'date' },
]

/** A menu may open a list for one workflow, or for one kind of them. */
export function oneWorkflow() {
  const { wfCode = '', typeId } = usePage().query
  return { wfCode, typeId }
}
