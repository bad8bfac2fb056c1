/*
 * Holds a click handler's promise open to check that a button ignores taps and reports itself busy
 * until that promise resolves, then works again.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import vanButton from './vanButton.vue'

test('a button is busy, and deaf, until what its tap began has ended', async () => {
  let end!: () => void
  // Each call stores its own resolver in `end`, so the test decides when the work is over.
  const onClick = vi.fn(() => new Promise<void>((resolve) => (end = resolve)))
  const button = mount(vanButton, { props: { onClick }, slots: { default: '提交' } })
  await button.trigger('click')
  await button.trigger('click')
  expect(onClick).toHaveBeenCalledOnce()
  expect([button.text(), button.attributes('aria-busy')]).toEqual(['提交', 'true'])
  end()
  await flushPromises()
  expect(button.attributes('aria-busy')).toBeUndefined()
  await button.trigger('click')
  expect(onClick).toHaveBeenCalledTimes(2)
})
