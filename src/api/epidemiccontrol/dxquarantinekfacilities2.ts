import { request } from '@/utils/request'
import type { FacilityGroup } from './dxhospitalfacilities2'

export const quarantineFacilityApi = {
  getQuarantinekSelectStruct: () =>
    request.get<FacilityGroup[] | null>(
      'epidemiccontrol/dxquarantinekfacilities2/getQuarantinekSelectStruct',
      undefined,
      { isPrompt: false, load: false },
    ),
}
