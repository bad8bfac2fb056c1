import { type FacilityGroup, hospitalFacilityApi } from '@/api/epidemiccontrol/dxhospitalfacilities2'
import { quarantineFacilityApi } from '@/api/epidemiccontrol/dxquarantinekfacilities2'
import { choice } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'
import { showToast } from '@/platform/feedback'
import type { ApiResponse } from '@/utils/request'
import type { Destination } from './people'

/** A hospital or isolation point that can be chosen. */
export interface Place {
  /** What the form keeps: name, id and person in charge. */
  value: string
  label: string
  id: string
  userId: string
}

async function listed(call: Promise<ApiResponse<FacilityGroup[] | null>>): Promise<ApiResponse<Place[]>> {
  const reply = await call
  const places = (reply.data ?? []).flatMap(({ options = [] }) =>
    options.map(({ label, value, fzyid }) => ({
      value: [label, value, fzyid].join('|'),
      label,
      id: String(value),
      userId: String(fzyid ?? ''),
    })),
  )
  return { ...reply, data: places }
}

export const hospitals = () => listed(hospitalFacilityApi.getHospitalSelectStruct())
export const isolationPoints = () => listed(quarantineFacilityApi.getQuarantinekSelectStruct())

/** Where nobody is in charge, nobody would be received. */
function take(to: Partial<Destination>, { label: name, id, userId }: Place) {
  if (userId) return Object.assign(to, { name, id, userId })
  to.value = null
  showToast(`${name}没有设置负责人，不能在流程中使用，请联系系统管理员！`)
}

/** Asks for the place to which somebody is taken. */
export const place = (label: string, places: Place[], more: Partial<FormRow<Destination>>) =>
  choice<Destination>(label, 'value', places, {
    on: (to) => ({ getInfo: (chosen: Place) => take(to, chosen) }),
    ...more,
  })
