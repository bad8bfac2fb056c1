import { type FireSafetyUnit, fireUnitApi } from '@/api/citydata/dxjdrhdwgl'
import { workflowYwMainApi } from '@/api/core/workflowywmain'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'
import { type ApiResponse, succeeded } from '@/utils/request'

/** What the first step of the workflow is given of a unit. */
export function formOf(unit: FireSafetyUnit) {
  const { photo, file, locationaddress, longitude, latitude } = unit
  const photos = (photo || '').split(',').filter(Boolean)
  return {
    ...unit,
    photo: photos.map((url, index) => ({ fileType: 'image/jpeg', originName: `图片${index + 1}`, url })),
    ...(locationaddress && {
      addressDw: JSON.stringify({ lng: longitude, lat: latitude, address: locationaddress }),
    }),
    ...(file && { file: readJson(file) }),
  }
}

/** Instances whose unit does not know of them yet, by the unit: another try begins no second one. */
const begun = new Map<number, { id: number; ywMainCode: string }>()

async function begin(unit: FireSafetyUnit) {
  const known = begun.get(unit.id)
  if (known) return known
  const reply = await workflowYwMainApi.InsetYwCreate({
    wfCode: 'jdrh_transfer_xiaofang',
    userId: useUserStore().userId,
    formData: JSON.stringify(formOf(unit)),
    taskId: '',
  })
  if (!succeeded(reply)) return undefined
  begun.set(unit.id, reply.data.ywMain)
  return reply.data.ywMain
}

/**
 * Begins the workflow that hands a unit over to the fire brigade; answers the id of its instance. Others may have changed
 * the unit since it was listed, or handed it over.
 */
export async function handOver({ id }: Pick<FireSafetyUnit, 'id'>): Promise<ApiResponse<number>> {
  const refused = { code: 1, msg: '操作未成功，请联系管理员！！', data: 0 }
  const found = await fireUnitApi.getObj(id)
  if (!succeeded(found)) return { ...found, data: 0 }
  const unit = found.data
  if (!unit.ywId) {
    const main = await begin(unit)
    if (!main) return refused
    Object.assign(unit, { ywState: '移交中', ywId: main.id, ywCode: main.ywMainCode })
    if (!succeeded(await fireUnitApi.putObj(unit))) return refused
  }
  begun.delete(id)
  return { code: 0, data: unit.ywId! }
}
