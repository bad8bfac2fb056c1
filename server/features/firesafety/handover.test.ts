// @vitest-environment node
import { expect, it } from 'vitest'
import type { WorkflowInstance, YwMain } from '../../../src/api/core/workflowywmain'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import workflow from '../workflow'
import firesafety from '.'

const { fetch } = buildServer([workflow, firesafety])
const call = callsTo<{ ywMain: YwMain }>(() => fetch, 'core/workflowywmain')
const read = callsTo<WorkflowInstance>(() => fetch, 'core/workflowywmain/getywconfig')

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
