// @vitest-environment node
import { expect, it } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import activities from '.'

const { fetch } = buildServer([activities])
const call = callsTo(() => fetch, 'civora/')

it.each([
  ['an open enrolment', 1, 0],
  ['a second one', 1, 1],
  ['one that has not begun', 4, 1],
  ['one that is over', 6, 1],
  ['an activity that is not there', 99, 1],
])('%s', async (_, doingsId, code) => {
  expect((await call('resident', 'POST dxdoingstyenroll', { doingsId })).code).toBe(code)
})
