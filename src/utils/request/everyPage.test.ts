import { expect, test, vi } from 'vitest'
import { everyPage } from './everyPage'

const rows = Array.from({ length: 130 }, (_, id) => ({ id }))
/** A server that gives fewer rows at a time than it is asked for. */
const page = vi.fn(async ({ current }: { current: number }) => {
  const records = rows.slice((current - 1) * 50, current * 50)
  return { code: 0, data: { records, total: rows.length, size: 50, current, pages: 3 } }
})

test('all records of a list come, or the reason why not', async () => {
  expect((await everyPage(page, {})).data).toEqual(rows)
  page.mockResolvedValueOnce({ code: 1, data: null, msg: '坏了' } as never)
  expect(await everyPage(page, {})).toMatchObject({ code: 1, msg: '坏了' })
})
