/*
 * Describes an event as rows for entering it, for viewing it and for showing its outcome, and
 * builds the new event from which a form can start. The event's `eventSource` decides which of the
 * conditional rows appear. Choosing a type or a map point runs a handler that writes further
 * fields of the same event object, but leaves alone a description or address that somebody has
 * written over.
 */
import type { WorkEvent } from '@/api/core/workeventinfo'
import type { WorkEventType } from '@/api/core/workeventtype'
import { choice, files, idCard, text } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import { useUserStore } from '@/store/user'
import type { MapPoint } from '@/utils/mapPoint'
import { readJson } from '@/utils/readJson'
import GridWorker from './gridWorker.vue'
import TypeField from './typeField.vue'

/** Where an event comes from; see `WorkEvent`. */
const from =
  (...sources: number[]) =>
  ({ eventSource }: Partial<WorkEvent>) =>
    sources.includes(Number(eventSource))
/**
 * An event without a source counts as well, since it matches neither 1 nor 3.
 */
const atDesk = (event: Partial<WorkEvent>) => !from(1, 3)(event)

const ways = [
  { value: 1, label: '电话' },
  { value: 2, label: '走访' },
  { value: 3, label: '来访' },
  { value: 9, label: '其他' },
]

/** The same words ask for a value and tell that it is missing. */
const asks = (required: string, placeholder = required) => ({ required, placeholder })
const longText = { control: 'vTextArea', maxlength: 2000, autoHeight: true } as const

const way = choice<WorkEvent>('受理来源', 'eventAcceptanceSource', ways, asks('请选择受理来源'), { when: atDesk })
/**
 * Form and view share this row. The view replaces `when`, so the condition given here holds for
 * the form alone.
 */
const result: FormRow<WorkEvent> = text('处理结果', 'resultText', longText, asks('请输入处理结果'), { when: from(8) })
const attachments = files<WorkEvent>('事件附件', 'eventOccurAttachfile', { max: 5, inputs: { addYy: false } })

/** A type describes the event until somebody writes another text. */
function takeType(event: Partial<WorkEvent>, type?: WorkEventType, before?: WorkEventType) {
  // While the field still holds the remark of the former type, the new type's remark replaces it.
  // An edited text equals no such remark and stays. Taking the type away empties an untouched
  // description.
  if (!event.eventOccurDescribe || event.eventOccurDescribe === before?.typeRemark)
    event.eventOccurDescribe = type?.typeRemark ?? ''
}

/** A point that is told a second time has only got its address. */
function takePoint(event: Partial<WorkEvent>, { lng, lat, address, id }: MapPoint & { id?: number }) {
  // The comparison is strict: the same coordinate once as a number and once as a string counts as
  // moved and clears the worker.
  const moved = lng !== event.eventOccurMapLon || lat !== event.eventOccurMapLat
  // Another place may have another worker.
  if (moved) Object.assign(event, { eventReceiveUserId: '', eventReceiveUserName: '' })
  // The place is that of the point until somebody writes another one.
  if (!event.eventOccurAddress || event.eventOccurAddress === event.eventOccurMapAddress)
    event.eventOccurAddress = address
  // This must come last, because the checks above compare with the former coordinates and the
  // former map address.
  Object.assign(event, {
    eventOccurMapLon: lng,
    eventOccurMapLat: lat,
    eventOccurMapAddress: address,
    // An address that is found later comes without it.
    eventWgId: id ?? event.eventWgId,
  })
}
const pointOf = ({ eventOccurMapLon: longitude, eventOccurMapLat: latitude }: Partial<WorkEvent>) => ({
  longitude,
  latitude,
  inGrid: true,
})

/**
 * Source 1 asks for the grid worker but not for the way the event came in; source 2 asks for the
 * way but not for the worker; source 8 asks for the way and also for a result.
 */
