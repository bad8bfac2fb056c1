import type { PagePath } from '@/config/pageTable'
import { idCardError } from '@/utils/idCard'
import { isMobile } from '@/utils/validate'
import type { MapPoint } from '@/utils/mapPoint'
import { now } from '@/utils/time'
import { answerOf, type FormRow } from './rows'

/**
 * The rows that most forms are made of, a line each; whatever else a row says follows:
 *
 *     text('企业名称', 'qiyeName', must, upTo(50)),
 *     dict('企业类别', 'qiyeType', 'zdqylb', must),
 *     count('企业员工数', 'qiyeShuliang', '人'),
 *
 * What holds on some pages only is written `adding && must`.
 */
type More<Model extends object> = Partial<FormRow<Model>>
type Parts<Model extends object> = (More<Model> | false | undefined)[]

const kind =
  (given: object) =>
  <Model extends object>(label: string, prop: string & keyof Model, ...more: NoInfer<Parts<Model>>): FormRow<Model> =>
    Object.assign({ label, prop }, given, ...more)
const kindOf =
  <Input extends 'dictionary' | 'optionsList' | 'returnVal'>(given: object, input: Input) =>
  <Model extends object>(
    label: string,
    prop: string & keyof Model,
    from: NonNullable<FormRow[Input]>,
    ...more: NoInfer<Parts<Model>>
  ): FormRow<Model> =>
    Object.assign({ label, prop }, given, { [input]: from }, ...more)

export const must = { required: true }
/** Marked as required, though nobody insists. */
export const starred = { ...must, unchecked: true }
/** The longest text that can be typed. */
export const upTo = (maxlength: number) => ({ maxlength })

export const text = kind({})
export const longText = kind({ control: 'vTextArea', maxlength: 1024 })
export const phone = kind({ rules: { type: 'inputTel', errorMessage: '手机号码有误，请重填', passNull: true } })
/** Where a form asks for several numbers, `errorMessage` tells whose is wrong. */
export const mobileRule = (errorMessage = '手机号码有误，请重填') => ({
  type: 'customRule',
  validate: isMobile,
  errorMessage,
  passNull: true,
})
export const mobile = kind({ inputType: 'tel', rules: mobileRule() })
/** Any phone number, as it is typed. */
export const anyPhone = kind({ inputType: 'tel' })
/** The number of a document has one spelling, or the same person would be recorded twice. */
export const spell = (number: unknown) =>
  String(number ?? '')
    .normalize('NFKC')
    .replaceAll(/\s/g, '')
    .toUpperCase()
/** Stars are only shown: copied from a list, they are no part of a number. */
export const spelled = (prop: string) => ({
  changed: (record: object) => Object.assign(record, { [prop]: spell(record[prop as never]).replaceAll('*', '') }),
})
export const idCard = <Model extends object>(
  label: string,
  prop: string & keyof Model,
  ...more: NoInfer<Parts<Model>>
): FormRow<Model> => ({
  label,
  prop,
  rules: { type: 'idCard', errorMessage: '身份证号格式不正确', passNull: true },
  ...spelled(prop),
  ...Object.assign({}, ...more),
})
/** The ID number of somebody whom no register knows by it: as it is typed, without a check. */
export const anyIdCard = <Model extends object>(
  label: string,
  prop: string & keyof Model,
  ...more: NoInfer<Parts<Model>>
): FormRow<Model> => idCard<Model>(label, prop, { inputType: 'idcard', rules: [] }, upTo(18), ...more)
/** What is wrong with an ID number that may come back masked, with stars in it; `message` where it is none at all. */
export const idCardRules = (message = '身份证号格式错误') =>
  [message, '地址编码错误', '校验位错误'].map((errorMessage) => ({
    type: 'customRule',
    errorMessage,
    passNull: true,
    validate: (value: unknown) => idCardError(String(value), message) !== errorMessage,
  }))
