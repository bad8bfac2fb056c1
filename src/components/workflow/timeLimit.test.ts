import { expect, it } from 'vitest'
import type { YwMain } from '@/api/core/workflowywmain'
import { timeLimit } from './timeLimit'

const day = (time: string) => `2024-05-01 ${time}`
const main: Partial<YwMain> = { ywState: '办理中', fqTime: day('08:00:00'), ywDqTime: day('18:00:00') }
const lights = { ywDqYellowTime: day('12:00:00'), ywDqRedTime: day('16:00:00') }

it.each([
  [{}, '13:20', '正常进行', 53.33],
  [lights, '13:20', '黄灯预警', 53.33],
  [lights, '18:00', '红灯预警', 100],
  [lights, '18:01', '办理超期', 100],
  [{ ...lights, ywState: '已办结', bjTime: day('17:00:00') }, '20:00', '红灯完成', 90],
] as const)('%j at %s is %s', (rest, now, text, percentage) => {
  expect(timeLimit({ ...main, ...rest }, day(now))).toMatchObject({ text, percentage })
})

it('has nothing to tell of an instance that is suspended or has no limit', () => {
  expect(timeLimit({ ...main, ywState: '挂起中' })).toBeUndefined()
  expect(timeLimit({ ...main, ywDqTime: null })).toBeUndefined()
})
