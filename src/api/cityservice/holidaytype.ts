import { request } from '@/utils/request'

/** A holiday for which the offices have drawn up who is on duty. */
export interface HolidayType {
  id: number
  holidayDuty: string
  holidayDescribe: string
  startTime: string
  endTime: string
}

export const holidayTypeApi = {
  fetchList: () =>
    request.list<HolidayType>('cityservice/holidaytype/list', undefined, { isPrompt: false, load: false }),
}
