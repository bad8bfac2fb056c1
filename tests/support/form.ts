import { expect, type Page, type Route } from '@playwright/test'
import { leaveFor, told } from './view.ts'

export const cards = (page: Page) => page.locator('.record-card:visible')

/** Taps a button as somebody does who sees what is on the page: not while its form still loads. */
export async function press(page: Page, name: string) {
  const button = page.getByRole('button', { name, exact: true }).filter({ visible: true })
  await button.waitFor()
  await expect(page.locator('.page-card.awaited').filter({ visible: true })).toHaveCount(0)
  await button.tap()
}

/** The server does what this call asks, and the phone never hears of it. */
export const loseReply = (page: Page, call: RegExp) =>
  page.route(call, (route) => route.fetch().then(() => route.abort()), { times: 1 })

/**
 * Saves with a button while the reply to this call is lost, as in a lift, then once more: the server has done it once
 * and answers the same.
 */
export async function pressTwice(
  page: Page,
  call: RegExp,
  tap: () => Promise<void>,
  meanwhile?: () => Promise<unknown>,
) {
  let first = ''
  const keepReply = async (route: Route) => {
    first = await (await route.fetch()).text()
    await route.abort()
  }
  await page.route(call, keepReply, { times: 1 })
  await tap()
  await expect(told(page)).toContainText('连接不上服务器')
  await meanwhile?.()
  const second = page.waitForResponse(call)
  await tap()
  expect(await (await second).text()).toBe(first)
}

/** Taps from page to page by what stands there: `go(page, '法律服务', '律师查询')`. */
export async function go(page: Page, ...names: string[]) {
  for (const name of names) {
    const way = page.getByText(name).filter({ visible: true })
    await way.last().tap()
    // The home page has some of the same names, and shows until the other page is loaded.
    if (name === '更多应用') await expect(way).toHaveCount(0)
    if (name === '我的') await page.getByRole('heading', { name: '个人中心' }).waitFor()
  }
}

/** Holds the microphone for so many seconds, with the sound that Chromium makes up. */
export async function speak(page: Page, seconds: number) {
  const microphone = page.getByRole('button', { name: '按住录音' })
  await microphone.hover()
  await page.mouse.down()
  await expect(page.locator('.recorder-time')).toHaveText(`00:0${seconds}`)
  await page.mouse.up()
  // A slip takes nothing away that was said.
  await page.goBack()
  await page.getByRole('button', { name: '保留' }).click()
  await page.getByRole('button', { name: '完成' }).click()
}

/** Opens the app again, later that day. */
export async function reopen(page: Page) {
  const { origin } = new URL(page.url())
  await leaveFor(page, 'about:blank')
  await page.goto(`${origin}/#/`)
}

/** The phone ends the app without a word: another window finds only what lies in the phone's store. */
export async function killApp(page: Page) {
  // A field that is left is kept at once, all others within seconds.
  await page.evaluate(() => dispatchEvent(new Event('focusout')))
  const [context, address] = [page.context(), page.url()]
  const phone = await context.browser()!.newContext({ storageState: await context.storageState() })
  const next = await phone.newPage()
  await next.goto(`${new URL(address).origin}/#/`)
  return next
}

/** From the home page to what a message tells of: the newest of a channel, or of the one whose newest says this. */
export async function follow(page: Page, channel: string | RegExp) {
  await go(page, '消息')
  await page.locator('.session', { hasText: channel }).tap()
  await page
    .getByText(/查看详情|查看咨询|查阅办理/)
    .filter({ visible: true })
    .last()
    .tap()
}

export async function search(page: Page, text: string) {
  await page.getByRole('searchbox').filter({ visible: true }).fill(text)
  await page.keyboard.press('Enter')
}

/** Fills fields by their labels: a text is typed, a list is tapped through. */
export async function fill(page: Page, values: Record<string, string | string[]>) {
  for (const [label, value] of Object.entries(values)) {
    const field = page.getByLabel(new RegExp(`^${label}\\*?$`)).filter({ visible: true })
    if (typeof value === 'string') {
      await field.fill(value)
      continue
    }
    await field.tap()
    for (const name of value) await page.getByRole('option', { name, exact: true }).filter({ visible: true }).tap()
  }
}

export const picture = { name: '现场.png', mimeType: 'image/png', buffer: Buffer.from('89504e470d0a1a0a', 'hex') }

/**
 * Adds a picture to the field that shows, or the one with this label, and waits until it is stored unless told
 * otherwise. Some ask `from` where.
 */
export async function attach(page: Page, wait = true, from?: string, label?: string) {
  const choosing = page.waitForEvent('filechooser')
  const field = label ? page.locator('.form-item', { hasText: label }) : page
  await field.getByRole('button', { name: '添加' }).filter({ visible: true }).tap()
  if (from) await page.getByText(from).tap()
  const stored = wait && page.waitForResponse(/sys-file\/upload/)
  await (await choosing).setFiles(picture)
  if (!(await stored)) return
  // The server has it; now the form takes its address.
  await expect(page.locator('.file-tile-ring:visible')).toHaveCount(0)
}

/** Chooses half past two in the middle of next month; a second tap on the day is no choice of a time. */
export async function nextMonth(page: Page, label: string) {
  await page.getByLabel(label).filter({ visible: true }).tap()
  const sheet = page.locator('.form-popup:visible')
  await sheet.locator('.van-calendar__header-action').last().tap()
  await sheet.getByText('15', { exact: true }).dblclick()
  await sheet.getByRole('button', { name: '14:30' }).tap()
}

/** Turns the wheels of a date to a year from now. */
export async function nextYear(page: Page, label: string) {
  await page.getByLabel(label).filter({ visible: true }).tap()
  const year = String(new Date().getFullYear() + 1)
  await page.getByRole('button', { name: year, exact: true }).filter({ visible: true }).tap()
  await press(page, '确定')
}

/** Somebody whom no register knows by this number, as a party to a dispute. */
export const party = {
  姓名: '林晓雯',
  性别: ['女'],
  民族: ['汉族'],
  联系方式: '13800000002',
  人员类别: ['居民'],
  证件类型: ['护照'],
  证件号码: 'E12345678',
}
