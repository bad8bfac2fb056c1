import dayjs, { type Dayjs } from 'dayjs'

/**
 * A stored day as a date whose local fields are the day's own. Epoch milliseconds count in the city's time, so that
 * a birthday stays the same on a phone that is abroad. Nothing when the value names no date.
 */
export function readDay(value: unknown) {
  if (value == null || value === '') return undefined
  const isNumber = typeof value === 'number' || /^-?\d{9,}$/.test(String(value))
  const date = isNumber ? cityTime(Number(value)) : dayjs(value as string | Date)
  return date.isValid() ? date : undefined
}

/** By the rules of the time: for some years the city's clocks went an hour ahead in summer. */
const cityTime = (milliseconds: number) =>
  dayjs(new Date(milliseconds).toLocaleString('sv', { timeZone: 'Asia/Shanghai' }))

/** A picked day as it is stored: its first moment in UTC, as milliseconds or as formatted text. */
export function storeDay(day: Dayjs, format: string) {
  const start = Date.UTC(day.year(), day.month(), day.date())
  return format === 'timestamp' ? start : cityTime(start).format(format)
}
