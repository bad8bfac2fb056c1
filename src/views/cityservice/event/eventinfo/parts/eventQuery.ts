import type { EventInfo } from '@/api/cityservice/eventinfo'
import { readJson } from '@/utils/readJson'

/** An event as a page is given it: texts alone, and nothing of what it lacks. */
export const asQuery = (event: EventInfo) =>
  Object.fromEntries(
    Object.entries(event)
      .filter(([, value]) => value != null && value !== '')
      .map(([field, value]) => [field, typeof value === 'object' ? JSON.stringify(value) : value]),
  )

/** The event that a page was given, with what only its kind has. */
export function eventOf<Event extends Partial<EventInfo>>(query: Record<string, string>): Event {
  // The voice note stands in `qtJson`: without one there it was taken out.
  const event = { ...query, voiceMessage: undefined, ...readJson<Partial<EventInfo>>(query.qtJson) }
  return { ...event, fsTime: event.fsTime || query.createTime } as unknown as Event
}
