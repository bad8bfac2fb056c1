/*
 * Plays the server's end of the push channel with a fake WebSocket and fake timers. Before each
 * test a channel is opened and its first line answered, so the count of opened lines starts at one
 * and the silence timer is running. Tests then move the clock and look at what was sent, received
 * or opened anew.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TokenResponse } from '@/api/auth'
import { useUserStore } from '@/store/user'
import { openPushChannel } from './pushChannel'

/** A connection whose other end the test plays. */
class Line {
  /**
   * The channel compares `readyState` with `WebSocket.OPEN`, and this class takes the place of
   * that global.
   */
  static OPEN = 1
  static opened: Line[] = []
  readyState = 0
  sent: string[] = []
  onopen: (() => void) | null = null
  onmessage: ((event: { data: string }) => void) | null = null
  onclose: (() => void) | null = null

  constructor(readonly url: string) {
    Line.opened.push(this)
  }
  send(text: string) {
    this.sent.push(text)
  }
  close() {
    this.readyState = 3
    // Tells of the closing at once. When the channel leaves a line itself it has already taken the
    // handlers off, so no new attempt comes of that.
    this.onclose?.()
  }
  answer() {
    this.readyState = 1
    this.onopen?.()
  }
}

const line = () => Line.opened.at(-1)!
/**
 * The async variant lets promises settle between timers; a reconnect awaits the token renewal
 * before it opens a line.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const received = vi.fn()
const opened = vi.fn()
let end: () => void

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', Line)
  Line.opened = []
  vi.clearAllMocks()
  setActivePinia(createPinia())
  useUserStore().SET_TOKEN('first token')
  vi.spyOn(useUserStore(), 'RefreshTokenByReal').mockImplementation(async () => {
    useUserStore().SET_TOKEN('renewed')
    return {} as TokenResponse
  })
  end = openPushChannel(received, opened)
  line().answer()
})
afterEach(() => {
  end()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('what the server sends is a message or only a sign of life', () => {
  const chat = { type: 'msg', info: { imMsgSend: { msgContent: 'ping pong at six?' } } }
  for (const text of [
    '{"type":"pong"}',
    'a pong',
    'no JSON',
    JSON.stringify(chat),
    '{"type":"smrz"}',
    '{"type":"news"}',
  ])
    line().onmessage!({ data: text })
  // The first three are dropped. The chat passes although it contains "pong", because its type is
  // known; the unknown "news" passes because it does not contain the word.
  expect(received.mock.calls).toEqual([[chat], [{ type: 'smrz' }], [{ type: 'news' }]])
})

test('a line that has gone dead is noticed, left and replaced', async () => {
  const first = line()
  await seconds(9)
  first.onmessage!({ data: '{"type":"pong"}' })
  await seconds(9)
  // The message at 9 s restarted the 10 s of silence, so at 18 s there is no ping yet; it goes out
  // at 19 s, and at 29 s the unanswered line is closed.
  expect(first.sent).toEqual([])
  await seconds(1)
  expect(first.sent).toEqual(['{"type":"ping"}'])
  await seconds(10)
  expect(first.readyState).toBe(3)
  // Set after the loss and before the next attempt, to show that the address is built anew for
  // each connection and the token escaped.
  useUserStore().SET_TOKEN('second&token')
  await seconds(5)
  expect(Line.opened).toHaveLength(2)
  expect(line().url).toMatch(/^ws:.*\/core\/ws\/info\?access_token=second%26token&TENANT-ID=$/)
  expect(first.onmessage).toBeNull()
  line().answer()
  await seconds(9)
  expect(Line.opened).toHaveLength(2)
})

test('a server that was away for 20 seconds is found again, one that stays away is asked twice a minute', async () => {
  line().close()
  for (let attempt = 1; attempt <= 4; attempt++) {
    await seconds(5)
    expect(Line.opened).toHaveLength(1 + attempt)
    if (attempt < 4) line().close()
  }
  expect(opened).toHaveBeenCalledOnce()
  line().answer()
  expect(opened).toHaveBeenCalledTimes(2)
  await seconds(9)
  expect(Line.opened).toHaveLength(5)

  line().close()
  for (let attempt = 0; attempt < 7 + 18; attempt++) {
    await seconds(5)
    if (line().readyState === 0) line().close()
  }
  // Seven attempts 5 s apart take 35 s; the other 18 steps are 90 s, enough for three attempts 30
  // s apart.
  expect(Line.opened).toHaveLength(5 + 7 + 3)

  // Nor does a phone that is online again wait until the old line is known to be dead.
  for (const count of [11, 12]) {
    dispatchEvent(new Event('online'))
    expect(Line.opened).toHaveLength(5 + count)
    line().answer()
  }
})

test('a token that has run out overnight is renewed', async () => {
  line().close()
  await seconds(5)
  // The first attempt after a loss keeps the token, as the line may simply have dropped; only from
  // the second on is it renewed.
  expect(line().url).toContain('access_token=first')
  line().close()
  await seconds(5)
  expect(line().url).toContain('access_token=renewed')
})

test('an ended channel stays closed', async () => {
  line().close()
  // The loss has already set a retry timer, which ending the channel must clear.
  end()
  await seconds(60)
  expect(Line.opened).toHaveLength(1)
})
