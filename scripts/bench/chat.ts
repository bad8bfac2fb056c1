/*
 * Times how a chat opens and scrolls at several lengths, and how long a message takes between two
 * pages. For the lengths, the call for messages is answered here with made-up ones, so no server
 * has to hold 10,000 of them. That answer is taken away at the end, because the delivery between
 * two accounts needs the real server.
 */
import type { Page } from '@playwright/test'
import { measureScrolling } from './scrolling.ts'

const call = '**/core/immsg/mymsginfolist*'
const pageSize = 20

const chatWith = (name: string) =>
  `pages/msg/chat/index?receiveType=${encodeURIComponent('好友聊天')}&receiveCode=2_5&receiveName=${encodeURIComponent(name)}`

async function open(page: Page, path: string) {
  // The address is read before the page is left, as about:blank has none. Without that stop a
  // change of the hash alone would not load the app anew.
  const address = new URL(page.url()).origin
  await page.goto('about:blank')
  await page.goto(`${address}/#/${path}`)
}

/** Answers the newest messages of a conversation of so many, and all others at the first pull. */
async function serve(page: Page, total: number) {
  await page.unroute(call)
  await page.route(call, (route) => {
    // Without maxId this is one above the newest id. Of 400 messages the first answer brings ids
    // 400 down to 381; a call with maxId 381 then gets the other 380 at once, and one with maxId 1
    // an empty list.
    const before = Number(new URL(route.request().url()).searchParams.get('maxId')) || total + 1
    const count = before > total ? Math.min(pageSize, total) : before - 1
    const data = Array.from({ length: count }, (_, index) => ({
      id: before - 1 - index,
      msgId: before - 1 - index,
      msgType: '文本',
      msgState: '1',
      receiveType: '好友聊天',
      receiveCode: '2_5',
      msgContent: `第${before - 1 - index}句：路灯修好了吗？[emotion_014]`,
      sendTime: '2026-03-01 08:30:00',
      sendUserId: index % 3 ? 2 : 5,
      sendUserName: index % 3 ? '林晓雯' : '陈建国',
    }))
    return route.fulfill({ json: { code: 0, data } })
  })
}

/** Pulls the list down, as a finger does. */
const pull = (page: Page) =>
  page.locator('.chat-pull .van-pull-refresh__track').evaluate((target) => {
    target.closest('.page-body')!.scrollTop = 0
    for (const [type, clientY] of [
      ['touchstart', 100],
      ['touchmove', 130],
      ['touchmove', 400],
      ['touchend', 400],
    ] as const) {
      const touches = [new Touch({ identifier: 1, target, clientX: 100, clientY })]
      target.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
    }
  })

async function measure(page: Page, messages: number) {
  await serve(page, messages)
  await open(page, 'pages/msg/index')
  const row = page.locator('.session', { hasText: '陈建国' })
  await row.waitFor()
  const started = Date.now()
  await row.tap()
  await page.locator('.chat-bubble').last().waitFor()
  const opened = Date.now() - started
  if (messages > pageSize) {
    await pull(page)
    // Waits for one block per 20 messages: 20 blocks for 400 messages, 500 for 10,000.
    await page.waitForFunction((count) => document.querySelectorAll('.rows-block').length >= count, messages / pageSize)
  }
  return { messages, 'ms to open': opened, ...(await measureScrolling(page, '.chat-list')) }
}

/** How a conversation of 10,000 messages compares with shorter ones; that of 20 hardly scrolls. */
export async function measureChats(page: Page) {
  // Shortest first and longest last: the caller divides the last by the first.
  const figures = [await measure(page, 20), await measure(page, 400), await measure(page, 10_000)]
  await page.unroute(call)
  return figures
}

/** How long a message takes from the tap to the other phone. */
export async function measureDelivery(sender: Page, receiver: Page, times = 20) {
  await open(sender, chatWith('陈建国'))
  await receiver.goto(new URL(sender.url()).origin)
  await open(receiver, chatWith('林晓雯'))
  await receiver.locator('.chat-bubble').last().waitFor()
  const took: number[] = []
  for (let time = 1; time <= times; time++) {
    const text = `第${time}条消息`
    await sender.getByLabel('消息', { exact: true }).fill(text)
    // The wait starts before the tap, so that a quick arrival is not missed. Each text has its own
    // number, so an earlier message can't pass for this one.
    const arrival = receiver.waitForFunction((wanted) => {
      const last = [...document.querySelectorAll('.chat-bubble')].at(-1)
      return last?.textContent === wanted && Date.now()
    }, text)
    // Both times come from Date.now() in browser pages on one machine, so they can be subtracted.
    const sent = await sender.evaluate(() => {
      document.querySelector<HTMLElement>('.chat-input [type=submit]')!.click()
      return Date.now()
    })
    took.push(Number(await (await arrival).jsonValue()) - sent)
  }
  took.sort((one, other) => one - other)
  return { 'messages sent': times, 'median ms to arrive': took[times >> 1], 'slowest ms': took.at(-1) }
}
