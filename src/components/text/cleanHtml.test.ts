/*
 * Mounts the component and compares the text it shows: words in angle brackets and a lone "<" stay
 * readable, real tags vanish.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import CleanHtml from './cleanHtml.vue'

test.each([
  ['1、在<APP>首页打开\n2、凭<ETC>卡停车', '1、在<APP>首页打开\n2、凭<ETC>卡停车'],
  ['<A栋>温度<5℃', '<A栋>温度<5℃'],
  ['<p>周三<b>停水</b></p>', '周三停水'],
])('%j reads %j', async (html, text) => {
  const wrapper = mount(CleanHtml, { props: { html } })
  // Waits for modules that are imported on demand, as the text is compared after they have loaded.
  await vi.dynamicImportSettled()
  expect(wrapper.element.textContent).toBe(text)
})
