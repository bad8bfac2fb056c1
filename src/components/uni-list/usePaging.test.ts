/*
 * Drives `usePaging` against a fake server that holds its replies back, so that a test decides
 * when a call succeeds or fails and what happens in between. `server` cuts pages from an array and
 * queues each call in `waiting`; `reply` settles the queue. The tests then compare the rows, the
 * state and the pages asked for. Calls to the list are mostly not awaited, since their promises
 * can't settle before `reply` has run.
 */
import { describe, expect, it, vi } from 'vitest'
import type { PageQuery } from '@/utils/request'
import { type ListCall, usePaging } from './usePaging'

interface Row {
  id: number
}

/** A server whose replies come when the test says so. */
function server(rows: number | Row[]) {
  // A given array is used as it is, not copied: what a test changes in it shows in calls made
  // afterwards.
  const all = typeof rows === 'number' ? upTo(rows).map((id) => ({ id })) : rows
  const waiting: { query: PageQuery; answer: () => void; fail: () => void }[] = []
  const call: ListCall<Row> = (query) =>
    new Promise((resolve, reject) => {
      const start = (query.current - 1) * query.size
      const records = all.slice(start, start + query.size)
      // `pages` is 0 in each reply, so the list has to find its end by other means.
      const data = { records, total: all.length, size: query.size, current: query.current, pages: 0 }
      waiting.push({
        query,
        answer: () => resolve({ code: 0, data }),
        fail: () => reject({ errMsg: '连接不上服务器' }),
      })
    })
  const pages = () => waiting.map(({ query }) => query.current)
  async function reply(how: 'answer' | 'fail' = 'answer') {
    // Empties the queue before settling it; calls made in response wait for the next `reply`.
    for (const one of waiting.splice(0)) one[how]()
    await vi.waitFor(() => undefined)
  }
  return { call, waiting, pages, reply }
}

const ids = (rows: Row[]) => rows.map(({ id }) => id)
const upTo = (count: number) => Array.from({ length: count }, (_, id) => id)

describe('paging', () => {
  // Pages hold ten: 25 records take three calls, and a full page of exactly 10 is followed by a
  // second, empty one.
  it.each([
    [0, 1],
    [4, 1],
    [10, 2],
    [25, 3],
  ])('shows all of %i records and ends after page %i', async (count, pages) => {
    const { call, reply, waiting } = server(count)
    const list = usePaging(() => ({ call, query: {} }))
    void list.reload()
    let asked = 0
    while (waiting.length) {
      asked++
      await reply()
      // Asks nothing once the list has ended, which leaves `waiting` empty and stops the loop.
      void list.more()
    }
    expect([asked, list.state.value, ids(list.rows.value)]).toEqual([pages, 'ended', upTo(count)])
  })

  it('drops what is on its way for an older question', async () => {
    const { call, waiting, reply } = server(40)
    const query = { type: 'old' }
    const list = usePaging(() => ({ call, query }))
    void list.reload()
    await reply()
    void list.more()
    void list.reload(true)
    query.type = 'new'
    void list.reload()
    // Adds no call while the first page of the new question is still on its way.
    void list.more()
    expect(list.rows.value).toEqual([])
    expect(waiting.map((one) => [one.query.type, one.query.current])).toEqual([
      ['old', 2],
      ['old', 1],
      ['new', 1],
    ])
    // The newest call is answered first; `reply` then settles the two older ones, whose rows must
    // not get in.
    waiting[2]!.answer()
    await reply()
    expect(ids(list.rows.value)).toEqual(upTo(10))
    void list.more()
    await reply()
    expect(ids(list.rows.value)).toEqual(upTo(20))
  })

  // Both changes shift the page border after ids 0 to 9 are loaded. With id 2 gone, page 2 starts
  // at 11 and 10 would be missed; with 12 moved to the top, it starts at 9, which is shown
  // already.
  it.each([
    ['has gone', (rows: Row[]) => rows.splice(2, 1)],
    ['has come to the top', (rows: Row[]) => rows.unshift(...rows.splice(12, 1))],
  ])('shows each record once when one %s meanwhile', async (_, change) => {
    const rows = upTo(15).map((id) => ({ id }))
    const { call, reply } = server(rows)
    const list = usePaging(() => ({ call, query: {} }))
    void list.reload()
    await reply()
    change(rows)
    void list.more()
    expect(list.moves.value).toBe(0)
    await reply()
    // The second reply serves what the list asks again after noticing the shift; `moves` then
    // counts 1.
    await reply()
    expect([list.moves.value, ids(list.rows.value)]).toEqual([1, ids(rows)])
  })

  it('keeps the rows when a page fails, and asks for that page again', async () => {
    const { call, pages, reply } = server(12)
    const list = usePaging(() => ({ call, query: {} }))
    void list.reload()
    await reply()
    void list.more()
    await reply('fail')
    expect([list.state.value, list.reason.value, list.rows.value.length]).toEqual(['failed', '连接不上服务器', 10])
    void list.retry()
    expect(pages()).toEqual([2])
    await reply()
    expect([list.state.value, ids(list.rows.value)]).toEqual(['ended', upTo(12)])
  })

  it('leaves the rows in place while the same question is asked again', async () => {
    const { call, pages, reply } = server(25)
    const list = usePaging(() => ({ call, query: { keyWord: '街道' } }))
    void list.reload()
    await reply()
    void list.more()
    await reply()
    void list.reload()
    // Both loaded pages are asked for at once, and the 20 old rows stay until the replies are in.
    expect([pages(), list.rows.value.length]).toEqual([[1, 2], 20])
    await reply('fail')
    expect([list.state.value, list.rows.value.length]).toEqual(['failed', 20])
    void list.retry()
    await reply()
    expect([list.state.value, ids(list.rows.value)]).toEqual(['open', upTo(20)])
  })

  it('leaves the rows of a very long list in place, too, and renews them in few calls', async () => {
    const { call, waiting, reply } = server(300)
    const list = usePaging(() => ({ call, query: {} }))
    void list.reload()
    for (await reply(); list.rows.value.length < 210; await reply()) void list.more()
    void list.reload()
    // The 210 rows came in 21 calls of ten; 11 calls renew them, so these ask for larger pages.
    // The next `more` must still follow on without a gap or a repeat.
    expect([waiting.length, list.rows.value.length]).toEqual([11, 210])
    await reply()
    void list.more()
    await reply()
    expect(ids(list.rows.value)).toEqual(upTo(230))
  })

  it('tells why a refusal brought no records', async () => {
    // The promise is fulfilled, yet a `code` other than 0 with null data has to count as a
    // failure, with `msg` as its reason.
    const call: ListCall<Row> = async () => ({ code: 1, msg: '您没有权限查看', data: null as never })
    const list = usePaging(() => ({ call, query: {} }))
    await list.reload()
    expect([list.state.value, list.reason.value]).toEqual(['failed', '您没有权限查看'])
  })
})
