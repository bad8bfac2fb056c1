/*
 * Runs `submit` through refusals, failures and successes, and checks what it leaves behind: its
 * boolean, the toast, the mask and the step back. Feedback and the page stack are shared module
 * state, so they are reset before each case. `navigateBack` is a mock, so the stack changes only
 * where a test changes it.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { shown } from '@/platform/feedback'
import { navigateBack, pages } from '@/platform/pages'
import { create, holds } from '@/platform/parts/openPage'
import type { RequestFailure } from './request'
import { useSubmit } from './useSubmit'

vi.mock('@/platform/pages', async (load) => ({ ...(await load<object>()), navigateBack: vi.fn(), markSent: vi.fn() }))

const form = create('form')

// The clock also moves by itself, 200 ms at a time; otherwise awaiting a success would hang in its
// one-second pause.
vi.useFakeTimers({ shouldAdvanceTime: true, advanceTimeDelta: 200 })

beforeEach(() => {
  vi.clearAllMocks()
  shown.toast = undefined
  pages.stack = [create('list'), form]
})

it.each([
  { name: 'a refusal', call: async () => ({ code: 1, msg: '名称已存在', data: null }), told: '名称已存在' },
  { name: 'a silent failure', call: () => Promise.reject({ statusCode: 0, errMsg: '坏了' }), told: '坏了' },
  { name: 'a check of the page', call: () => Promise.reject(new Error('请选择地点')), told: '请选择地点' },
  {
    name: 'a mistake of the app',
    // Its constructor is `TypeError`, not plain `Error`, so the general text replaces the message.
    call: () => Promise.reject(new TypeError('a is undefined')),
    told: '提交失败，请稍后再试',
  },
  {
    name: 'an ended session',
    call: () => Promise.reject({ statusCode: 0, errMsg: '过期', result: { statusCode: 424 } }),
    told: undefined,
  },
])('$name keeps the page open and says why', async ({ call, told }) => {
  const { submit, sending } = useSubmit()
  const refused = vi.fn()
  expect(await submit(call, { refused })).toBe(false)
  expect(refused).toHaveBeenCalledOnce()
  expect([shown.toast?.text, shown.loading, sending.value]).toEqual([told, undefined, false])
  expect(navigateBack).not.toHaveBeenCalled()
})

it('a failure is told here alone: no toast of the call follows the success of the next try', async () => {
  const failure: RequestFailure = { errMsg: '连接不上服务器' }
  await useSubmit().submit(() => Promise.reject(failure))
  expect(failure.told).toBe(true)
})

it('success goes back once, however often the button was tapped', async () => {
  const call = vi.fn(async () => ({ code: '0', data: 7 }))
  const { submit } = useSubmit()
  // Both share one `sending`, which the first sets before it awaits anything; the second returns
  // false at once.
  expect(await Promise.all([submit(call), submit(call)])).toEqual([true, false])
  expect(call).toHaveBeenCalledOnce()
  expect(navigateBack).toHaveBeenCalledOnce()
})

it('what was refused before does not stand beside a success', async () => {
  shown.toast = { text: '验证码错误' }
  // An empty `done` shows no toast of its own that could replace the old one.
  expect(await useSubmit().submit(async () => ({ code: 0, data: 7 }), { done: '' })).toBe(true)
  expect(shown.toast).toBeUndefined()
})

it('who has left the page is not taken further back', async () => {
  const sent = useSubmit().submit(async () => ({ code: 0, data: 7 }))
  // `submit` has already taken the form as its page, before its first await.
  pages.stack = [pages.stack[0]!]
  expect(await sent).toBe(true)
  expect(navigateBack).not.toHaveBeenCalled()
})

it('who goes back while it is being checked, if only by a step, sends nothing', async () => {
  const call = vi.fn(async () => ({ code: 0, data: 7 }))
  const sent = useSubmit().submit(call, { check: () => new Promise((resolve) => setTimeout(resolve, 500)) })
  // Lets `submit` get into its check, which ends only at 500 ms, so that going back falls within
  // it.
  await vi.advanceTimersByTimeAsync(100)
  holds(form)
  expect(await sent).toBe(false)
  expect(call).not.toHaveBeenCalled()
})

it('nothing can be filled in until what follows a save on the page is there', async () => {
  let isMasked: boolean | undefined
  async function stay() {
    // Reads the mask one turn later, so it must outlast the start of `stay`.
    await Promise.resolve()
    isMasked = shown.loading?.mask
  }
  await useSubmit().submit(async () => ({ code: 0, data: 7 }), { stay })
  expect([isMasked, shown.loading]).toEqual([true, undefined])
})
