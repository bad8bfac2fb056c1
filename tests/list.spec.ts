/*
 * Takes a worker's list of records through scrolling, opening, filtering, searching and pulling
 * down, and then through a failed request for its second page. Rows are counted by one locator
 * that sees visible cards only, so a list hidden behind an opened record counts as empty. In the
 * first test each count depends on the filters set before it, so its steps can't change places.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './support/test.ts'

const copies = 'views/core/workflow/workflowYwCopyInfo/index'
const cards = (page: Page) => page.locator('.record-card:visible')

/**
 * Playwright's touchscreen can only tap, so the drag goes through the DevTools protocol, which
 * ties this helper to Chromium.
 */
async function swipeDown(page: Page) {
  const phone = await page.context().newCDPSession(page)
  // Without y the list of touch points is empty, as the protocol demands for touchEnd.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 180, y }] : [] })
  await touch('touchStart', 250)
  // Fourteen moves of 20 pixels or less lead from 250 down to 520, since a single jump would
  // hardly look like a finger.
  for (let y = 260; y <= 520; y += 20) await touch('touchMove', y)
  await touch('touchEnd')
}

test('a list of 25 records is read to its end, narrowed, opened from and pulled down', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('worker')
  await open(copies)
  // The next page comes before the end is in sight.
  await expect(cards(page).first()).toBeVisible()
  // Each attempt scrolls to whichever card is last by then, so the list grows page by page until
  // its end shows.
  await expect(async () => {
    await cards(page).last().scrollIntoViewIfNeeded()
    await expect(page.getByText('没有更多数据')).toBeInViewport({ timeout: 500 })
  }).toPass()
  const titles = await cards(page).locator('h3').allInnerTexts()
  expect(titles).toHaveLength(25)
  // The length alone would not notice a page that was loaded twice in place of another.
  expect(new Set(titles).size).toBe(25)

  const place = () => page.locator('.page-body:visible').evaluate(({ scrollTop }) => scrollTop)
  const before = await place()
  await page.touchscreen.tap(180, 400)
  // Waiting for the list to vanish makes sure that the record is open before going back.
  await expect(cards(page)).toHaveCount(0)
  await page.goBack()
  await expect(cards(page)).toHaveCount(25)
  expect(await place()).toBe(before)

  await page.getByRole('button', { name: '查阅状态' }).tap()
  await page.getByRole('option', { name: '未查阅' }).tap()
  await expect(cards(page)).toHaveCount(9)
  await page.getByRole('searchbox').fill('杨柳')
  await page.keyboard.press('Enter')
  await expect(cards(page)).toHaveCount(2)
  // The menu's mask takes every touch until it has faded away.
  await expect(page.locator('.filter-sheet')).toBeHidden()
  // The two rows are there already, so only a new reply proves the refresh. The wait starts before
  // the swipe so as not to miss it.
  const renewed = page.waitForResponse(/copyinfo\/page/)
  await swipeDown(page)
  await renewed
  await expect(cards(page)).toHaveCount(2)
  // The filter's button now bears the chosen option. The search word still applies afterwards,
  // hence 5 and not 25.
  await page.getByRole('button', { name: '未查阅' }).tap()
  await page.getByRole('option', { name: '全部查阅状态' }).tap()
  await expect(cards(page)).toHaveCount(5)
})

test('without a network the rows stay, and the missing page can be asked for again', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('worker')
  // Only the first request for page 2 fails, so the retry below gets through and makes 20 rows out
  // of 10.
  await page.route(/copyinfo\/page.*current=2/, (route) => route.abort(), { times: 1 })
  await open(copies)
  await expect(cards(page)).toHaveCount(10)
  await cards(page).last().scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '重新加载' }).tap()
  await expect(cards(page)).toHaveCount(20)
})