export const eventForm: FormLine<WorkEvent>[] = [
  way,
  text('上报人姓名', 'eventUserName', asks('请填写上报人姓名', '请填写姓名')),
  idCard('上报人身份证号', 'eventUserIdcard', asks('请填写上报人身份证号', '请填写身份证号'), {
    rules: { type: 'idCard', errorMessage: '身份证号校验未通过' },
  }),
  text('上报人联系方式', 'eventUserTel', asks('请填写上报人联系方式', '请填写联系方式'), {
    inputType: 'tel',
    rules: { type: 'fixedPhone', errorMessage: '手机号校验未通过' },
  }),
  text('事件类型', 'typeId', asks('请选择事件类型'), {
    control: TypeField,
    // The control has to pass the former type too, since `takeType` needs its remark to tell
    // whether the description is untouched.
    on: (event) => ({
      change: (type?: WorkEventType, before?: WorkEventType) => takeType(event, type, before),
    }),
  }),
  text('发生时间', 'eventOccurTime', asks('请选择发生时间'), {
    control: 'vDateTime',
    dateType: 'minute',
    dateformat: 'YYYY-MM-DD HH:mm',
  }),
  text('发生地点', 'eventOccurAddress', asks('请填写发生地点')),
  text('地图坐标', 'eventOccurMapAddress', asks('请选择地图坐标'), {
    control: 'vMapPoint',
    inputs: pointOf,
    on: (event) => ({ change: (point: MapPoint & { id?: number }) => takePoint(event, point) }),
  }),
  text('网格员', 'eventReceiveUserId', asks('请选择网格员'), {
    control: GridWorker,
    when: from(1),
    // The grid is the one that `takePoint` stored, so this row depends on the point chosen in the
    // row above.
    inputs: ({ eventWgId: grid, eventReceiveUserName: name }) => ({ grid, name }),
    // The row itself is bound to the worker's id. The name comes by an event of its own and is
    // kept beside it, where `eventView` reads it.
    on: (event) => ({ getName: (name: string) => (event.eventReceiveUserName = name) }),
  }),
  text('事件描述', 'eventOccurDescribe', longText, asks('请输入事件描述')),
  result,
  attachments,
]

/**
 * Shows stored names where the form works with ids, such as `fullName` for `typeId`. A result
 * appears for source 8 or wherever a text exists, attachments only if their stored list has
 * entries.
 */
export const eventView: FormLine<WorkEvent>[] = [
  way,
  text('上报人姓名', 'eventUserName'),
  text('上报人身份证号', 'eventUserIdcard'),
  text('上报人联系方式', 'eventUserTel', { dial: true }),
  text('事件编号', 'eventCode'),
  text('事件类型', 'fullName'),
  text('发生时间', 'eventOccurTime'),
  text('发生地点', 'eventOccurAddress'),
  text('坐标信息', 'eventOccurMapAddress', { control: 'vMapPoint', inputs: pointOf }),
  text('网格员', 'eventReceiveUserName', { when: from(1) }),
  text('事件描述', 'eventOccurDescribe'),
  { ...result, when: (event) => from(8)(event) || event.resultText },
  { ...attachments, when: ({ eventOccurAttachfile }) => readJson<unknown[]>(eventOccurAttachfile)?.length },
]

/**
 * Gives the time itself rather than a boolean; an empty one hides both rating rows.
 */
const isRated = (event: Partial<WorkEvent>) => from(1)(event) && event.evaluateTime

/** What became of a resident's report. */
export const eventOutcome: FormLine<WorkEvent>[] = [
  text('不予受理说明', 'eventNotEscalationRemark', {
    // The state may be 9 or "9", as `Number` makes them equal.
    when: (event) => from(1)(event) && Number(event.eventState) === 9,
  }),
  text('评价星级', 'evaluateNum', { control: 'vRate', when: isRated }),
  text('评价评语', 'evaluateExplain', { when: isRated }),
]

/** A new event, reported by whoever is signed in, on a page that was opened then. */
export async function newEvent(eventSource: 1 | 2 | 8, eventOccurTime: number): Promise<Partial<WorkEvent>> {
  const user = useUserStore()
  // Before the user's data is there, these are all undefined and the event simply lacks them.
  const { id, nickname, phone, deptId } = user.userInfo ?? {}
  // A member record that fails to load does not stop the report: the ID number starts empty, and
  // the form's required row asks for it.
  const member = await user.loadMember().catch(() => undefined)
  return {
    eventSource,
    eventEscalationChannel: eventSource === 1 ? 1 : undefined,
    eventUserId: id,
    eventUserName: nickname,
    eventUserIdcard: member?.idcard ?? '',
    eventUserTel: phone,
    deptId,
    eventOccurTime,
    eventOccurMapType: 2,
  }
}
