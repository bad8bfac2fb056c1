import { request } from '@/utils/request'

interface VolunteerRecord {
  /** "1" a volunteer of the city, "2" a party member who reports to the community. */
  zyzlx: string
}

export const volunteerApi = {
  getMyOneInfo: () =>
    request.get<VolunteerRecord | null>('civora/sqspzyzgl/getMyOneInfo', undefined, { isPrompt: false, load: false }),
}
