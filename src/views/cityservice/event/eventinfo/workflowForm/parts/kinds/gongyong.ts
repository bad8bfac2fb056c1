/*
 * Builds the rows for the events without a form of their own, and `kindOf` also falls back to it
 * for workflows it doesn't know. The shared rows come from `rows`, and single workflows add
 * choices, a voice note or a required point.
 */
import type { EventKind, EventRow, Occasion } from '../kind'
import { area, description, eventType, found, point, reporter, time, voice } from '../rows'

const more = ({ workflow, required }: Occasion): EventRow[] => {
  const choice = (label: string, prop: 'wtly' | 'jjcd' | 'zhiye'): EventRow => ({
    label,
    prop,
    control: 'vSelectDictionary',
    dictionary: `event_taskol_${prop}`,
    required,
    check: `请选择${label}`,
  })
  // These compare the whole workflow code, though `kindOf` matches parts of it. Each choice reads
  // the dictionary named after its field, as `wtly` reads `event_taskol_wtly`.
  if (workflow === 'event_taskol_tongyong') return [choice('问题来源', 'wtly'), choice('紧急程度', 'jjcd')]
  return workflow === 'event_taskol_qzsb_tongyong' ? [choice('职业', 'zhiye')] : []
}

/** Most events. */
export const gongyong: EventKind = {
  typeDescribes: true,
  unrated: ['event_xxysm', 'event_bxsm'],
  rows: (occasion) => [
    ...reporter(occasion).filter(({ label }) => occasion.deployment !== 'taskol' || label !== '身份证号'),
    ...more(occasion),
    eventType(occasion, '事件类别'),
    area(occasion),
    time(occasion, '发现时间'),
    found(occasion),
    { ...point(occasion, { wait: 9000 }), required: occasion.workflow === 'event_taskol_qzsb_tongyong' },
    description(occasion),
    ...(['event_xxysm', 'event_bxsm', 'event_mdjf'].includes(occasion.workflow) ? [voice(occasion)] : []),
  ],
}
