/*
 * Builds the rows from which the forms of the event kinds are put together. Each builder takes
 * what it needs of the `Occasion`, such as whether the form is only read or its fields are
 * required, and returns plain row descriptions that read and change the `EventForm`. Checks return
 * a message, or something falsy where nothing is wrong. Where a builder takes `more`, that is
 * spread last and replaces the defaults of the same name.
 */
import { mapPoint, spelled } from '@/components/form/rowKinds'
import type { VillageItem } from '@/components/picker/parts/villages'
import { idCardError } from '@/utils/idCard'
import { chinese, isMobile, matches } from '@/utils/validate'
import EventTypeSelection from '../../../common/eventTypeSelection.vue'
import type { EventForm, EventRow, Occasion } from './kind'

/** The rows that kinds of events share. */

export const demand = (errorMessage: string) => ({ rules: { type: 'require', errorMessage } })

/**
 * Looser than the final verdict: `\s` lets spaces stand at either end, which `nameFault` uses to
 * tell stray spaces from wrong characters.
 */
const nameForm = matches(/^[\u4E00-\u9FA5A-Za-z\s]+(\xB7[\u4E00-\u9FA5A-Za-z]+)*$/)
/**
 * An empty name gives no fault here. Of the names that `chinese` turns down, one that still fits
 * `nameForm` is blamed on spaces at its ends, while one with a digit, such as 张三1, gets the
 * general message.
 */
export function nameFault(name: string | undefined, label: string) {
  if (!name || chinese(name)) return undefined
  return `${label}填写${nameForm(name) ? '不可以以空格开始或空格结束' : '不符合规范'}`
}

/** As the account says, not to be changed. */
export const knownReporter = ({ idCard = '未完善', phone = '未绑定手机号' } = {}): EventRow[] => [
  { label: '上报人', text: ({ userName }) => userName },
  { label: '身份证号', text: ({ userIdcard }) => userIdcard || idCard },
  { label: '联系方式', prop: 'userTel', text: ({ userTel }) => userTel || phone, dial: true },
]

export const inputReporter = ({ required }: Occasion): EventRow[] => [
  { label: '上报人', prop: 'userName', placeholder: '请输入上报人', required },
  {
    label: '身份证号',
    prop: 'userIdcard',
    placeholder: '请输入身份证号',
    inputType: 'idcard',
    ...spelled('userIdcard'),
  },
  { label: '联系方式', prop: 'userTel', placeholder: '请输入联系方式', required, inputType: 'tel' },
]

/** Where the account alone says who reports. */
export const isFixed = ({ reading, deployment }: Occasion) => reading || deployment === 'merith'

/**
 * `checks` is matched to the rows by index, so both `knownReporter` and `inputReporter` must list
 * name, identity number and phone in just this order. An empty identity number passes; the phone
 * is tested even when it is empty.
 */
export function reporter(occasion: Occasion): EventRow[] {
  const checks: EventRow['check'][] = [
    ({ userName }) => nameFault(userName, '姓名'),
    ({ userIdcard }) => !!userIdcard && !!idCardError(userIdcard) && '请输入正确身份证号码',
    ({ userTel }) => !isMobile(userTel) && '请输入正确联系方式',
  ]
  return (isFixed(occasion) ? knownReporter() : inputReporter(occasion)).map((row, index) => ({
    ...row,
    check: checks[index],
  }))
}

/**
 * A `when` in `more` takes the place of the test of `typeHidden` and is not added to it.
 */
export const eventType = (occasion: Occasion, label: string, more?: Partial<EventRow>): EventRow => ({
  label,
  prop: 'typeName',
  control: EventTypeSelection,
  required: occasion.required,
  when: () => !occasion.typeHidden,
  inputs: ({ typeCode }) => ({
    typeCode,
    ccTypeCode: occasion.root,
    wfConfig: { wfCode: occasion.workflow },
    typeCodeViewMode: occasion.typeFixed,
  }),
  // A review may set the type of an event that is otherwise only read.
  viewMode: occasion.typeFixed,
  on: { change: occasion.takeType },
  check: '请选择事件类型',
  ...more,
})

/**
 * The rule looks at the id and `check` at the name. The empty text with which a new event starts
 * is not a number, so it fails the rule, while an id of 0 would pass.
 */
export const area = ({ required, reading }: Occasion, label = '区域'): EventRow => ({
  label,
  prop: 'areaId',
  text: reading ? ({ areaName }) => areaName : undefined,
  control: 'pickerVillage',
  required,
  rules: { type: 'customRule', validate: (id) => typeof id === 'number', errorMessage: '请选择区域' },
  // Also reports an area that was filled in by the app.
  on: (event) => ({
    // Id and name are set together, since a new id beside the old name would pass both tests and
    // store an area that doesn't match.
    change: ({ id: areaId, fullLabel: areaName }: VillageItem) => Object.assign(event, { areaId, areaName }),
  }),
  check: ({ areaName }) => !areaName && '请选择区域',
})

export const time = ({ required }: Occasion, label: string): EventRow => ({
  label,
  prop: 'fsTime',
  control: 'vDateTime',
  dateType: 'minute',
  required,
  check: `请选择${label}`,
})

export const place = ({ required }: Occasion, label: string): EventRow => ({
  label,
  prop: 'fsAddress',
  placeholder: `请输入${label}`,
  required,
  check: `请输入${label}`,
})

/** Asked of whoever reports; what others brought may lack it. */
export const found = (occasion: Occasion, more?: Partial<EventRow>): EventRow => ({
  ...place(occasion, '发现地点'),
  // The address in `given` keeps the row in place even after the field itself has been emptied.
  when: ({ fsAddress }) => occasion.required || occasion.given.fsAddress || fsAddress,
  ...more,
})

/** `wait`: for how long the map is held back for the phone's position, in milliseconds. */
export const point = ({ reading, deployment }: Occasion, inputs: { wait: number; anew?: true }): EventRow => ({
  ...mapPoint<EventForm>('地址', ['address', 'lon', 'lat'], {
    // When reading, an event without a longitude shows no map.
    when: ({ lon }) => !reading || lon,
    inputs: { explanation: '需要申请位置权限，用于上报定位信息。', ...inputs },
  }),
  // It stands above the description and is asked after it.
  check: { 2: ({ lon }) => !lon && !reading && deployment !== 'merith' && '请选择地图坐标' },
})

export const enterprise = ({ required }: Occasion): EventRow => ({
  label: '企业名称',
  prop: 'enterpriseName',
  placeholder: '请输入企业名称',
  required,
  ...demand('请输入企业名称'),
})

export const longText: Partial<EventRow> = {
  control: 'vTextArea',
  placeholder: '表述尽可能清楚详细:(字数2000字以内)',
  maxlength: 2000,
  autoHeight: true,
}

/**
 * With `{ required: false }` in `more` the mark goes, but `check` stays unless it is replaced as
 * well.
 */
export const description = ({ required }: Occasion, more?: Partial<EventRow>): EventRow => ({
  label: '事件描述',
  prop: 'description',
  ...longText,
  required,
  check: '请输入事件描述',
  ...more,
})

export const voice = ({ reading }: Occasion): EventRow => ({
  label: '语音',
  prop: 'voiceMessage',
  when: ({ voiceMessage }) => !reading || voiceMessage,
})
