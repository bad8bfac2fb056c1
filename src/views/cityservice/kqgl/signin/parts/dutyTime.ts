/** How long somebody was on duty, in its units: only more than 60 of one make the next. */
export function dutyTime(seconds: number): [figure: number, unit: string][] {
  let [days, hours, minutes] = [0, 0, 0]
  if (seconds > 60) [minutes, seconds] = [Math.floor(seconds / 60), seconds % 60]
  if (minutes > 60) [hours, minutes] = [Math.floor(minutes / 60), minutes % 60]
  if (hours > 24) [days, hours] = [Math.floor(hours / 24), hours % 24]
  const parts: [number, string][] = [
    [days, '天'],
    [hours, '小时'],
    [minutes, '分'],
    [seconds, '秒'],
  ]
  return parts.filter(([figure]) => figure > 0)
}
