/*
 * Records a daily sign-in and lists those of one month; both calls share `quiet`, and of the
 * generic resource calls only `addObj` is passed on.
 */
import { request, resource } from '@/utils/request'

export interface DailySign {
  id: number
  /** "签到" */
  signContent: string
  /** "2026-07-09" */
  signTime: string
}

const quiet = { isPrompt: false, load: false }

export const everydaySignApi = {
  addObj: resource<DailySign>('core/everydaysign', quiet).addObj,
  /** Those of the user in a month, "2026-07". */
  getYearMonthList: (yearMonth: string) =>
    request.list<DailySign>('core/everydaysign/getYearMonthList', { yearMonth }, quiet),
}
