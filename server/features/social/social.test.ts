// @vitest-environment node
import { expect, it } from 'vitest'
import type { ServiceComment } from '../../../src/api/core/servicecomment'
import { userOf } from '../../city/people'
import { openSession } from '../../core/live'
import { buildServer } from '../../core/server'
import news from '../news'
import notices from '../notices'
import social from '.'

const { fetch } = buildServer([social, news, notices])
async function call<Data>(as: string, method: string, query: string, body?: object) {
  const headers = { Authorization: `Bearer ${openSession(userOf(as)).accessToken}` }
  const address = `http://x/api/core/servicecomment${query}`
  const reply = await fetch(new Request(address, { method, headers, body: JSON.stringify(body) }))
  return (await reply.json()) as { code: number; data: Data }
}
const say = (as: string, infoSourceMain: string, infoId: number) =>
  call<ServiceComment>(as, 'POST', '', { infoId, infoSourceMain, infoSourceDeputy: infoSourceMain, infoComment: '好' })
const shown = async (as: string, infoSourceMain: string, infoId: number) =>
  (await call<ServiceComment[]>(as, 'GET', `/list?checkStatus=9&infoSourceMain=${infoSourceMain}&infoId=${infoId}`))
    .data

it('a comment shows once somebody else has approved it, as it was written', async () => {
  const { id } = (await say('worker', '咨询新闻', 1)).data
  const approve = (as: string) => call(as, 'PUT', '', { id, checkStatus: '9', infoComment: '坏' })
  expect((await approve('worker')).code).toBe(1)
  expect((await approve('resident')).code).toBe(1)
  expect(await shown('neighbour', '咨询新闻', 1)).toEqual([])
  expect((await approve('official')).code).toBe(0)
  expect(await shown('neighbour', '咨询新闻', 1)).toMatchObject([{ infoComment: '好' }])
})

it('what is said about a notice stays among its publisher and those who received it', async () => {
  expect((await say('resident', '通知公告', 2)).code).toBe(0)
  expect((await say('official', '通知公告', 2)).code).toBe(1)
  expect(await shown('neighbour', '通知公告', 2)).toHaveLength(1)
  expect(await shown('director', '通知公告', 2)).toHaveLength(1)
  expect(await shown('official', '通知公告', 2)).toEqual([])
})
