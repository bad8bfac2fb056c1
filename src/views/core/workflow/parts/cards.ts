import type { ProcessingStep } from '@/api/core/workflowywstream'
import type { RecordCard, RecordFilter, RecordList } from '@/components/page/recordList'
import type { ListCall } from '@/components/uni-list/usePaging'
import { openWorkflow } from '@/core/workflow'
import { usePage } from '@/platform/pages'
import { shortTime } from '@/utils/time'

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

/** Steps that were given to the user. Each opens its instance and says when it began; `card` adds the rest. */
export const stepList = (
  call: ListCall<ProcessingStep>,
  { state, lines = [] }: Pick<RecordCard<ProcessingStep>, 'state' | 'lines'>,
): RecordList<ProcessingStep> => ({
  call,
  parameters: oneWorkflow(),
  search: 'keyWord',
  placeholder: '请输入编号、名称、摘要',
  filters: days('接收时间', 'FqTime'),
  card: {
    title: 'ywTitle',
    state,
    lines: [{ label: '开始时间：', value: ({ ksTime }) => shortTime(ksTime) }, ...lines],
    open: ({ ywId }) => openWorkflow(ywId),
  },
})
