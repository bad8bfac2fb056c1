import { path, request } from '@/utils/request'

/** Who is on duty in one department on one day of a holiday. Of leaders "Phone" is the landline, "Tel" the mobile. */
export interface HolidayDutyRoster {
  id: number
  holidayId: number
  deptId: number
  holidayDuty: string
  holidayDate: string
  deptName: string
  /** The city's leader in charge, then the department's own. */
  sjLeaderName: string
  sjLeaderPhone: string
  sjLeaderTel: string
  leaderName: string
  leaderPhone: string
  leaderTel: string
  dutyMorningName: string
  dutyMorningTel: string
  dutyAfternoonName: string
  dutyAfternoonTel: string
  dutyNightName: string
  dutyNightTel: string
  /** Who has drawn it up. */
  dutyName: string
  dutyPhone: string
  dutyTel: string
  dutyFax: string
}

type Id = string | number

export const holidayDutyApi = {
  /** The departments that have a roster for this holiday. */
  getDeptList: (holidayId: Id) => request.list<Id>(path`cityservice/holidayduty/getdept/${holidayId}`),
  getDeptIdList: (deptId: Id, holidayId: Id) =>
    request.list<HolidayDutyRoster>(path`cityservice/holidayduty/list/${deptId}`, { holidayId }),
}
