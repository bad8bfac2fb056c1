// @vitest-environment node
import { expect, it, test } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { mains } from '../workflow/store'
import epidemic from '.'
import { people } from './people'
import { handlers } from './peopleWorkflow'

/**
 * All tests share this server and its sample people, so what one test changes is there for the
 * next.
 */
const { server, fetch } = buildServer([epidemic])
const call = callsTo<{ total?: number; records?: object[] } | unknown[]>(() => fetch, 'control/')
const other = callsTo<{ total: number }>(() => fetch, 'epidemiccontrol/')

test.each([
  ['worker', 'who answers for the person', true],
  ['director', 'of the same community', true],
  ['staff25', 'of its street', true],
  ['official', 'of its district', true],
  ['staff29', 'in charge of the isolation point', true],
  ['staff30', 'of another community', false],
  ['mediator', 'who does not work for the city', false],
  ['resident', '', false],
])('%s, %s: whether health data is theirs', async (name, _, isTheirs) => {
  // Person 6 is isolated at home and has no keeper in the samples; this is what lets staff29 in.
  people(server).find(6)!.keeperId = 29
  expect((await call(name, 'GET dxcontrolpersonnel/6')).code).toBe(isTheirs ? 0 : 1)
  expect((await call(name, 'GET dxcontrolwork/list/6')).data).toHaveLength(isTheirs ? 2 : 0)
  expect((await call(name, 'POST dxcomonitor/getList', { controlId: 6 })).data).toHaveLength(isTheirs ? 5 : 0)
  expect((await call(name, 'POST dxcontrolsojourn', { controlId: 6, ljsAddress: '站前' })).code).toBe(isTheirs ? 0 : 1)
  expect((await other(name, 'GET dxpersonnel2/cardpage?ids=6')).data.total).toBe(isTheirs ? 1 : 0)
})

// Each person is first put into a state that `matterOf` answers with a different reason, or that
// must not be grouped with another.
it('the office lays before others, once, whoever falls ill, was left on the way, is well again or at the end of control', async () => {
  people(server).find(12)!.state = '转运中'
  Object.assign(people(server).find(10)!, { state: '待转运', pointWfId: null })
  // Persons 9 and 10 now share a community and a reason, yet get separate transfers, because 无症状
  // counts as ill and 普通人员 doesn't.
  Object.assign(people(server).find(9)!, { state: '待转运', pointWfId: null, sqBmId: people(server).find(10)!.sqBmId })
  Object.assign(people(server).find(11)!, { state: '医学治疗', identity: '确诊', pointWfId: null })
  // A normal temperature in hospital leads to an application, not to a transfer, since somebody
  // has to judge the recovery.
  await call('staff24', 'POST dxcomonitor', { controlId: 11, monitorResult: 36.6 })
  await call('staff33', 'POST dxcomonitor', { controlId: 14, monitorResult: 38.4 })
  // Frees person 7 from a sample workflow. The control of 7 and 13 isn't over yet, so they are let
  // go only because the office names them, together in one order for their district.
  people(server).find(7)!.pointWfId = null
  // New workflows stand at the front of the table, so the growth since this count tells how many
  // rows to take from there.
  const before = mains(server).rows.length
  // Each district looks after its own people.
  for (const office of ['official', 'official', 'staff31'])
    await call(office, 'POST dxcontrolpersonnel/arrange', { ids: [7, 9, 10, 11, 12, 13, 14] })
  const laid = mains(server).rows.slice(0, mains(server).rows.length - before)
  expect(laid.map(({ ywTitle }) => ywTitle).toSorted()).toEqual([
    '人员转运：尹长顺',
    '人员转运：毛建军',
    '人员转运：钟秀珍',
    '人员转运：龙小梅',
    '身份变更通知：白志勇、贺春燕',
    '身份转变：施国强',
  ])
})

// Closes the worker's account for good, so tests that call as the worker have to run before this
// one.
it('colleagues answer for those whom somebody leaves behind', async () => {
  const [worker, director] = ['worker', 'director'].map((name) => server.accounts.byName(name)!)
  server.accounts.close(worker!)
  const person = people(server).find(1)!
  expect(person.sqUserId).toBe(director!.userId)
  // Closing the account has undone the worker's confirmation; otherwise this would be refused as
  // already confirmed.
  expect((await call('director', 'POST dxcontrolpersonnel/shequConfirm', { id: 1 })).code).toBe(0)
  expect(person.qrUserName).toBe(director!.nickname)
  const { staff } = handlers(server)
  // The closed account's id leads to the director too, and the two become one.
  expect(staff([worker!.userId, director!.userId])).toEqual([director])
})
