/*
 * Checks when a phone number is masked and when the eye button that uncovers it appears. `show`
 * sets up a fresh store with one authority and the masking switch before mounting, since both
 * decide the result.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import type { UserInfo } from '@/api/auth'
import { hasConfig, type Switches } from '@/core/hasConfig'
import { useUserStore } from '@/store/user'
import DataDesensi from './dataDesensi.vue'

function show(isTm: boolean | undefined, authority: string) {
  setActivePinia(createPinia())
  useUserStore().userInfo = { authorities: [{ authority }] } as UserInfo
  hasConfig.value = { isTm } as Switches
  return mount(DataDesensi, { props: { value: '13800000002', tmtype: 'tmPhone' } })
}

// An unset switch masks just as `true` does in the test below; `false` shows the plain value, and
// then there is no eye even for somebody with the right.
test.each([
  [undefined, 'DXROLE_WORK', '138****0002', false],
  [undefined, 'desensitization', '138****0002', true],
  [false, 'desensitization', '13800000002', false],
])('switch %s, right %s: %s, eye %s', (isTm, authority, text, eye) => {
  const display = show(isTm, authority)
  expect([display.text(), display.find('button').exists()]).toEqual([text, eye])
})

test('the eye uncovers one value, not the next that shows in its place', async () => {
  const display = show(true, 'desensitization')
  await display.get('button').trigger('click')
  expect(display.text()).toBe('13800000002')
  // The same component instance gets another value, so the uncovered state must not outlive the
  // value it was granted for.
  await display.setProps({ value: '13900000101' })
  expect(display.text()).toBe('139****0101')
})
