import { type FireSafetyUnit, fireUnitApi } from '@/api/citydata/dxjdrhdwgl'
import { beginOnce, link } from '@/components/workflow/beginOnce'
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
    const main = await beginOnce(unit, 'jdrh_transfer_xiaofang', formOf(unit))
    if (!main) return refused
    Object.assign(unit, { ywState: '移交中', ywId: main.id, ywCode: main.ywMainCode })
    if (!(await link(fireUnitApi, unit, 'ywId'))) return refused
  }
  return { code: 0, data: unit.ywId! }
}
