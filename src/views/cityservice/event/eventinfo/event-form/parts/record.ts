import type { Ref } from 'vue'
import type { EventInfo } from '@/api/cityservice/eventinfo'
import { get } from '@/config'
import { readJson } from '@/utils/readJson'
import type { Occasion } from '../../workflowForm/parts/kind'

/** What the shared rows of events need to know where no workflow is. */
export const recorded = (
  record: Ref<Partial<EventInfo>>,
  given: Pick<Occasion, 'reading' | 'workflow' | 'root'>,
): Occasion => ({
  deployment: get('platformSystem').platformSub,
  step: {},
  required: !given.reading,
  reviewing: false,
  typeFixed: given.reading,
  typeHidden: false,
  given: {},
  takeType: ({ typeName, typeCode, fullCode }) =>
    Object.assign(record.value, { typeName, typeCode, typeFullCode: fullCode }),
  ...given,
})

/** A record as it is stored; `extra` names what its `qtJson` keeps too. */
export function finished(record: Partial<EventInfo>, extra: (keyof EventInfo)[]): Partial<EventInfo> {
  const { sjwtly, sjsbtj } = get('platformSystem')
  const kept = Object.fromEntries(extra.map((field) => [field, record[field]]))
  return {
    ...record,
    attachments: record.attachments || '[]',
    mainType: '已办结',
    source: sjwtly,
    channel: sjsbtj,
    qtJson: JSON.stringify({ ...readJson<object>(record.qtJson), ...kept }),
  }
}
