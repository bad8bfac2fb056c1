// @vitest-environment node
import { expect, it } from 'vitest'
import duty from '../features/duty'
import leaders from '../features/leaders'
import { callsTo } from './callsTo'
import { buildServer } from './server'

it('whoever has another phone number is reached by it from the directory and the rosters', async () => {
  const { fetch, server } = buildServer([duty, leaders])
  const call = callsTo(() => fetch)
  const head = server.accounts.find(25)!
  const before = head.phone
  server.accounts.renumber(head, '13911112222')
  for (const path of ['core/communicationmanagement', 'cityservice/holidayduty', 'cityservice/holidayemergencies']) {
    const text = JSON.stringify(await call('worker', `GET ${path}/page?size=999`))
    expect([text.includes(before), text.includes('13911112222')], path).toEqual([false, true])
  }
  server.accounts.close(head)
  const { data } = await call<{ records: object[] }>('worker', 'GET cityservice/holidayemergencies/page?size=99')
  const street = data.records.find((row) => JSON.stringify(row).includes('柳荫街道'))
  expect(street).toMatchObject({ dutyOneName: '贾文博', dutyOnePhone: '13800000026' })
})
