import dayjs, { type ConfigType } from 'dayjs'

/** Without a time the text is empty; what names none stands as it came. */
export function formatTime(time: ConfigType, format: string) {
  if (time == null || time === '') return ''
  const moment = dayjs(time)
  return moment.isValid() ? moment.format(format) : String(time)
}

const textIn = (format: string) => (time?: ConfigType) => formatTime(time, format)

export const dayText = textIn('YYYY-MM-DD')
export const minuteText = textIn('YYYY-MM-DD HH:mm')
/** As the server keeps times. */
export const timeText = textIn('YYYY-MM-DD HH:mm:ss')
/** For what is recent: without the year. */
export const shortTime = textIn('MM-DD HH:mm')
export const now = () => timeText(new Date())

const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0')
/** How long something lasts in minutes and seconds, "01:05". */
export const clockTime = (seconds: number) => `${twoDigits(seconds / 60)}:${twoDigits(seconds % 60)}`
/** The same with hours, "01:02:05". */
export const longClockTime = (seconds: number) => `${twoDigits(seconds / 3600)}:${clockTime(seconds % 3600)}`
