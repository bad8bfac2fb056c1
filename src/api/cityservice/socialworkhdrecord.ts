import { resource } from '@/utils/request'

/** What came of an activity, told by somebody who has claimed it. */
export interface SocialWorkRecord {
  id: number
  hdId: number | string
  hdName: string
  hdRecordContent: string
  /** The pictures as the JSON text of their files. */
  hdRecordPicture: string
  createTime: string
  createUserId: number
}

export const socialWorkRecordApi = resource<SocialWorkRecord>('cityservice/socialworkhdrecord', {
  isPrompt: false,
  load: true,
})
