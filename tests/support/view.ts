import { expect, type Page } from '@playwright/test'

/** What the app said since the last tap. */
export const told = (page: Page) => page.locator('.told')

/** The field with this label on the page that shows. */
export const field = (page: Page, label: string) => page.getByLabel(label).filter({ visible: true })

/** Goes from the app to another address. An app that goes back a page at that moment calls the browser off: then again. */
export const leaveFor = (page: Page, address: string) => expect(() => page.goto(address)).toPass()
