/*
 * Times how long a department picker takes to open and to find one entry, with 5,000 and with
 * 20,000 departments. The tree is made up here and given as the answer to the app's call. Clicks
 * and clocks run inside the page, so that the way between test and browser does not count.
 */
import type { Page } from '@playwright/test'

/** A tree of so many departments: one city, a hundred streets, the rest below them. */
function departments(total: number) {
  const streets = 100
  return Array.from({ length: total }, (_, index) => {
    // Ids are one above the index: the city is 1, the streets are 2 to 101. The rest go round the
    // streets, so index 499 gets parent 2 + 99 = 101, the last street.
    const parent = index === 0 ? 0 : index <= streets ? 1 : 2 + (index % streets)
    const name = index === 0 ? '澜川市' : index <= streets ? `第${index}街道` : `第${index}网格`
    return { deptId: index + 1, parentId: parent, name, fullName: name, pName: '', deptLevel: 3, deptShowTree: 1 }
  })
}

/** Opens and searches a picker over so many departments, on a processor four times slower than this one. */
async function measure(page: Page, total: number) {
  const address = new URL(page.url()).origin
  await page.unroute('**/admin/dept/allDeptPathInfo')
  await page.route('**/admin/dept/allDeptPathInfo', (route) =>
    route.fulfill({ json: { code: 0, data: departments(total) } }),
  )
  await page.goto('about:blank')
  await page.goto(`${address}/#/views/core/demo/index?part=choice`)
  const field = page.getByLabel('部门*', { exact: true }).and(page.locator('.form-item-row'))
  await field.waitFor()
  // The departments should have arrived before the click, so that loading them is not part of the
  // time to open.
  await page.waitForLoadState('networkidle')
  const phone = await page.context().newCDPSession(page)
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  // tsx marks named functions with a helper that the page does not have.
  await page.evaluate('globalThis.__name = (named) => named')
  const figures = await field.evaluate(async (row: HTMLElement) => {
    const frame = () => new Promise(requestAnimationFrame)
    const until = async (what: () => unknown) => {
      const started = performance.now()
      while (!what()) await frame()
      // One more frame, so that what was found has also had its chance to be drawn.
      await frame()
      return Math.round(performance.now() - started)
    }
    const seen = (selector: string) =>
      [...document.querySelectorAll<HTMLElement>(selector)].filter((element) => element.getClientRects().length)
    row.click()
    const open = await until(() => seen('[role=option]').length)
    const search = seen('input[type=search]')[0] as HTMLInputElement
    search.value = '第499网格'
    // Setting the value from a script fires no event, so the app would not notice the search
    // without this one.
    search.dispatchEvent(new Event('input', { bubbles: true }))
    const find = await until(() => seen('[role=option]').some((option) => option.textContent?.includes('第499网格')))
    return { 'ms to open': open, 'ms to find': find }
  })
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  return { departments: total, ...figures }
}

export const measurePickers = async (page: Page) => [await measure(page, 5000), await measure(page, 20_000)]