export const maskedIdCard = <Model extends object>(
  label: string,
  prop: string & keyof Model,
  ...more: NoInfer<Parts<Model>>
): FormRow<Model> => idCard<Model>(label, prop, { inputType: 'idcard', rules: idCardRules() }, ...more)
export const date = kind({ control: 'vDate', start: null })
export const birthday = kind({ control: 'vDate', start: null, inputs: { birthday: true } })
/** A day with its time to the minute, kept as text. */
export const dateTime = kind({
  control: 'vDateTimeStr',
  start: null,
  dateformat: 'YYYY-MM-DD HH:mm:ss',
  dateType: 'minute',
})
/** A day and a half hour ahead, kept as the same text. */
export const appointment = kind({ control: 'vAppointment', start: null })
/** Who sends the form later than planned is told at the field. */
export const ahead = (errorMessage: string) => ({
  type: 'customRule',
  passNull: true,
  validate: (time: unknown) => String(time) > now(),
  errorMessage,
})
export const yesNo = kind({
  control: 'vRadio',
  start: '0',
  optionsList: [
    { id: '1', name: '是' },
    { id: '0', name: '否' },
  ],
})
export const department = kind({ control: 'vBuMen' })
/** Where the chosen department's name is kept too: `department('所属部门', 'deptId', named('deptName'))`. */
export const named = (prop: string) => ({
  on: (record: object) => ({ change: ({ label }: { label: string }) => Object.assign(record, { [prop]: label }) }),
})
export const division = kind({ control: 'vXingZhengQuHua' })
export const files = kind({ control: 'vFiles' })
/** A spoken text, kept as the JSON text of its file. */
export const voice = kind({ control: 'vVoice' })
/** A text with headings and pictures, kept as HTML. */
export const richText = kind({ control: 'vRichText' })
/** Photos and videos, kept as their paths. */
export const photos = kind({ control: 'vAttachment' })
/** One picture, kept as the JSON text of a list. */
export const picture = kind({ control: 'vAttachment', headMode: true, asJson: true, type: 'image' })
/** A number with its unit. */
export const count = kindOf({ control: 'vNumberBox', start: 0 }, 'returnVal')
/** Its unit stands beside the box only, not where the number is read. */
export const bare = { inputs: (_: object, viewing: boolean) => (viewing ? { returnVal: '' } : {}) }
/** A choice from a dictionary, a code table, or `options({ 1: '联合', 2: '独立' })`. */
export const dict = kindOf({ control: 'vSelectDictionary' }, 'dictionary')
export const codes = kindOf({ control: 'vSelectDmtionary' }, 'dictionary')
export const choice = kindOf({ control: 'vSelect' }, 'optionsList')

/** Names by what is kept; in a list, they are kept themselves. */
export const options = (names: Record<string, string> | readonly string[]) =>
  Object.entries(names).map(([value, label]) => ({ value: Array.isArray(names) ? label : value, label }))

/**
 * Chosen on a page of its own, which hands the choice back with `backWith`:
 *
 *     pick('预约律师', 'lawyerName', 'views/…/lawyer/index', (record, lawyer: LawyerProfile) => …, must),
 */
export const pick = <Model extends object, Choice>(
  label: string,
  prop: string & keyof Model,
  page: PagePath,
  take: (record: Partial<Model>, choice: Choice) => unknown,
  ...more: NoInfer<Parts<Model>>
): FormRow<Model> => {
  const { inputs, ...rest }: More<Model> = Object.assign({}, ...more)
  return {
    label,
    prop,
    control: 'vPick',
    inputs: (record) => ({ page, take: (choice: Choice) => take(record, choice), ...answerOf(inputs, record) }),
    ...rest,
  }
}

/** An address with its point on the map, kept in three fields: `mapPoint('地图坐标', ['address', 'longitude', 'latitude'])`. */
export const mapPoint = <Model extends object>(
  label: string,
  [address, lon, lat]: (string & keyof Model)[],
  ...more: NoInfer<Parts<Model>>
): FormRow<Model> => {
  const { inputs, ...rest }: More<Model> = Object.assign({}, ...more)
  return {
    label,
    prop: lon,
    control: 'vAddressMap',
    inputs: (record) => ({
      address: record[address!],
      lon: record[lon!],
      lat: record[lat!],
      ...answerOf(inputs, record),
    }),
    on: (record) => ({
      change: (point: MapPoint) =>
        Object.assign(record, { [address!]: point.address, [lon!]: point.lng, [lat!]: point.lat, mapType: '2' }),
    }),
    ...rest,
  }
}
