/*
 * Plays one unit through repeated hand-overs with the server calls replaced. The steps build on
 * each other: what an earlier call began decides what a later one may reuse, so their order
 * matters.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { type FireSafetyUnit, fireUnitApi } from '@/api/citydata/dxjdrhdwgl'
import { type WorkflowInstance, workflowYwMainApi } from '@/api/core/workflowywmain'
import { handOver } from './handOver'

const ok = <Data>(data: Data) => ({ code: 0, data })
const unit = {
  id: 3,
  unitMc: '农贸市场',
  photo: '/a.jpg,/b.jpg',
  file: '',
  locationaddress: '中心街6号',
  longitude: 121,
  latitude: 43,
} as FireSafetyUnit

it('a unit that could not be linked to its workflow gets no second one while that lasts, nor one that has it by now', async () => {
  setActivePinia(createPinia())
  // `handOver` writes the workflow's id into the unit it is given. Each read therefore returns a
  // fresh copy; with a shared object the second call would find `ywId` set and skip the linking
  // under test.
  const get = vi.spyOn(fireUnitApi, 'getObj').mockImplementation(async () => ok({ ...unit }))
  const create = vi.spyOn(workflowYwMainApi, 'InsetYwCreate')
  create.mockResolvedValue(ok({ ywMain: { id: 7, ywMainCode: 'A7' } }))
  const read = vi.spyOn(workflowYwMainApi, 'getYwConfig')
  const isNow = (ywState: string) => read.mockResolvedValueOnce(ok({ ywMain: { ywState } } as WorkflowInstance))
  const put = vi.spyOn(fireUnitApi, 'putObj')
  // Only the first attempt to store the link fails. The workflow with id 7 exists by then, but the
  // unit doesn't know it.
  put.mockResolvedValueOnce({ code: 1, data: unit }).mockResolvedValue(ok(unit))

  expect(await handOver(unit)).toMatchObject({ code: 1, msg: '操作未成功，请联系管理员！！' })
  isNow('办理中')
  expect(await handOver(unit)).toEqual(ok(7))
  // Somebody else has linked workflow 8 meanwhile, so the answer is 8 and nothing is created or
  // stored.
  get.mockResolvedValueOnce(ok({ ...unit, ywId: 8 }))
  expect(await handOver(unit)).toEqual(ok(8))
  expect(create).toHaveBeenCalledOnce()
  // This is the put of the second call, which links the workflow begun in the first.
  expect(put).toHaveBeenLastCalledWith({ ...unit, ywId: 7, ywCode: 'A7', ywState: '移交中' })

  const form = JSON.parse(create.mock.calls[0]![0].formData)
  expect(form).toEqual({
    ...unit,
    photo: [
      { fileType: 'image/jpeg', originName: '图片1', url: '/a.jpg' },
      { fileType: 'image/jpeg', originName: '图片2', url: '/b.jpg' },
    ],
    addressDw: '{"lng":121,"lat":43,"address":"中心街6号"}',
  })

  // A withdrawn workflow is not reused, so a second one is begun and its id 9 is answered.
  isNow('已撤销')
  create.mockResolvedValueOnce(ok({ ywMain: { id: 9, ywMainCode: 'A9' } }))
  expect(await handOver(unit)).toEqual(ok(9))
})
