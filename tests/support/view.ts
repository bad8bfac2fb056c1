import type { Page } from '@playwright/test'

/** What the app says for a moment. */
export const told = (page: Page) => page.locator('.feedback-toast')

/** The field with this label on the page that shows. */
export const field = (page: Page, label: string) => page.getByLabel(label).filter({ visible: true })
