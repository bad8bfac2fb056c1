/*
 * Checks how the web view builds its frame address and exchanges messages with the framed page. A
 * fake window stands in for the frame's, and `hear` dispatches message events whose source and
 * origin can be varied.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import webView from './webView.vue'

test('hears its own page alone, and calls its functions once it has said a word', async () => {
  const view = mount(webView, { props: { src: 'hybrid/html/tdt?lng=1' } })
  const frame = view.get('iframe').element
  expect(frame.getAttribute('src')).toBe('/hybrid/html/tdt.html?lng=1')
  const page = { postMessage: vi.fn() }
  // An own property shadows the built-in getter, so the component compares event sources with
  // `page` and posts to its spy.
  Object.defineProperty(frame, 'contentWindow', { value: page })
  const hear = (data: object, source: object = page, origin = location.origin) =>
    dispatchEvent(Object.assign(new Event('message'), { data, source, origin }))

  // Called before the page has spoken, so it must wait: nothing is posted until the first accepted
  // message arrives.
  view.vm.call('checkIndex', { level: 3 })
  hear({ data: 'from a stranger' }, {})
  hear({ data: 'from elsewhere' }, page, 'https://a.example')
  expect([view.emitted('message'), page.postMessage.mock.calls.length]).toEqual([undefined, 0])

  hear({ data: { action: 'onReady' } })
  expect(view.emitted('message')).toEqual([[{ action: 'onReady' }]])
  expect(page.postMessage).toHaveBeenCalledWith({ call: 'checkIndex', argument: { level: 3 } }, location.origin)
})

test('an address that is no web page shows nothing', () => {
  expect(
    mount(webView, { props: { src: 'javascript:alert(1)' } })
      .find('iframe')
      .exists(),
  ).toBe(false)
})
