/*
 * Mounts the map page with a stub for its point editor and holds back the grid's reply, to see
 * what is handed to `backWith` when the user is still there and when another page has come on top.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { getGridData, type Grid } from '@/api/citydata/dxbasegrid'
import { backWith, topPage } from '@/platform/pages'
import type { ApiResponse } from '@/utils/request'
import NewEventTDiTu from './newEventTDiTu.vue'

vi.mock('@/platform/pages')
vi.mock('@/api/citydata/dxbasegrid')

test('a point goes back with its grid, unless the user has left before it was known', async () => {
  // Each lookup puts its own resolver here. The save has to start the lookup at once, or the first
  // `answer(reply)` would still call this empty function.
  let answer: (reply: ApiResponse<Grid>) => void = () => {}
  vi.mocked(getGridData).mockImplementation(() => new Promise((resolve) => (answer = resolve)))
  const pointEditor = defineComponent({ emits: ['save'], render: () => null })
  const map = mount(NewEventTDiTu, { global: { stubs: { pointEditor } } }).getComponent(pointEditor)
  const point = { lng: 121, lat: 43, address: '人民路1号', addressShow: true }
  const reply = { code: 0, data: { id: 7, deptName: '' } }

  map.vm.$emit('save', point)
  answer(reply)
  await flushPromises()
  // Of the grid only `id` may join the point; a `deptName` passed along would fail here.
  expect(backWith).toHaveBeenCalledWith({ ...point, id: 7 })

  map.vm.$emit('save', point)
  vi.mocked(topPage).mockReturnValue({} as ReturnType<typeof topPage>)
  answer(reply)
  await flushPromises()
  // The count covers both saves, so a single call means that the second point was dropped.
  expect(backWith).toHaveBeenCalledOnce()
})
