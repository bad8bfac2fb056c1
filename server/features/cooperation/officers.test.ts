// @vitest-environment node
import { expect, it } from 'vitest'
import { stations } from '../../city/stations'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf, sessionsOf } from '../messages/deliver'
import cooperation from '.'
import { officersAt } from './officers'

// No feature is loaded, so this checks the sample accounts alone. Comparing the stations left over
// with an empty list makes a failure show which ones lack an officer.
it('somebody answers at every police station', () => {
  const { server } = buildServer([])
  expect(stations.filter(({ deptId }) => !officersAt(server, deptId).length)).toEqual([])
})

// The same answer is sent twice. The administrator is refused with code 1 while the station has
// officers, and gets through once every one of their accounts is closed, because clerksAt then
// falls back to administrators.
it('once the last officer has left a station, an administrator answers', async () => {
  const { server, fetch } = buildServer([cooperation])
  const call = callsTo<{ id: number; infoStatus: string }>(() => fetch, 'citydata/')
  const [station] = stations
  const { id } = (await call('resident', 'POST dxqingbaoinfo', { deptId: station!.deptId, typeCode: '1' })).data
  const answer = () => call('admin', 'PUT dxqingbaoinfo', { id, infoStatus: '1', validStatus: 1 })
  expect((await answer()).code).toBe(1)
  for (const officer of officersAt(server, station!.deptId)) server.accounts.close(officer)
  expect((await answer()).data).toMatchObject({ infoStatus: '1' })
})

// Closing the publisher's account rewrites the publisher on the task, so the feedback message goes
// to user 41 instead. The worker, user 5, has one unread message until the task changes, which
// clears it. Going from 0 straight to 2 is allowed; only the step to 3 tells the publisher.
it('what is answered to an instruction reaches another officer once its publisher has left', async () => {
  const { server, fetch } = buildServer([cooperation])
  const call = callsTo<{ records: { id: number }[] }>(() => fetch, 'citydata/')
  await call('police', 'POST dxjdrhtask', { title: '巡查市场', receivers: [5] })
  server.accounts.close(server.accounts.byName('police')!)
  const [task] = (await call('worker', 'GET dxjdrhtaskfeedback/appPage')).data.records
  expect(task).toMatchObject({ createUserName: '郑国庆', createUserPhone: '13800000041' })
  expect(sessionsOf(server).having('userId', 5)).toMatchObject([{ msgNum: 1 }])
  for (const status of [2, 3]) await call('worker', 'PUT dxjdrhtaskfeedback', { id: task!.id, status })
  expect(sessionsOf(server).having('userId', 5)).toMatchObject([{ msgNum: 0 }])
  expect(messagesOf(server).having('userId', 41)).toMatchObject([{ msgContent: '陈建国反馈了任务指令“巡查市场”' }])
})
