/*
 * Mounts the address field with location, pages and permission mocked, and follows the permission
 * from the opening of the form to the tap that leads to the map. The position must reach the map
 * as its query, the second argument of `choose`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { locate } from '@/platform/location'
import { choose } from '@/platform/pages'
import { checkPermission } from '@/utils/permission'
import VAddressMap from './vAddressMap.vue'

vi.mock('@/platform/location')
vi.mock('@/platform/pages')
vi.mock('@/utils/permission')

test('whoever refused their position as the form opened can still give it on the way to the map', async () => {
  // The first answer is used up as the field mounts, the second by the tap. Asking once and
  // keeping the refusal would leave the map without a position.
  vi.mocked(checkPermission).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  vi.mocked(locate).mockResolvedValue({ longitude: 120.5, latitude: 43.5 })
  const field = mount(VAddressMap, { props: { explanation: '用于上报定位信息' } })
  await flushPromises()
  expect(locate).not.toHaveBeenCalled()

  await field.get('button').trigger('click')
  await flushPromises()
  expect(vi.mocked(choose).mock.lastCall?.[1]).toEqual({ longitude: 120.5, latitude: 43.5 })
})
