// @vitest-environment node
import { expect, it } from 'vitest'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import organisations from '.'

// Calls build on each other, so their order matters: each step starts from the helpers, number and
// accounts the last one left.
it('whoever is to help an organisation hears of it, and of the end, and is reached under a new number', async () => {
  const { server, fetch } = buildServer([organisations])
  const call = callsTo<{ records: object[] }>(() => fetch, 'citydata/dxjcfeigongyou')
  // The whole list is sent each time, as JSON text inside the body, so leaving somebody out ends
  // their task.
  const assign = (...djzdy: object[]) =>
    call('worker', 'POST people', { pid: 2, type: 'jingji', zilian: '[]', djzdy: JSON.stringify(djzdy), hlzy: '[]' })
  const told = () =>
    messagesOf(server)
      .rows.filter(({ userId }) => userId === userOf('director'))
      .map(({ msgContent }) => msgContent)
  const director = { peopleType: 'djzdy', name: '刘淑芬', phone: '13800000010' }

  await assign(director)
  // The director is in both lists and still has one message: staying on is not announced again.
  await assign(director, { peopleType: 'djzdy', name: '邓志强', phone: '13800000022' })
  expect(told()).toEqual(['陈建国请您担任望湖游船旅游有限公司的党建指导员'])
  // The stored entry keeps the old number, yet the page must answer with the account's present
  // one.
  server.accounts.renumber(server.accounts.byName('director')!, '13900000010')
  const { data } = await call('worker', 'GET people/page?pid=2&type=jingji')
  expect(data.records).toMatchObject([{ phone: '13900000010' }, { phone: '13800000022' }])
  server.accounts.close(server.accounts.byName('staff22')!)
  expect((await call('worker', 'GET people/page?pid=2&type=jingji')).data.records).toHaveLength(1)
  await assign()
  const end = '您不再担任望湖游船旅游有限公司的党建指导员'
  expect(told()[0]).toBe(end)
  // Helping again first is what lets the deletion produce a second end message.
  await assign({ ...director, phone: '13900000010' })
  await call('worker', 'DELETE zhijj/2')
  expect(told().filter((text) => text === end)).toHaveLength(2)
})
