import { readonly, type Ref, ref, watch } from 'vue'
import type { ConfigType } from 'dayjs'
import { dayText, formatTime } from './time'

const day = ref(dayText(new Date()))
const look = () => void (day.value = dayText(new Date()))
document.addEventListener('visibilitychange', look)
setInterval(look, 30_000)

/** Also on a page that was left open overnight. */
export const today = readonly(day)

/** Where today was chosen, it is today the next morning, too. */
export const followToday = (chosen: Ref<string>) =>
  watch(today, (now, before) => {
    if (chosen.value === before) chosen.value = now
  })

/** Of today the time of day; `before` writes older times. */
export const recentTime = (time: ConfigType, before = dayText) =>
  dayText(time) === today.value ? formatTime(time, 'HH:mm:ss') : before(time)
