import dayjs from 'dayjs'
import type { PatrolTour } from '@/api/cityservice/kqpatrolpunch'

type Times = Pick<PatrolTour, 'endTime' | 'expirationTime'>

/** While one is on the way: who ends with the deadline is late. */
export function currentState(tour?: Times | null) {
  if (!tour) return '未开启'
  const { endTime, expirationTime } = tour
  if (endTime) return dayjs(expirationTime).isAfter(endTime) ? '已完成' : '超时完成'
  return dayjs().isAfter(expirationTime) ? '已超时' : '巡逻中'
}

/** Looking back: who ended with the deadline was in time. */
export function pastState({ endTime, expirationTime }: Times) {
  const deadline = dayjs(expirationTime)
  if (endTime) return dayjs(endTime).isAfter(deadline) ? '超时完成' : '已完成'
  if (deadline.isAfter(dayjs())) return '巡逻中'
  return deadline.isBefore(dayjs()) ? '已超时' : ''
}
