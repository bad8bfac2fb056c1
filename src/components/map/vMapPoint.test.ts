/*
 * Mounts two point fields side by side in a parent that writes each change back into the reactive
 * `places`, as a form would. The map is mocked: `open` taps a field and hands out the query and
 * the callback that `choose` received, and a test calls that callback to play the user's choice.
 * The fields and `places` are shared, so later tests start from what earlier ones left.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, reactive } from 'vue'
import { addressAt } from '@/platform/geocoder'
import { choose } from '@/platform/pages'
import type { MapPoint } from '@/utils/mapPoint'
import VMapPoint from './vMapPoint.vue'

vi.mock('@/platform/geocoder')
vi.mock('@/platform/pages')
// The date stands still, so both fields are made at the same instant and the clock cannot tell
// them apart.
vi.setSystemTime(0)

const places = reactive<Partial<MapPoint>[]>([{}, {}])
const fields = mount(
  defineComponent({
    setup: () => () =>
      places.map((place) =>
        h(VMapPoint, {
          value: place.address,
          longitude: place.lng,
          latitude: place.lat,
          onChange: (point) => Object.assign(place, point),
        }),
      ),
  }),
)

async function open(index: number) {
  await fields.findAll('button')[index]!.trigger('click')
  const [, query, take] = vi.mocked(choose).mock.lastCall!
  return { query, take }
}
// Without this, `lastCall` could still be that of an earlier test when a tap opens nothing.
beforeEach(() => vi.mocked(choose).mockClear())

test('two fields that came at once each keep their own point, and open at it', async () => {
  await open(0)
  const { query, take } = await open(1)
  expect(query).toEqual({})

  // Field 0 was opened too, so a callback shared between the fields would fill the wrong place.
  take({ lng: 120.5, lat: 43.5, address: '人民路1号', addressShow: true })
  expect(places).toEqual([{}, { lng: 120.5, lat: 43.5, address: '人民路1号', addressShow: true }])
  await flushPromises()
  const again = await open(1)
  expect(again.query).toEqual({ longitude: 120.5, latitude: 43.5 })
  // Confirmed as it stood, it comes as the text that the map was opened with.
  again.take({ lng: '120.5', lat: '43.50', address: '人民路1号', addressShow: true })
  expect(places[1]).toMatchObject({ lng: 120.5, lat: 43.5 })
})

test.each([
  ['found later', '中心大街2号', '中心大街2号'],
  ['unknown to the map', '', '经度121.500000，纬度43.250000'],
])('a point whose address is %s fills a required field', async (_, found, address) => {
  // The point arrives without an address, so its degrees stand in first. A found address replaces
  // them; an empty answer leaves them, and the field is filled either way.
  vi.mocked(addressAt).mockResolvedValue({ address: found, exact: !!found })
  ;(await open(0)).take({ lng: 121.5, lat: 43.25, address: '', addressShow: false })
  await flushPromises()
  expect(places[0]).toMatchObject({ lng: 121.5, address })
})

test('an address that was not found before the phone ended the app is found after it', async () => {
  vi.mocked(addressAt).mockResolvedValue({ address: '中心大街2号', exact: true })
  // An address that merely spells out the point's own degrees counts as not yet found, so setting
  // it from outside, without any tap, starts the search again.
  places[0] = { lng: 120.25, lat: 43.125, address: '经度120.250000，纬度43.125000' }
  await flushPromises()
  expect(places[0]).toMatchObject({ lng: 120.25, lat: 43.125, address: '中心大街2号' })
})
