import type { Page } from '@playwright/test'
import { measureScrolling, type ScrollFigures } from './scrolling.ts'

const listPage = 'views/core/workflow/workflowYwCopyInfo/index'
const listCall = '**/core/workflowywcopyinfo/page*'

type ListFigures = { records: number } & ScrollFigures

/** Answers page after page of a list with so many records. */
async function serve(page: Page, total: number) {
  await page.unroute(listCall)
  await page.route(listCall, (route) => {
    const query = new URL(route.request().url()).searchParams
    const [current, size] = [Number(query.get('current')), Number(query.get('size'))]
    const first = (current - 1) * size
    const records = Array.from({ length: Math.min(size, total - first) }, (_, index) => ({
      ywId: first + index + 1,
      ywTitle: `第${first + index + 1}件：社区路灯不亮的办理`,
      jsTime: '2026-03-01 08:30:00',
      cyTime: index % 3 ? '2026-03-01 11:05:00' : null,
    }))
    return route.fulfill({ json: { code: 0, data: { records, total, size, current, pages: Math.ceil(total / size) } } })
  })
}

/** Scrolls to the end until no further page comes. */
const loadAll = (page: Page) =>
  page.evaluate(async () => {
    const body = document.querySelector('.paged-rows')!.closest('.page-body')!
    while (!document.querySelector('.paged-rows-end')) {
      body.scrollTop = body.scrollHeight
      await new Promise(requestAnimationFrame)
    }
  })

async function measure(page: Page, records: number): Promise<ListFigures> {
  await serve(page, records)
  const address = new URL(page.url()).origin
  await page.goto('about:blank')
  await page.goto(`${address}/#/${listPage}`)
  await page.locator('.record-card').first().waitFor()
  await loadAll(page)
  return { records, ...(await measureScrolling(page, '.paged-rows')) }
}

/** How a list of 10,000 records compares with one of 100. The page stands on the app already, wherever that runs. */
export async function measureLists(page: Page): Promise<ListFigures[]> {
  return [await measure(page, 100), await measure(page, 10_000)]
}
