// @vitest-environment node
import { expect, it } from 'vitest'
import type { EnterpriseInfo } from '../../../src/api/cityservice/enterpriseinfo'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import organisations from '../organisations'
import confidants from '.'

it('lets a confidant record a visit to any enterprise, the own ones first, with those of a colleague who has left', async () => {
  const { server, fetch } = buildServer([confidants, organisations])
  const call = callsTo<EnterpriseInfo[]>(() => fetch, 'cityservice/enterpriseinfo')
  const names = async (query: string) =>
    (await call('staff31', `GET /list?${query}`)).data.map(({ enterpriseName }) => enterpriseName)
  // Archive 2 belongs to staff31, whose own firms must later open the full list.
  const own = await names('archiveId=2')
  expect(own).not.toContain('晨光印务有限公司')
  const all = await names('userId=31')
  // The full list has all 11 firms, and its beginning equals the own ones in the same order.
  expect([all.slice(0, own.length), all.length]).toEqual([own, 11])
  // The printing firm loses its confidant here and falls to the first one left.
  server.accounts.close(server.accounts.byName('official')!)
  expect(await names('archiveId=2')).toEqual(expect.arrayContaining([...own, '晨光印务有限公司']))
})
