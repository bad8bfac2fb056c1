/*
 * Fetches quarantine facilities in the group shape that the hospital list also uses, so changing
 * `FacilityGroup` affects both.
 */
import { request } from '@/utils/request'
import type { FacilityGroup } from './dxhospitalfacilities2'

export const quarantineFacilityApi = {
  getQuarantinekSelectStruct: () =>
    request.list<FacilityGroup>('epidemiccontrol/dxquarantinekfacilities2/getQuarantinekSelectStruct', undefined, {
      isPrompt: false,
      load: false,
    }),
}
