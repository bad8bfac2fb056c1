// @vitest-environment node
import { expect, it } from 'vitest'
import type { AppealTotals, EnterpriseAppeal } from '../../../src/api/cityservice/dxwechatquestionco'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import workflow from '../workflow'
import { streamsOf } from '../workflow/store'
import appeals from '.'

/**
 * The workflow feature is loaded too, since accepting and settling an appeal go through its
 * routes. The server itself is kept to read messages and streams directly.
 */
const { server, fetch } = buildServer([appeals, workflow])
const call = callsTo<EnterpriseAppeal>(() => fetch, 'cityservice/dxwechatquestionco')
const core = callsTo(() => fetch, 'core/workflowywmain')
/**
 * The empty confidentTel goes along on purpose: the desk ignores it and goes by who is asking.
 */
const deskOf = async (as: string) => {
  const { data } = await call<{ records: EnterpriseAppeal[] }>(as, 'GET /page?size=99&confidentTel=')
  return data.records.map(({ coName }) => coName)
}

// One long story in which each step needs the state left by those before it, so the steps can't be
// reordered or run alone.
it('brings an appeal to its confidant alone, who takes it on once; the figures follow', async () => {
  const written = {
    coName: '湖滨面馆',
    coProblems: '道路交通',
    coProblemOther: '门前修路',
    confidentTel: '13800000031',
  }
  // The resident may not bring in appeals, so nothing is stored and the next call makes the first
  // one.
  expect((await call('resident', 'POST ', written)).code).toBe(1)
  const { data: appeal } = await call('admin', 'POST ', written)
  expect(messagesOf(server).rows[0]).toMatchObject({
    userId: userOf('staff31'),
    msgContent: '湖滨面馆有新的诉求：门前修路，请受理',
  })

  expect(await deskOf('staff31')).toContain('湖滨面馆')
  expect(await deskOf('official')).not.toContain('湖滨面馆')
  // An empty phone must not match appeals with an empty confidentTel; those belong to
  // administrators.
  server.accounts.byName('staff34')!.phone = ''
  expect(await deskOf('staff34')).toEqual([])
  // An enterprise without a confidant isn't left alone.
  await call('admin', 'POST ', { ...written, coName: '湖滨书店', confidentTel: '' })
  expect(messagesOf(server).rows[0]).toMatchObject({ userId: userOf('admin') })
  expect(await deskOf('admin')).toContain('湖滨书店')
  // Nor does a complaint come to whom it is about.
  for (const [confidentTel, coProblemOther] of [
    ['', '方正平一直没有回电话'],
    [written.confidentTel, '欧阳慧一直没有来过'],
  ]) {
    // In the first case the administrator is named in the complaint, in the second the confidant
    // whose number is given. Both are passed over, and the appeal goes to the first confidant able
    // to take it.
    await call('admin', 'POST ', { ...written, coName: '湖滨茶楼', coProblemOther, confidentTel })
    expect(messagesOf(server).rows[0]).toMatchObject({ userId: userOf('official') })
  }
  const seen = async (as: string) => JSON.stringify(await call(as, 'GET /appPage?size=99')).includes('欧阳慧一直')
  expect([await seen('official'), await seen('staff31')]).toEqual([true, false])

  const begin = { wfCode: 'enterprise_appeals', formData: JSON.stringify(appeal), taskId: 'Task_09wvu9z' }
  // The official is not this appeal's confidant, so the start is refused and the appeal stays free
  // for staff31.
  expect((await core('official', 'POST /ywcreate', begin)).code).toBe(1)
  const { data: begun } = await core<{ ywMain: { id: number } }>('staff31', 'POST /ywcreate', begin)
  const workflowId = begun.ywMain.id
  const accepted = { submittedState: '已受理', examineState: '办理中', workflowId }
  // The phone may end the app before it says so.
  expect((await call('staff31', `GET /${appeal.id}`)).data).toMatchObject(accepted)
  // Saying once more that it is accepted does no harm, while a second workflow for the same appeal
  // is refused.
  expect((await call('staff31', 'PUT /', { ...appeal, ...accepted })).code).toBe(0)
  expect((await core('staff31', 'POST /ywcreate', begin)).code).toBe(1)

  // The last stream is looked up at each call, because every step passed on adds a new one.
  const pass = (as: string, rest: object) =>
    core(as, 'POST /nextstream', { id: streamsOf(server, workflowId).at(-1)!.id, ...rest })
  const task = { taskId: 'settle' }
  await pass('staff31', { nextInfo: [{ task, selectUserList: String(userOf('staff39')) }] })
  // Result 2 ends the appeal without solving it, which is what keeps it out of the share checked
  // at the end.
  await pass('staff39', { nextInfo: [], handleResult: '2', pzText: '等待立项' })
  const { data } = await call('worker', `GET /${appeal.id}`)
  expect(data).toMatchObject({
    examineState: '已办结',
    coSolutionState: 2,
    coSolution: '等待立项',
    solveRyname: '杨立新',
  })
  // The share beside the counts is the share of what is solved, not of what has ended.
  const { data: totals } = await call<AppealTotals>('official', 'GET /getViewQuestionTotal')
  // One digit of precision allows for a share that is rounded.
  expect(totals.zbjl).toBeCloseTo((100 * totals.ljjj) / totals.ljsb, 1)
})
