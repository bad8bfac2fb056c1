// @vitest-environment node
import { expect, it } from 'vitest'
import type { EnterpriseAudit } from '../../../src/api/cityservice/gslenterpriseaudit'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import workflow from '../workflow'
import { idOf } from '../workflow/definition'
import { streams } from '../workflow/store'
import federation from '.'

/**
 * Both tests share this one server, so what the first leaves behind is still there for the second.
 */
const { server, fetch } = buildServer([federation, workflow])
const call = callsTo<EnterpriseAudit>(() => fetch, 'cityservice')
const audits = '/gslenterpriseaudit'
const enterprise = {
  entName: '杨柳果品有限公司',
  entTel: '13900000301',
  entAddress: '杨柳社区8号',
  entLicense: '/a.png',
  entPerson: '/b.png',
  identityCode: '1',
  identityTel: '13800000002',
}

it('binds users to their enterprise once the federation has agreed, each by their own application', async () => {
  // The number at the end of the path has no effect; the answer follows the account that asks.
  const own = async (as: string) => (await call(as, `GET ${audits}/getByUserIdInfo/4`)) as { pra?: object | null }
  expect(await own('resident')).toMatchObject({ data: null, pra: null })

  // Of a neighbour's application only the number is known: it stays as it is.
  const { data } = await call('resident', `PUT ${audits}`, { ...enterprise, id: 1, flowCode: 1, entTel: '' })
  // The sent state 1 is ignored and the draft gets 9, the state in which an empty telephone is
  // still allowed.
  expect(data).toMatchObject({ flowCode: 9, userName: '林晓雯' })
  expect(await own('neighbour')).toMatchObject({ data: { entName: '荷塘人家餐饮有限公司', flowCode: 1 } })
  const { id } = data

  const submit = `POST ${audits}/getTrialDwglEnterprise`
  // The refused submission leaves the draft in state 9, from which the first try below can go on.
  expect(await call('resident', submit, { ...enterprise, entTel: '' })).toMatchObject({ msg: '请填写企业联系方式' })
  // The order matters, as each try starts from the state that the last accepted one left; code 0
  // means accepted. The draft goes from 9 to 2, and a second submission fails because 2 does not
  // lead to 2. Neither the applicant nor a worker may agree; the official may, giving 1. Refusing
  // fails from there until the applicant has resubmitted, and then leads from 2 to 0.
  const tries: [as: string, request: string, code: number][] = [
    ['resident', submit, 0],
    ['resident', submit, 1],
    ['resident', `POST ${audits}/getAdoptDwglEnterprise`, 1],
    ['worker', `POST ${audits}/getAdoptDwglEnterprise`, 1],
    ['official', `POST ${audits}/getAdoptDwglEnterprise`, 0],
    ['official', `POST ${audits}/getRefuseDwglEnterprise`, 1],
    ['resident', `POST ${audits}/getTurnDwglEnterprise`, 0],
    ['official', `POST ${audits}/getRefuseDwglEnterprise`, 0],
  ]
  // One request at a time, since they build on each other. The body carries a changed telephone
  // throughout, which decisions ignore.
  for (const [as, request, code] of tries)
    expect((await call(as, request, { ...enterprise, id, entTel: '13900000302' })).code, `${as} ${request}`).toBe(code)
  // A refused change leaves what was agreed before.
  expect(await own('resident')).toMatchObject({ data: { flowCode: 0 }, pra: { entName: '杨柳果品有限公司' } })

  // Binding 1 is the sample, so 2 is the resident's. Its picture shows for the user bound and for
  // the clerk, and is blank for others.
  const find = async (as: string) => (await call(as, 'GET /gslenterpriseinfo/2')).data.entPerson
  expect([await find('resident'), await find('official'), await find('neighbour')]).toEqual(['/b.png', '/b.png', ''])

  // Somebody else binds to the same enterprise, which is listed once.
  const { data: other } = await call('newcomer', submit, enterprise)
  expect((await call('official', `POST ${audits}/getAdoptDwglEnterprise`, other)).code).toBe(0)
  const { data: listed } = await call<{ records: object[] }>('worker', 'GET /gslenterpriseinfo/page')
  expect(listed.records).toMatchObject([{ entName: '杨柳果品有限公司' }, { entName: '荷塘人家餐饮有限公司' }])
})

it('tells whoever has reported a demand once that it is settled, and of one that was only saved that it was not sent', async () => {
  // A stream without jsTime is still open; this one comes from the first sample demand.
  const held = streams(server).rows.find(({ blRyId, jsTime }) => blRyId === userOf('staff39') && !jsTime)!
  const before = messagesOf(server).rows.length
  const settled = { id: held.id, nextInfo: [], handleResult: '1', pzText: '已增设临时车位' }
  await callsTo(() => fetch, 'core')('staff39', 'POST /workflowywmain/nextstream', settled)
  const saved = { wfId: idOf('gsl_qysq'), taskId: 'report', formData: JSON.stringify({ content: '稳岗补贴' }) }
  await callsTo(() => fetch, 'core')('neighbour', 'POST /workflowywmain/ywsave', saved)
  const inState = (state: string) =>
    call<{ records: object[] }>('neighbour', `GET /gslcorporatedemands/page?workflowState=${state}`)
  expect((await inState('还没有提交')).data.records).toMatchObject([{ content: '稳岗补贴' }])
  const { data } = await inState('已办结')
  expect(data.records).toMatchObject([{ workflowId: held.ywId, enterpriseName: '荷塘人家餐饮有限公司' }])
  // New messages stand at the front, so cutting off as many from the end as there were before
  // leaves the new ones. With 10 before and 11 now, one remains. The array must match in length
  // too, which proves that the merely saved demand sent no message.
  expect(messagesOf(server).rows.slice(0, -before)).toMatchObject([
    {
      userId: userOf('neighbour'),
      msgContent: '荷塘人家餐饮有限公司：门前道路改造后没有停车位，已办结：【已解决】已增设临时车位',
    },
  ])
})
