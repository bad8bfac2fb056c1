import dayjs from 'dayjs'
import type { YwMain } from '@/api/core/workflowywmain'

/** How an instance stands against its time limit: a light, and the share of the time that has passed. */
export function timeLimit(main: Partial<YwMain>, now = dayjs().format('YYYY-MM-DD HH:mm')) {
  const { ywState, fqTime, bjTime, ywDqTime, ywDqRedTime, ywDqYellowTime } = main
  if (!ywDqTime || (ywState !== '办理中' && ywState !== '已办结')) return undefined
  const over = ywState === '已办结'
  // Times of this form compare as texts.
  const at = (over && bjTime) || now
  const passed = (time: string | null | undefined) => !!time && at >= time
  const share = dayjs(at).diff(fqTime) / dayjs(ywDqTime).diff(fqTime)
  const [color, open, done] = passed(ywDqTime)
    ? ['#e40078', '办理超期', '超期完成']
    : passed(ywDqRedTime)
      ? ['#f56c6c', '红灯预警', '红灯完成']
      : passed(ywDqYellowTime)
        ? ['#e6a23c', '黄灯预警', '黄灯完成']
        : ['#67c23a', '正常进行', '正常完成']
  return {
    percentage: passed(ywDqTime) ? 100 : Math.max(0, Math.floor(share * 10000) / 100),
    color,
    text: over ? done : open,
  }
}
