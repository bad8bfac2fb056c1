import dayjs from 'dayjs'

export const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

/** A moment before or after now, for sample data that never looks old: `daysFrom(-3)`, `daysFrom(2, '09:30:00')`. */
export function daysFrom(days: number, time?: string) {
  const day = dayjs().add(days, 'day')
  return time ? `${day.format('YYYY-MM-DD')} ${time}` : day.format('YYYY-MM-DD HH:mm:ss')
}
