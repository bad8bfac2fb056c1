// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import type { SaveReply, WorkflowConfig } from '../../../src/api/core/workflowywmain'
import { deptOf } from '../../city/departments'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import workflow from '../workflow'
import events from '.'

let fetch: ReturnType<typeof buildServer>['fetch']
beforeEach(() => {
  ;({ fetch } = buildServer([workflow, events]))
})

const call = callsTo<EventInfo>(() => fetch)
const base = 'cityservice/eventinfo'
const listed = async (as: string, query = '') =>
  (await call<{ records: EventInfo[] }>(as, `GET ${base}/page?size=100&${query}`)).data.records

it('says of a recorded event what its author may say, and lets nobody delete it', async () => {
  const claims = { mainType: '办理中', eventSupervise: '3', isDemo: '1', evaluate: 4, taskGroup: '吹哨' }
  const { data } = await call('resident', `POST ${base}`, {
    typeName: '邻里纠纷',
    workflowCode: 'event_mdjf',
    ...claims,
  })
  expect(data).toMatchObject({ typeName: '邻里纠纷', mainType: '已办结', taskGroup: '反馈', createUserName: '林晓雯' })
  expect(data.eventCode).toBeTruthy()
  for (const field of ['eventSupervise', 'isDemo', 'evaluate']) expect(data).not.toHaveProperty(field)
  expect((await call('resident', `GET ${base}/getObjByMainId/undefined`)).data).toBeNull()
  expect((await listed('resident', 'appsearch=3')).map(({ id }) => id)).not.toContain(data.id)
  expect((await call('resident', `DELETE ${base}/${data.id}`)).code).toBe(1)
})

it('keeps a report to its reporter until it is sent', async () => {
  const { config } = (await call<WorkflowConfig>('resident', 'GET core/workflowywmain/getconfig?wfCode=event_mssx'))
    .data
  const formData = JSON.stringify({ description: '井盖破损', eventLegacy: '1' })
  const saved = await call<SaveReply>('resident', 'POST core/workflowywmain/ywsave', { wfId: config.id, formData })
  const found = async (as: string) => (await listed(as, 'description=井盖破损')).map(({ taskGroup }) => taskGroup)
  expect([await found('resident'), await found('worker')]).toEqual([[''], []])
  await call('resident', 'POST core/workflowywmain/nextstream', { id: saved.data.ywStream.id })
  expect([await found('resident'), await found('worker')]).toEqual([['吹哨'], ['吹哨']])
  const [event] = await listed('resident', 'description=井盖破损')
  expect(event).toMatchObject({ workflowCode: 'event_mssx', mainType: '办理中' })
  expect(event).not.toHaveProperty('eventLegacy')
  expect((await call('resident', `PUT ${base}`, { id: event!.id, evaluate: 4 })).code).toBe(1)
})

it('shows a complaint of the police to the office that handles it alone', async () => {
  const query = 'wfCode=event_jdjb_jb'
  const { config } = (await call<WorkflowConfig>('resident', `GET core/workflowywmain/getconfig?${query}`)).data
  const formData = JSON.stringify({ description: '出警太慢' })
  const { data } = await call<SaveReply>('resident', 'POST core/workflowywmain/ywsave', { wfId: config.id, formData })
  await call('resident', 'POST core/workflowywmain/nextstream', { id: data.ywStream.id })
  const readers = await Promise.all(
    ['resident', 'official', 'police', 'director'].map(async (name) => {
      const listing = (await listed(name, 'description=出警太慢')).length
      return [listing, (await call(name, `GET core/workflowywmain/getywconfig/${data.ywMain.id}`)).code]
    }),
  )
  expect(readers).toEqual([
    [1, 0],
    [1, 0],
    [0, 1],
    [0, 1],
  ])
})

it.each([
  ['official', true],
  ['lawyer', false],
])('shows petitions to %s: %s', async (as, shows) => {
  const kinds = (await listed(as)).map(({ workflowCode }) => workflowCode)
  expect(kinds).toContain('event_mssx')
  expect(kinds.includes('event_xfsx')).toBe(shows)
})

it('names those with a role who are nearest to an event', async () => {
  const query = new URLSearchParams({ deptId: String(deptOf('杨柳社区')), userType: '{"role":"ROLE_GRID"}' })
  const { data } = await call<object[]>('official', `GET ${base}/getDeptByUserInfoNew?${query}`)
  expect(data).toMatchObject([{ userName: '陈建国', deptName: '杨柳社区' }])
})

it('takes one rating, whose level it knows, from whoever reported', async () => {
  const [{ id }] = (await listed('resident', 'wode=wdqb&appsearch=3')) as [EventInfo]
  const rate = (as: string, rating: object) => call(as, `PUT ${base}`, { id, ...rating })
  expect((await rate('worker', { evaluate: 1 })).code).toBe(1)
  expect((await rate('resident', { evaluate: 99 })).msg).toBe('请选择评价等级')
  expect((await rate('resident', { evaluateExplain: '很快' })).data).toMatchObject({ taskGroup: '反馈' })
  const rated = { evaluate: 3, evaluateType: '满意', evaluateExplain: '很快', taskGroup: '评价' }
  const given = { evaluate: 3, evaluateType: '差', taskGroup: '吹哨', description: '改写' }
  const { data } = await rate('resident', given)
  expect(data).toMatchObject(rated)
  expect(data.description).toMatch(/路灯不亮/)
  expect((await rate('resident', { evaluate: 1 })).msg).toBe('您已经评价过了')
})

it('takes one check-in a day from each mediator, and counts events by day and kind', async () => {
  const checkIn = (as: string) =>
    call(as, 'POST cityservice/eventrecord', { description: '今日无事件', type: '已打卡' })
  expect([await checkIn('mediator'), await checkIn('mediator'), await checkIn('worker')]).toMatchObject([
    { code: 0 },
    { code: 1, msg: '今日已完成打卡' },
    { code: 0 },
  ])
  const count = async (path: string) =>
    (await call<{ name: string; total: number }[]>('official', `GET cityservice/eventinfostatistics/${path}`)).data
  const before = await count('getDataGroupByWeek')
  await call('resident', `POST ${base}`, { typeModel: '民生事项' })
  const after = await count('getDataGroupByWeek')
  expect(after.map(({ total }, day) => total - before[day]!.total)).toEqual([0, 0, 0, 0, 0, 0, 1])
  expect(await count('getEventTypeNumByTimeType?timeType=today')).toContainEqual({ name: '民生事项', total: 2, ybj: 1 })
})
