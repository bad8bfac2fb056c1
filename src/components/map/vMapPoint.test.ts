import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, reactive } from 'vue'
import { get } from '@/config'
import { navTo } from '@/core/navigation'
import { addressAt } from '@/platform/geocoder'
import { emit } from '@/platform/events'
import type { MapPoint } from '@/utils/mapPoint'
import VMapPoint from './vMapPoint.vue'

vi.mock('@/core/navigation')
vi.mock('@/platform/geocoder')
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
const { longitude, latitude } = get('platformSystem')

async function open(index: number) {
  await fields.findAll('button')[index]!.trigger('click')
  return vi.mocked(navTo).mock.lastCall![1] as Record<string, string>
}
beforeEach(() => vi.mocked(navTo).mockClear())

test('two fields that came at once each keep their own point, and open at it', async () => {
  const first = await open(0)
  const second = await open(1)
  expect([first, second]).toMatchObject([
    { longitude, latitude },
    { longitude, latitude },
  ])

  emit(second.emit!, { lng: 120.5, lat: 43.5, address: '人民路1号', addressShow: true })
  expect(places).toEqual([{}, { lng: 120.5, lat: 43.5, address: '人民路1号', addressShow: true }])
  await flushPromises()
  expect(await open(1)).toMatchObject({ longitude: 120.5, latitude: 43.5 })
})

test.each([
  ['found later', '中心大街2号', '中心大街2号'],
  ['unknown to the map', '', '经度121.500000，纬度43.250000'],
])('a point whose address is %s fills a required field', async (_, found, address) => {
  vi.mocked(addressAt).mockResolvedValue({ address: found, exact: !!found })
  emit((await open(0)).emit!, { lng: 121.5, lat: 43.25, address: '', addressShow: false })
  await flushPromises()
  expect(places[0]).toMatchObject({ lng: 121.5, address })
})
