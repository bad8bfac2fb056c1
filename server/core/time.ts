import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc.js'

dayjs.extend(utc)

/** Times are the city's, wherever the server runs. */
const cityTime = () => dayjs().utcOffset(8)

export const now = () => cityTime().format('YYYY-MM-DD HH:mm:ss')

/** A moment before or after now, for sample data that never looks old: `daysFrom(-3)`, `daysFrom(2, '09:30:00')`. */
export function daysFrom(days: number, time?: string) {
  const day = cityTime().add(days, 'day')
  return time ? `${day.format('YYYY-MM-DD')} ${time}` : day.format('YYYY-MM-DD HH:mm:ss')
}

/** When something happened so many days ago: what is from today is no later than now. */
export function happened(daysAgo: number, time: string) {
  const then = daysFrom(-daysAgo, time)
  return then > now() ? daysFrom(-daysAgo, '00:00:00') : then
}

export const hoursFrom = (hours: number) => cityTime().add(hours, 'hour').format('YYYY-MM-DD HH:mm:ss')

/** The same for what somebody did at work: between 9 and 18 o'clock of that day, in the same order, and never after now. */
export function workedAt(hours: number) {
  const time = hoursFrom(hours)
  const midnight = `${time.slice(0, 10)} 00:00:00`
  const byDay = later(midnight, 9 + (secondsBetween(midnight, time) / 3600) * (9 / 24))
  return [byDay, `${now().slice(0, -2)}00`].toSorted()[0]!
}

/** A time so many hours after another one. */
export const later = (time: string, hours: number) => dayjs.utc(time).add(hours, 'hour').format('YYYY-MM-DD HH:mm:ss')

export const secondsBetween = (from: string, to: string) => dayjs.utc(to).diff(dayjs.utc(from), 'second')
