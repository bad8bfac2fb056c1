// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { StrawburnPlan } from '../../../src/api/cityservice/strawburnywmain'
import { deptOf } from '../../city/departments'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { daysFrom } from '../../core/time'
import strawburning from '.'

const { fetch } = buildServer([strawburning])
const call = callsTo<StrawburnPlan>(() => fetch, 'cityservice/strawburnywmain')

it('the village plans and burns, only its township decides, and each step is taken once', async () => {
  const forged = {
    deptId: deptOf('石桥村'),
    stepCode: 0,
    blState: '已批复',
    burnTime: '2020-01-01',
    sbUserName: '某人',
  }
  const { data } = await call('worker', 'POST ', { planCcNum: '2.00', planZlNum: 2, ...forged })
  expect(data).toMatchObject({ deptName: '杨柳社区', sbUserName: '陈建国', blState: '待批复', planZlNum: 2 })
  expect(data).not.toHaveProperty('burnTime')
  const { id } = data

  const tries: [as: string, request: string, body: object | undefined, code: number][] = [
    ['resident', 'POST ', { planZlNum: 2 }, 1],
    ['resident', `GET /${id}`, undefined, 1],
    ['staff24', 'POST ', { planZlNum: 2 }, 1],
    ['worker', 'POST /getXzjCareful', { id }, 1],
    ['staff35', 'POST /getXzjCareful', { id }, 1],
    ['worker', `DELETE /${id}`, undefined, 1],
    ['staff25', 'POST /getXzjCareful', { id }, 0],
    ['official', 'POST /getXzjCareful', { id }, 1],
    ['official', `DELETE /${id}`, undefined, 1],
    ['official', 'POST /getSjbcCareful', { id, actualZlNum: 1 }, 1],
    ['director', 'POST /getSjbcCareful', { id, actualZlNum: 1, planZlNum: 9 }, 0],
    ['worker', 'POST /getGdbjCareful', { id }, 1],
    ['official', 'POST /getGdbjCareful', { id, actualZlNum: 9 }, 0],
  ]
  for (const [as, request, body, code] of tries)
    expect((await call(as, request, body)).code, `${as} ${request} ${JSON.stringify(body)}`).toBe(code)
  expect((await call('worker', `GET /${id}`)).data).toMatchObject({ planZlNum: 2, actualZlNum: 1, blState: '已归档' })
})

it('nobody is told to burn while it is forbidden, however late a plan is approved', async () => {
  const { data } = await call('worker', 'POST ', { planZlNum: 2 })
  vi.useFakeTimers({ now: Date.now() + 31 * 864e5, toFake: ['Date'] })
  expect((await call('worker', 'POST ', { planZlNum: 2 })).code).toBe(1)
  const approved = await call('official', 'POST /getXzjCareful', { id: data.id })
  expect(approved.data.burnTime).toBe(daysFrom(15, '00:00:00'))
  vi.useRealTimers()
})
