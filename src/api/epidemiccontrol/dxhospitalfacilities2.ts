/*
 * Fetches hospital facilities as groups of options for a select; `options` may be missing, so a
 * reader must allow for a group without entries.
 */
import { request } from '@/utils/request'

export interface FacilityGroup {
  options?: {
    label: string
    value: number | string
    /** The person in charge. */
    fzyid?: number | string | null
  }[]
}

export const hospitalFacilityApi = {
  getHospitalSelectStruct: () =>
    request.list<FacilityGroup>('epidemiccontrol/dxhospitalfacilities2/getHospitalSelectStruct', undefined, {
      isPrompt: false,
      load: false,
    }),
}
