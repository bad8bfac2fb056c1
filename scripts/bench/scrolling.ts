import type { Page } from '@playwright/test'

/** A long swipe up from the end of the page on which `inside` stands. */
const swipe = (page: Page, inside: string) =>
  page.evaluate(async (selector) => {
    const body = document.querySelector(selector)!.closest('.page-body')!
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
  }, inside)

export interface ScrollFigures {
  /**
   * Milliseconds within which 95 of 100 frames are drawn while the list is scrolled, on a processor four times slower
   * than this one. The best of three swipes counts, since other programs disturb.
   */
  frame: number
  /** After all records were loaded and garbage was collected. */
  heapMB: number
  elements: number
}

export async function measureScrolling(page: Page, inside: string): Promise<ScrollFigures> {
  const phone = await page.context().newCDPSession(page)
  await phone.send('HeapProfiler.enable')
  await phone.send('HeapProfiler.collectGarbage')
  const heap = await phone.send('Runtime.getHeapUsage')
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const frames = [await swipe(page, inside), await swipe(page, inside), await swipe(page, inside)]
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  return {
    frame: Math.round(Math.min(...frames)),
    heapMB: Math.round(heap.usedSize / 1e5) / 10,
    elements: await page.evaluate(() => document.querySelectorAll('*').length),
  }
}
