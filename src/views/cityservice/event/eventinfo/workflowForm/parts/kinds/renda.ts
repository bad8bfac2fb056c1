/*
 * Builds the form for a deputy's suggestion and, within the same rows, for its review. `reviewing`
 * decides whether the two review fields can be filled in, are required and are checked.
 */
import type { EventKind, EventRow } from '../kind'
import { area, description, eventType, found, longText, point, reporter, time } from '../rows'

/** Suggestions of deputies to the people's congress. */
export const renda: EventKind = {
  typeDescribes: true,
  // The empty defaults keep both keys in `qtJson` before any review, where undefined would be
  // dropped by JSON.
  always: ({ dbtshr = '', shjg = '' }) => ({ dbtshr, shjg }),
  rows(occasion) {
    const { reviewing } = occasion
    /** For the review alone, whatever else may be changed then. */
    const reviewed = (label: string, prop: 'dbtshr' | 'shjg', more?: Partial<EventRow>): EventRow => ({
      label,
      prop,
      placeholder: `请输入${label}`,
      required: reviewing,
      viewMode: !reviewing,
      // Outside a review the row appears only once it holds something, and then just to be read.
      when: (event) => reviewing || event[prop],
      check: reviewing ? `请输入${label}` : undefined,
      ...more,
    })
    return [
      ...reporter(occasion),
      eventType(occasion, '事件类别'),
      area(occasion),
      time(occasion, '发现时间'),
      // Asked after the review's own.
      found(occasion, { check: { 1: '请输入发现地点' } }),
      { label: '代表级别', prop: 'dbjb', control: 'vSelectDictionary', dictionary: 'event_dbjb' },
      { label: '单位职务', prop: 'dwzw', placeholder: '请输入单位职务' },
      reviewed('代表团审核人', 'dbtshr'),
      reviewed('审核结果', 'shjg', longText),
      point(occasion, { wait: 9000 }),
      description(occasion, { check: { 1: '请输入事件描述' } }),
    ]
  },
}
