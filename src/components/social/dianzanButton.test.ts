/*
 * Mounts the like button against a mocked count service and reads back its text, its
 * `aria-pressed` state and the last toast. The first test takes three buttons through one store
 * and one pair of mocks, so the replies set at its start answer the later buttons too, unless a
 * step replaces them. The second test begins with a new store and looks at the question put to the
 * user.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import type { ItemCount } from '@/api/core/servicecomment'
import { servicePraiseApi } from '@/api/core/servicepraise'
import { shown } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import type { ApiResponse } from '@/utils/request'
import dianzanButton from './dianzanButton.vue'

vi.mock('@/api/core/servicepraise', () => ({ servicePraiseApi: { getBySum: vi.fn(), saveDzFn: vi.fn() } }))

const props = { infoId: 5, infoSourceMain: '咨询新闻', infoSourceDeputy: '咨询新闻' }

test('a like counts once, however often the button is tapped at a time', async () => {
  setActivePinia(createPinia())
  storage.set('AccessToken', 'x')
  useUserStore().SET_USER('{"id":2}')
  vi.mocked(servicePraiseApi.getBySum).mockResolvedValue({ code: 0, data: { sum: 4 } })
  vi.mocked(servicePraiseApi.saveDzFn).mockResolvedValue({
    code: 0,
    data: { msg: '点赞成功', data: { sum: 5, my: 1 } },
  })
  const button = mount(dianzanButton, { props })
  await flushPromises()
  expect([button.text(), button.attributes('aria-pressed')]).toEqual(['4', 'false'])

  // The first tap is not awaited, so the second falls while its request is still under way; the
  // third comes once the like is counted. Three taps make one call.
  void button.trigger('click')
  await button.trigger('click')
  await flushPromises()
  await button.trigger('click')
  expect(vi.mocked(servicePraiseApi.saveDzFn).mock.calls).toEqual([[props, true]])
  expect([button.text(), button.attributes('aria-pressed'), shown.toast?.text]).toEqual(['5', 'true', '点赞成功'])

  // Refuses a single call: this button stays at 4 and unpressed, while the next one gets the reply
  // with 5 again.
  vi.mocked(servicePraiseApi.saveDzFn).mockRejectedValueOnce({ statusCode: 0, errMsg: '系统维护中' })
  const refused = mount(dianzanButton, { props })
  await refused.trigger('click')
  await flushPromises()
  expect([refused.text(), refused.attributes('aria-pressed'), shown.toast?.text]).toEqual(['4', 'false', '系统维护中'])

  // What was asked before a tap may be answered after it.
  let answer!: (reply: ApiResponse<ItemCount>) => void
  // The count of 4 stays pending until `answer` is called. By then the tap has brought 5, which
  // the late reply must not overwrite.
  vi.mocked(servicePraiseApi.getBySum).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const quick = mount(dianzanButton, { props })
  await quick.trigger('click')
  await flushPromises()
  answer({ code: 0, data: { sum: 4 } } as ApiResponse<ItemCount>)
  await flushPromises()
  expect(quick.text()).toBe('5')
})

test('without a session a tap offers the way to the login page', async () => {
  setActivePinia(createPinia())
  await mount(dianzanButton, { props }).trigger('click')
  expect(shown.questions[0]).toMatchObject({ modal: { confirmText: '去登录' } })
})
