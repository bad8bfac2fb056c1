import type { Page } from '@playwright/test'

/** What the app says for a moment. */
export const told = (page: Page) => page.locator('.feedback-toast')

/** The field with this label on the page that shows. */
export const field = (page: Page, label: string) => page.getByLabel(label).filter({ visible: true })

/** From the list of messages to what the newest one of a channel, which says this, tells of. */
export async function openNotice(page: Page, text: string) {
  await page.getByText(text).first().tap()
  await page
    .getByText(/查看详情|查阅办理/)
    .last()
    .tap()
}
