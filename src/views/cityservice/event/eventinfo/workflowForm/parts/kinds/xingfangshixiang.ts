/*
 * Builds the form for petitions: the reporter is shown without an identity number, and four yes or
 * no questions stand between the place and the point. `start` answers each with 0, so a new report
 * begins with 否.
 */
import type { EventKind, EventRow } from '../kind'
import { area, demand, description, eventType, knownReporter, place, point, time, voice } from '../rows'

/**
 * The ids are numbers to match the 0 and 1 that `EventForm` stores.
 */
const noOrYes = [
  { id: 0, name: '否' },
  { id: 1, name: '是' },
]

/** Petitions. */
export const xingfangshixiang: EventKind = {
  start: { firstVisit: 0, lawRelated: 0, revisit: 0, gangsAndEvils: 0 },
  rows: (occasion) => {
    // A flag has no check of its own.
    const flag = (label: string, prop: 'firstVisit' | 'lawRelated' | 'revisit' | 'gangsAndEvils'): EventRow => ({
      label,
      prop,
      control: 'vRadio',
      optionsList: noOrYes,
      required: occasion.required,
    })
    return [
      ...knownReporter({ idCard: '' }),
      eventType(occasion, '事件类别', demand('请选择事件类别')),
      area(occasion),
      time(occasion, '发生时间'),
      place(occasion, '发生地点'),
      flag('是否初访', 'firstVisit'),
      flag('涉法涉诉', 'lawRelated'),
      flag('重复访', 'revisit'),
      flag('涉黑涉恶', 'gangsAndEvils'),
      point(occasion, { wait: 3000, anew: true }),
      description(occasion, { required: false }),
      ...(occasion.workflow === 'event_xfsx' ? [voice(occasion)] : []),
    ]
  },
}
