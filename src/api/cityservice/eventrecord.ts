import { resource } from '@/utils/request'

/** A mediator's day, also one without events. */
export interface EventCheckIn {
  id: number
  description: string
  type: '已打卡'
  typeModel: string
  workflowCode: string
  /** JSON text with the kind of mediation, `eventType1`. */
  qtJson: string
  createUserId: number
  createTime: string
}

const plain = resource<EventCheckIn>('cityservice/eventrecord')

export const eventRecordApi = { fetchEventRecordList: plain.fetchList, addObj: plain.addObj }
