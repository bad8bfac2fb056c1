// @vitest-environment node
import { expect, it } from 'vitest'
import type { ServiceComment } from '../../../src/api/core/servicecomment'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import news from '../news'
import notices from '../notices'
import social from '.'

/**
 * The tests share this one server, so rows and messages of an earlier test are still there in the
 * next. News and notices are loaded because commenting looks the items up in their tables.
 */
const { fetch, server } = buildServer([social, news, notices])
const callTo = callsTo(() => fetch, 'core/')
const call = <Data>(as: string, method: string, query: string, body?: object) =>
  callTo<Data>(as, `${method} servicecomment${query}`, body)
const say = (as: string, infoSourceMain: string, infoId: number) =>
  call<ServiceComment>(as, 'POST', '', { infoId, infoSourceMain, infoSourceDeputy: infoSourceMain, infoComment: '好' })
const shown = async (as: string, infoSourceMain: string, infoId: number) =>
  (await call<ServiceComment[]>(as, 'GET', `/list?checkStatus=9&infoSourceMain=${infoSourceMain}&infoId=${infoId}`))
    .data

it('a comment shows once somebody else has approved it, as it was written', async () => {
  const { id } = (await say('worker', '咨询新闻', 1)).data
  // The other text is sent along on purpose: the approval has to drop it, and the comment must
  // still read '好' afterwards.
  const approve = (as: string) => call(as, 'PUT', '', { id, checkStatus: '9', infoComment: '坏' })
  // Code 1 is a refusal. A reviewer has to be somebody other than the writer and hold the
  // reviewing role.
  expect((await approve('worker')).code).toBe(1)
  expect((await approve('resident')).code).toBe(1)
  expect(await shown('neighbour', '咨询新闻', 1)).toEqual([])
  expect((await approve('official')).code).toBe(0)
  expect(await shown('neighbour', '咨询新闻', 1)).toMatchObject([{ infoComment: '好' }])
})

it('what is said about a notice stays among its publisher and those who received it', async () => {
  expect((await say('resident', '通知公告', 2)).code).toBe(0)
  // The official neither published notice 2 nor received it, so writing is refused and the list
  // below is empty.
  expect((await say('official', '通知公告', 2)).code).toBe(1)
  expect(await shown('neighbour', '通知公告', 2)).toHaveLength(1)
  expect(await shown('director', '通知公告', 2)).toHaveLength(1)
  expect(await shown('official', '通知公告', 2)).toEqual([])

  await say('director', '通知公告', 2)
  const told = server.table<{ userId: number; msgContent: string }>('imMessages').rows
  // The resident's comment is told to the publisher, then the publisher's answer to the resident,
  // which makes two messages. The refused comment adds none.
  expect(told.filter(({ msgContent }) => /评论/.test(msgContent)).map(({ userId }) => userId)).toEqual([2, 10])
})

it('somebody among the favourites is reached under the present number, or none', async () => {
  const lawyer = server.accounts.byName('lawyer')!
  // A function, so that the phone is read at the time of each comparison and not once before the
  // renumbering.
  const content = () => ({ content: ['何静', lawyer.phone], appUrl: '', image: '' })
  const card = { type: '律师', dataId: lawyer.userId, collectContent: JSON.stringify(content()) }
  const { id } = (await callTo<{ id: number }>('resident', 'POST servicecollect', card)).data
  // From another phone, which doesn't know yet.
  expect((await callTo('resident', 'POST servicecollect', card)).msg).toBe('您已收藏')
  // Reads the card back through the server and parses its JSON text, as the content is kept as one
  // string.
  const kept = async () => {
    const { data } = await callTo<{ collectContent: string }>('resident', `GET servicecollect/${id}`)
    return JSON.parse(data.collectContent)
  }
  server.accounts.renumber(lawyer, '13911112222')
  expect(await kept()).toEqual(content())
  server.accounts.close(lawyer)
  // Closing the account empties the number, while the name on the card stays.
  expect((await kept()).content).toEqual(['何静', ''])
})
