// @vitest-environment node
import { expect, it } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import patrol from '.'

const { fetch } = buildServer([patrol])
const call = callsTo<{ id: number }>(() => fetch, 'cityservice/kqalways/')

it('tells each of two phones of one person of its own patrol alone', async () => {
  const start = async () => (await call('worker', 'POST startAndSave', {})).data.id
  const first = await start()
  const second = await start()
  const heard = async (groupId: number) =>
    (await call('worker', 'POST saveSsjkAll', [{ groupId, no: 1, seconds: 1, longitude: 121, latitude: 43 }])).data
  expect([await heard(first), await heard(second)]).toEqual([null, expect.any(Number)])
})
