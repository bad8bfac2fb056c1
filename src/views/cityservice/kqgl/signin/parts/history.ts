/*
 * Lets a list of records be narrowed by patrol date.
 */
import type { RecordFilter } from '@/components/page/recordList'

export const byDay: RecordFilter = { type: 'searchDate', name: '巡查日期', searchType: 'date' }
