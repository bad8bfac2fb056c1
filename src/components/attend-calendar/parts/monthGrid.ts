import dayjs from 'dayjs'

interface Cell {
  /** "2026-07-09" */
  day: string
  date: number
  /** Belongs to the month that shows, not to a neighbour. */
  inside: boolean
}

/** The days of a month in whole weeks, and always some of the next month. `weekstart` runs from 1, Monday, to 7. */
export function monthGrid(month: string, weekstart: number): Cell[] {
  const first = dayjs(`${month}-01`)
  const leading = (first.day() - (weekstart % 7) + 7) % 7
  const trailing = 7 - ((leading + first.daysInMonth()) % 7)
  return Array.from({ length: leading + first.daysInMonth() + trailing }, (_, place) => {
    const day = first.add(place - leading, 'day')
    return { day: day.format('YYYY-MM-DD'), date: day.date(), inside: day.isSame(first, 'month') }
  })
}
