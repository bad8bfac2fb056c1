/*
 * Checks the names that the browser's accessibility tree holds for buttons, read afresh at each
 * poll through a DevTools session that is closed again afterwards.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './support/test'

/** What the browser itself tells a screen reader; Playwright's names are its own and hear more. */
async function buttons(page: Page) {
  const browser = await page.context().newCDPSession(page)
  const { nodes } = await browser.send('Accessibility.getFullAXTree')
  await browser.detach()
  // Ignored nodes are left out, as a screen reader doesn't get them.
  return nodes.filter(({ ignored, role }) => !ignored && role?.value === 'button').map(({ name }) => name?.value)
}

test('who only listens hears what was chosen, which record a card is, and reaches the buttons on it', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('resident')
  await open('views/core/demo/index?part=choice')
  // Label and chosen value have to be heard as one name.
  await expect.poll(() => buttons(page)).toContain('部门* 晨光社区')
  await open('views/cityservice/legalservice/lawyer/index')
  await expect.poll(() => buttons(page)).toEqual(expect.arrayContaining(['何静', '去咨询']))
})
