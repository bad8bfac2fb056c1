import { type ApiResponse, request, resource } from '@/utils/request'
import type { DeptRecord } from '../admin/dept'

type Id = number | string

/** Somebody to be verified in a round of screening. */
export interface NucleicPerson {
  id: Id
  mainId: Id
  /** 1 missed the test, 0 is new in the area. */
  nuicleidType: Id
  /** 0 to be verified, 1 verified. */
  verifyState: Id
  name: string
  tel: string
  idcard: string
  address?: string
  /** District, street and community. */
  xsqBmId?: Id
  xsqBmName?: string
  jdBmId?: Id
  jdBmName?: string
  sqBmId?: Id
  sqBmName?: string
  gridName: string
  testingState?: Id
  /** Why nothing has to be compared. */
  noAcidType?: string
  remarks?: string
}

const base = 'epidemiccontrol/dxnucleicacidpersonnel'
const quiet = { isPrompt: false, load: false }

export const nucleicPersonApi = {
  fetchList: resource<NucleicPerson>(base, quiet).fetchList,
  getObj: resource<NucleicPerson>(base).getObj,
  /** How many are to be verified, and how many have been. */
  getYhsAndWhsCount: (query: object) =>
    request.post<{ whs?: number; yhs?: number } | null>(`${base}/getYhsAndWhsCount`, query, quiet),
  verifyByPersonnel: (person: Partial<NucleicPerson>) => request.post(`${base}/verifyByPersonnel`, person, quiet),
  /** Districts, streets and communities, in a reply within the reply. */
  getUserLevelList: () =>
    request.get<ApiResponse<DeptRecord[]> | null>('epidemiccontrol/dxpersonnelbackregister/getUserLevelList'),
}
