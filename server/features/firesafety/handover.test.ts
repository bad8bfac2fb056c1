// @vitest-environment node
import { expect, it } from 'vitest'
import type { WorkflowInstance, YwMain } from '../../../src/api/core/workflowywmain'
import type { FireSafetyUnit } from '../../../src/api/citydata/dxjdrhdwgl'
import type { ResponsibleUnit } from '../../../src/api/citydata/dxjdrhxfjg'
import { deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import workflow from '../workflow'
import firesafety from '.'

/**
 * One server serves all tests here, so closed accounts and begun flows carry over: police, staff21
 * and director are each closed in a test, and no later test may act as them.
 */
const { server, fetch } = buildServer([workflow, firesafety])
const call = callsTo<{ ywMain: YwMain }>(() => fetch, 'core/workflowywmain')
const read = callsTo<WorkflowInstance>(() => fetch, 'core/workflowywmain/getywconfig')

// The worker begins and never hands in. The lawyer may not read the flow, while the director can,
// gets a standIn entry and takes the step over with it. The open step then bears the new name and
// still has no end time.
it('a unit whose handover was begun and forgotten is handed over by a colleague', async () => {
  const formData = JSON.stringify({ id: 1, unitMc: '柳荫农贸市场' })
  const begun = await call('worker', 'POST /ywcreate', { wfCode: 'jdrh_transfer_xiaofang', formData })
  const { id } = begun.data.ywMain
  expect((await read('lawyer', `GET /${id}`)).code).toBe(1)
  const { standIn } = (await read('director', `GET /${id}`)).data
  expect((await call('director', `POST /standin/${standIn!.id}`)).code).toBe(0)
  expect((await read('director', `GET /${id}`)).data.ywStreams.at(-1)).toMatchObject({
    blRyName: '刘淑芬',
    jsTime: null,
  })
})

// Follows a new unit from no inspection to one that counts, with a withdrawn flow, a flow merely
// begun and two refused attempts on the way, none of which may raise the count.
it('a unit counts as inspected once somebody has handed that in, without what was described by mistake', async () => {
  const units = callsTo<{ id: number; total: number; records: ResponsibleUnit[] }>(() => fetch, 'citydata/')
  const { id: unitId } = (
    await units('worker', 'POST dxjdrhdwgl', { unitMc: '新单位', belongDeptId: deptOf('杨柳社区') })
  ).data
  // isXfjc '1' leaves out units without a counted inspection, so the result is an empty list and
  // not [0] until one is handed in.
  const counted = async () => {
    const asked = { createUserId: userOf('worker'), unitMc: '新单位', isXfjc: '1' }
    return (await units('worker', 'POST dxjdrhxfjg/getJdrhAppPage', asked)).data.records.map(({ count }) => count)
  }
  // The unit is there from the start, so the empty lists further down come from the inspections
  // and not from a missing unit.
  expect((await units('worker', 'GET dxjdrhdwgl/page?isXfdd=0&unitMc=新单位')).data.total).toBe(1)
  const form = { unitId, unitMc: '新单位', hazard: '有隐患', findDescribe: '堆物', termTime: '2999-01-01 00:00:00' }
  // Begins a flow and returns its first step. That step's id serves to withdraw or hand in, its
  // ywId to save the form.
  const begin = async () => {
    const formData = JSON.stringify(form)
    const { id } = (await call('worker', 'POST /ywcreate', { wfCode: 'jdrh_fire_supervision', formData })).data.ywMain
    return (await read('worker', `GET /${id}`)).data.ywStreams[0]!
  }
  // The first flow is withdrawn and a second is left open. Neither counts: one is 已撤销, the other
  // has an empty inspectStatus.
  await call('worker', `GET /ywrevoke/${(await begin()).id}/选错单位`)
  const { id, ywId } = await begin()
  expect(await counted()).toEqual([])
  // Each call starts again from form, so a wrong value from one attempt does not leak into the
  // next. Saving must succeed even with wrong values, as the check comes with the hand-in, whose
  // message is returned.
  const handIn = async (found: object) => {
    const formData = JSON.stringify({ ...form, ...found })
    expect((await call('worker', 'POST /ywsave', { id: ywId, streamId: id, formData })).code).toBe(0)
    return (await call('worker', 'POST /nextstream', { id })).msg
  }
  expect(await handIn({ unitId: 999 })).toContain('该单位已被删除')
  expect(await handIn({ termTime: '2020-01-01 00:00:00' })).toContain('整改到期时间须晚于现在')
  expect(await counted()).toEqual([])
  // Without a hazard no second look follows, so the flow ends here. The count is 1 although two
  // flows were begun.
  await handIn({ hazard: '无隐患' })
  expect(await counted()).toEqual([1])
  const [inspection] = (await units('worker', 'GET dxjdrhxfjg/page')).data.records
  expect(inspection).toMatchObject({ ywState: '已办结', inspectStatus: '初查结束' })
  // The form still carried 堆物 when it was handed in with 无隐患, so this shows that the row drops a
  // description that no longer applies.
  expect(inspection).not.toHaveProperty('findDescribe')
})

// The officer's phone is also entered as the grid worker's, so closing one account has to replace
// both people in the same unit.
it('a unit passes on to a colleague of whoever closes the account, who hears of it', async () => {
  const officer = server.accounts.byName('police')!
  const unit = () => callsTo<FireSafetyUnit>(() => fetch, 'citydata/dxjdrhdwgl')('worker', 'GET /1')
  // Where one person is both, both are to be followed.
  server.table<FireSafetyUnit>('citydata/dxjdrhdwgl').find(1)!.gridmanTel = officer.phone
  const { unitMc, policeUserId } = (await unit()).data
  expect(policeUserId).toBe(officer.userId)
  server.accounts.close(officer)
  // The unit is read again through the API, since the answer fetched earlier is a picture of the
  // time before the closing.
  const { policeUserId: next, policeUserName, gridmanName } = (await unit()).data
  expect(gridmanName).toBe('陈建国')
  // Id and name must belong to the same account, which shows that the fields of the officer were
  // replaced together.
  expect(server.accounts.find(next)).toMatchObject({ nickname: policeUserName, lockFlag: '0' })
  const told = messagesOf(server).rows.filter(({ userId }) => userId === next)
  expect(told.map(({ msgContent }) => msgContent)).toContain(`高峰已注销账号，由您担任${unitMc}的消防负责人`)
})

// The hazard leads to 复查, which goes to whoever began the flow. That account closes while the step
// is open, so the step must turn up with a colleague.
it('the second look at a hazard is for a colleague of whoever has found it and left', async () => {
  const form = { unitId: 2, unitMc: '单位', hazard: '有隐患', findDescribe: '堆物', termTime: '2999-01-01 00:00:00' }
  const asked = { wfCode: 'jdrh_fire_supervision', formData: JSON.stringify(form) }
  const { id } = (await call('staff21', 'POST /ywcreate', asked)).data.ywMain
  // Steps are fetched anew each time, because handing one in adds another and closing an account
  // changes who holds it.
  const steps = async (who: string) => (await read(who, `GET /${id}`)).data.ywStreams
  await call('staff21', 'POST /nextstream', { id: (await steps('staff21'))[0]!.id })
  server.accounts.close(server.accounts.byName('staff21')!)
  expect((await steps('official')).at(-1)).toMatchObject({ taskName: '复查', blRyName: '邓志强' })
})

// The director hands over a unit and leaves before the brigade decides. The refusal has to reach
// the worker, who must also be able to open a flow begun by somebody else.
it('whoever does the work of an official who has left learns how it ends what that one had begun', async () => {
  const formData = JSON.stringify({ id: 2, unitMc: '书香宾馆' })
  const { ywMain } = (await call('director', 'POST /ywcreate', { wfCode: 'jdrh_transfer_xiaofang', formData })).data
  // Looks up the latest step before passing it on, as each step has an id of its own and the
  // former one is done by then.
  const pass = async (who: string, rest: object) => {
    const { id } = (await read(who, `GET /${ywMain.id}`)).data.ywStreams.at(-1)!
    return call(who, 'POST /nextstream', { id, ...rest })
  }
  // The director picks the official for the next step by hand, so it is clear who can refuse it
  // afterwards.
  await pass('director', { nextInfo: [{ task: { taskId: 'accept' }, selectUserList: String(userOf('official')) }] })
  server.accounts.close(server.accounts.byName('director')!)
  await pass('official', { handleResult: '0', pzText: '不在管辖范围' })
  const [told] = messagesOf(server).having('userId', userOf('worker')).toReversed()
  expect(told).toMatchObject({ msgContent: expect.stringContaining('不在管辖范围'), businessId: ywMain.id })
  expect((await read('worker', `GET /${ywMain.id}`)).code).toBe(0)
})
