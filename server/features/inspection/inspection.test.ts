// @vitest-environment node
import { expect, it } from 'vitest'
import type { DataAppRecord } from '../../../src/api/core/dataappinfo'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import dataapps from '../dataapps'
import workflow from '../workflow'
import inspection from '.'

const { fetch } = buildServer([dataapps, workflow, inspection])
const call = callsTo(() => fetch, 'core/')

it('what an inspector has only begun is nobody else’s business; how a record was reviewed all staff read', async () => {
  const formData = JSON.stringify({ placeName: '新店', result: '合格' })
  // Whatever stands here, residents find on their map.
  expect((await call('resident', 'POST workflowywmain/ywcreate', { wfCode: 'cvra_csxj', formData })).code).toBe(1)
  // The same request that was refused to the resident is made by a worker, so it is the account
  // that makes the difference.
  await call('worker', 'POST workflowywmain/ywcreate', { wfCode: 'cvra_csxj', formData })
  const found = async (as: string, placeName: string) => {
    const reply = await call<{ records: DataAppRecord[] }>(as, 'POST dataappinfo/page', {
      appCode: 'cvra_csxj',
      placeName,
    })
    return reply.data.records
  }
  // The draft is there for whoever began it; the empty list for the official below therefore comes
  // from who is asking, not from a record that was never stored.
  expect(await found('worker', '新店')).toMatchObject([{ examineState: '填报中' }])
  expect(await found('official', '新店')).toEqual([])
  // This one comes from the samples, which the feature enters while the server is built.
  const [{ workflowId }] = (await found('official', '网吧')) as [DataAppRecord]
  expect((await call('official', `GET workflowywmain/getywconfig/${workflowId}`)).code).toBe(0)
})
