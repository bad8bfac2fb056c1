import { type PageQuery, type PageResult, request, type RequestOptions } from '@/utils/request'

/** A meeting to which the user is convened. */
export interface MeetingRecord {
  id: number
  hyName: string
  meetingName: string
  /** Of the dictionary `meeting_hylx`. */
  hyLx: string
  hyDescribe: string
  hyStartTime: string
  hyEndTime: string
  /** "已批准" once it is approved. */
  spZt: string
  /** "0" on site, "1" online. */
  meetingType: string
  /** Number and password of the online room. */
  meetingCode?: string
  meetingMm?: string
  /** What the sign-in code at the door holds. */
  qrCode?: string
  /** User ids joined by ",". */
  hyIds: string
  /** Above 0: the user has answered, comes, is there. */
  qrsl: number
  yqr: number
  yqd: number
}

/** "0" comes, "1" does not and says why. */
export interface MeetingNotice {
  hyId: number
  chZt: '0' | '1'
  chSm?: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const telling: RequestOptions = { isPrompt: true, load: false }

export const meetingApi = {
  fetchMyList: (query: Partial<PageQuery>) =>
    request.get<PageResult<MeetingRecord>>('core/meetingconvene/myPage', query, quiet),
  addNotice: (notice: MeetingNotice) => request.post('core/meetingnotice', notice, telling),
  addSign: (hyId: number) => request.post('core/meetingsign', { hyId, type: '0' }, telling),
}
