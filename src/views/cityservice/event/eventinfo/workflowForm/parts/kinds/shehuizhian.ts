/*
 * Builds the form for public security events: who reports is only shown, and three dictionary
 * choices follow the type. `choice` gives those three the same shape and the same demand.
 */
import type { EventKind, EventRow } from '../kind'
import { area, demand, description, eventType, knownReporter, place, point, time } from '../rows'

/** Public security. */
export const shehuizhian: EventKind = {
  rows: (occasion) => {
    const choice = (label: string, prop: 'caseType' | 'typesOfKeyAreas' | 'problemOfKeyAreas', dictionary: string) =>
      ({
        label,
        prop,
        dictionary,
        control: 'vSelectDictionary',
        required: occasion.required,
        ...demand(`请选择${label}`),
      }) satisfies EventRow
    // The order counts, since the first fault found is the one told: place, then description, then
    // point. The description is marked as not required, yet the tests expect an empty one to be
    // refused.
    return [
      ...knownReporter(),
      eventType(occasion, '事件类别', demand('请选择事件类别')),
      choice('案件类型', 'caseType', 'sjsbajlx'),
      choice('重点区域类型', 'typesOfKeyAreas', 'zdsjqy'),
      choice('问题类型', 'problemOfKeyAreas', 'zdzatcwt'),
      area(occasion),
      time(occasion, '发生时间'),
      place(occasion, '发生地点'),
      point(occasion, { wait: 3000, anew: true }),
      description(occasion, { required: false }),
    ]
  },
}
