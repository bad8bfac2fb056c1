import type { Page } from '@playwright/test'

const listPage = 'views/core/workflow/workflowYwCopyInfo/index'
const listCall = '**/core/workflowywcopyinfo/page*'

export interface ListFigures {
  records: number
  /**
   * Milliseconds within which 95 of 100 frames are drawn while the list is scrolled, on a processor four times slower
   * than this one. The best of three swipes counts, since other programs disturb.
   */
  frame: number
  /** After all records were loaded and garbage was collected. */
  heapMB: number
  elements: number
}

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

/** A long swipe up from the end of the list. */
const swipe = (page: Page) =>
  page.evaluate(async () => {
    const body = document.querySelector('.paged-rows')!.closest('.page-body')!
    const frames: number[] = []
    body.scrollTop = body.scrollHeight
    let last = await new Promise(requestAnimationFrame)
    for (let frame = 0; frame < 150; frame++) {
      body.scrollTop -= 60
      const now = await new Promise(requestAnimationFrame)
      frames.push(now - last)
      last = now
    }
    return frames.sort((one, other) => one - other)[Math.floor(frames.length * 0.95)]!
  })

async function measure(page: Page, records: number): Promise<ListFigures> {
  const phone = await page.context().newCDPSession(page)
  await serve(page, records)
  const address = new URL(page.url()).origin
  await page.goto('about:blank')
  await page.goto(`${address}/#/${listPage}`)
  await page.locator('.record-card').first().waitFor()
  await loadAll(page)
  await phone.send('HeapProfiler.enable')
  await phone.send('HeapProfiler.collectGarbage')
  const heap = await phone.send('Runtime.getHeapUsage')
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const frames = [await swipe(page), await swipe(page), await swipe(page)]
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  return {
    records,
    frame: Math.round(Math.min(...frames)),
    heapMB: Math.round(heap.usedSize / 1e5) / 10,
    elements: await page.evaluate(() => document.querySelectorAll('*').length),
  }
}

/** How a list of 10,000 records compares with one of 100. The page stands on the app already, wherever that runs. */
export async function measureLists(page: Page): Promise<ListFigures[]> {
  return [await measure(page, 100), await measure(page, 10_000)]
}
