import { resource } from '@/utils/request'

/** An organisation with its premises, looked after for the sake of fire safety. */
export interface FireSafetyUnit {
  id: number
  unitMc: string
  /** A key of the dictionary `jdrh_unit_type`. */
  unitType: string
  locationaddress: string
  /** Degrees, as the map gives them. */
  longitude: number
  latitude: number
  /** The police officer in charge. */
  policeUserId: number | string
  policeUserName: string
  policeTel: string
  /** The community or village. */
  belongDeptId: number | string
  /** The police station. */
  deptId: number | string
  gridmanName: string
  gridmanTel: string
  xfGrade: string
  floorSpace: number
  headXm: string
  tel: string
  /** Paths joined by ",". */
  photo: string
  file: string
  /** "1" once the fire brigade has taken it over. */
  isXfdd: string
  ywState: string
  /** The workflow that hands it over, once that has begun. */
  ywId: number | null
  ywCode: string
}

export const fireUnitApi = resource<FireSafetyUnit>('citydata/dxjdrhdwgl', { isPrompt: false })
