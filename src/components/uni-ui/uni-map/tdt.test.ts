/*
 * Drives the map page through a stub that only emits `point` and `confirm`, and checks when the
 * page hands over the point and goes back. The last argument of both events tells whether an
 * address is still being asked for. Fake timers let the tests run through the wait of 5000 ms at
 * once.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { handOver, navigateBack } from '@/platform/pages'
import Tdt from './tdt.vue'

vi.mock('@/platform/pages')
vi.useFakeTimers()

const pointPicker = defineComponent({ emits: ['point', 'confirm'], render: () => null })
const point = { lng: 121, lat: 43, address: '', addressShow: false }
let map: { vm: { $emit: (event: 'point' | 'confirm', value: object, asking: boolean) => void } }
const confirm = (chosen: object, asking: boolean) => map.vm.$emit('confirm', () => chosen, asking)

// The tests count calls as totals, so each starts from cleared mocks and a point whose address is
// pending.
beforeEach(() => {
  vi.clearAllMocks()
  map = mount(Tdt, { global: { stubs: { pointPicker } } }).getComponent(pointPicker)
  map.vm.$emit('point', point, true)
})

test('a chosen point waits for its address, but not for ever', () => {
  confirm(point, true)
  // The map was moved.
  map.vm.$emit('point', { ...point }, true)
  expect(navigateBack).not.toHaveBeenCalled()
  const found = { ...point, address: '人民路1号', addressShow: true }
  map.vm.$emit('point', found, false)
  expect(handOver).toHaveBeenLastCalledWith(found)
  expect(navigateBack).toHaveBeenCalledOnce()

  // This point never gets its address, so only the timer can end the wait. The expected 2 includes
  // the leaving above.
  confirm({ ...point, lng: 122 }, true)
  vi.advanceTimersByTime(5000)
  expect(navigateBack).toHaveBeenCalledTimes(2)
})

test('a point without any address is taken; another tap on the map calls the leaving off', () => {
  confirm(point, true)
  // Longitude 122 differs from the confirmed 121, which ends the wait; the copy with equal
  // coordinates in the test above did not.
  map.vm.$emit('point', { ...point, lng: 122 }, true)
  vi.advanceTimersByTime(5000)
  expect(navigateBack).not.toHaveBeenCalled()
  confirm({ ...point, lng: 122 }, false)
  expect(navigateBack).toHaveBeenCalledOnce()
})
