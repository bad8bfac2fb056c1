import { path, request, type RequestOptions } from '@/utils/request'
import { minuteText } from '@/utils/time'

/** A video room that was opened for some users. */
export interface ConferenceRoom {
  id: number
  /** Its number and password in the phone's meeting module. */
  hysId: number | string
  hysPassword: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const base = 'core/hstconferenceroom'

export const hstConferenceRoomApi = {
  /**
   * Opens a room for these users, who are told of it; 0 leaves its number to the server. Whoever calls again some time
   * after a lost reply calls anew: nobody waits in that room any more.
   */
  friendhst: (userIds: (string | number)[], room = 0) =>
    request.get<ConferenceRoom>(`${base}/friendhst/${path`${userIds.join()}/${room}`}`, undefined, {
      ...quiet,
      once: minuteText(new Date()).slice(0, -1),
    }),
  /** Number and password, for those it was opened for. */
  verificationConferenceRoom: (id: string | number) =>
    request.get<ConferenceRoom>(`${base}/verificationConferenceRoom/${path`${id}`}`, undefined, {
      ...quiet,
      load: true,
    }),
  saveConferenceRoom: (room: Partial<ConferenceRoom>) =>
    request.post<ConferenceRoom>(`${base}/saveConferenceRoom`, room, quiet),
}
