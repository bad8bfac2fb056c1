// @vitest-environment node
import { expect, it } from 'vitest'
import { deptOf } from '../../city/departments'
import { positionOf } from '../../city/plan'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import dataApps from '.'
import { textOf } from './points'

const { fetch } = buildServer([dataApps])
const call = callsTo<{ total: number }>(() => fetch, 'core/')

it('a shelter of the whole city is found in the district in which it lies', async () => {
  // The place is saved as the text of a map point, while the department is the whole city, so only
  // the point can tell the district.
  const appInfo = JSON.stringify({ name: '梅岭小学操场', dz: textOf(positionOf('梅岭社区')!) })
  await call('admin', 'POST dataappinfo', { appCode: 'yjgl_bncs', deptId: deptOf('澜川市'), appInfo })
  const found = async (district: string) => {
    const asked = { appCode: 'yjgl_bncs', name: '梅岭小学', deptIdAll: deptOf(district) }
    return (await call('resident', 'POST dataappinfo/pagenm', asked)).data.total
  }
  // The city matches by department, 东岭区 by the grid around the point, and 湖滨区 by neither.
  expect([await found('东岭区'), await found('湖滨区'), await found('澜川市')]).toEqual([1, 0, 1])
})
