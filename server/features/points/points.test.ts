// @vitest-environment node
import { expect, it } from 'vitest'
import type { DailySign } from '../../../src/api/core/everydaysign'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { daysFrom } from '../../core/time'
import points from '.'

const { fetch } = buildServer([points])
const call = callsTo(() => fetch)
const ledger = 'civora/dxbaseintegraldetailed'
const balance = async () => (await call<number>('resident', `GET ${ledger}/getMyPointsNum`)).data
const today = daysFrom(0).slice(0, 10)

it('credits one point for the sign-in of a day, once and to nobody else', async () => {
  // The tests share one server, so each compares with the balance at its start instead of a fixed
  // number.
  const before = await balance()
  const credit = (as: string, businessId: unknown, more = {}) =>
    call(as, `POST ${ledger}/saveDxBaseIntegralDetailedCurrency`, { businessCode: 'signin', businessId, ...more })
  const sign = (signTime: string) =>
    call<DailySign>('resident', 'POST core/everydaysign', { signContent: '签到', signTime })

  expect((await sign(daysFrom(-4).slice(0, 10))).code).toBe(1)
  const { data } = await sign(today)
  expect((await sign(today)).code).toBe(1)
  // Signed yesterday, by somebody else, or never.
  for (const [as, id] of [
    ['resident', 1],
    ['neighbour', data.id],
    ['resident', 99],
  ] as const)
    expect((await credit(as, id)).code).toBe(1)
  // The body claims 500 points and another owner; both are ignored, as the server takes the owner
  // from the calling user and fixes the credit at 1.
  const first = await credit('resident', data.id, { integralNum: 500, ascriptionUserId: 4 })
  expect(first.code).toBe(0)
  expect(await credit('resident', data.id)).toEqual(first)
  expect(await balance()).toBe(before + 1)
})

// Each row gives who asks, the amount and the expected code, where 1 is a refusal: a resident is
// not at the desk, 5 is not negative, -0.5 is not whole and -1000 exceeds the balance.
it.each([
  ['resident', -1, 1],
  ['director', 5, 1],
  ['director', -0.5, 1],
  ['director', -1000, 1],
  ['director', -5, 0],
])('%s exchanges %f points: %i', async (as, integralNum, code) => {
  const before = await balance()
  // `surplus` claims far more points than there are, to show that -1000 is still measured against
  // the ledger.
  const exchange = { ascriptionUserId: userOf('resident'), integralNum, surplus: 99999 }
  expect((await call(as, `POST ${ledger}/exchange`, exchange)).code).toBe(code)
  expect(await balance()).toBe(before + (code ? 0 : integralNum))
})
