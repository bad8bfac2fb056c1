import { path, request } from '@/utils/request'

type Place = 'One' | 'Two' | 'Three'
type Contacts = Record<`${'duty' | 'burst'}${Place}${'Duties' | 'Name' | 'Tel' | 'Phone'}`, string>

/**
 * Whom to call in a department: three people on daily and holiday duty (`duty…`), three in an emergency (`burst…`).
 * "Tel" is the office, "Phone" the mobile.
 */
export interface EmergencyDutyInfo extends Contacts {
  deptId: number
  deptName: string
  notes: string
}

type Id = string | number

export const holidayEmergenciesApi = {
  /** The departments that have named somebody. */
  getDeptList: () => request.list<Id>('cityservice/holidayemergencies/getDept'),
  getDeptIdInfo: (deptId: Id) =>
    request.get<EmergencyDutyInfo>(path`cityservice/holidayemergencies/getDeptIdInfo/${deptId}`),
}
