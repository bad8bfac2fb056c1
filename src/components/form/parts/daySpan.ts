import dayjs, { type ConfigType, type Dayjs } from 'dayjs'

/** With joiners, or a line could end within the date or the name. */
const weekdays = [...'日一二三四五六'].map((name) => `周\u2060${name}`)
export const dayWithName = (day: Dayjs) => `${day.format('YYYY-\u2060MM-\u2060DD')} ${weekdays[day.day()]}`

/** Two days with the number of days between them; the first one is not counted. */
export function daySpan(from: ConfigType, to: ConfigType) {
  const [start, end] = [dayjs(from).startOf('day'), dayjs(to).startOf('day')]
  // Days on which summer time begins or ends have 23 or 25 hours.
  const days = Math.round(end.diff(start, 'day', true))
  return `${dayWithName(start)} —\u00a0${days}天\u00a0— ${dayWithName(end)}`
}
