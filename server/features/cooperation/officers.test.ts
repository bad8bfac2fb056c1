// @vitest-environment node
import { expect, it } from 'vitest'
import { stations } from '../../city/stations'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import cooperation from '.'
import { officersAt } from './officers'

it('somebody answers at every police station', () => {
  const { server } = buildServer([])
  expect(stations.filter(({ deptId }) => !officersAt(server, deptId).length)).toEqual([])
})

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
