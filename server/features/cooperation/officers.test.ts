// @vitest-environment node
import { expect, it } from 'vitest'
import { stations } from '../../city/stations'
import { buildServer } from '../../core/server'
import { officersAt } from './officers'

it('somebody answers at every police station', () => {
  const { server } = buildServer([])
  expect(stations.filter(({ deptId }) => !officersAt(server, deptId).length)).toEqual([])
})
