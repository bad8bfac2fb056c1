/*
 * Describes a kind of event that is either a complaint or a consultation, told apart by
 * `typePCode`. A new event starts with 0, a complaint, which asks for an event type and the
 * respondent's name. With 1 both rows go, and `always` puts in the fixed type, which wins over the
 * event's own fields on opening and on storing.
 */
import type { EventForm, EventKind } from '../kind'
import { area, demand, description, enterprise, eventType, knownReporter, place, point, time } from '../rows'

/** A consultation is always about this. */
const advice: EventForm = {
  typeName: '政策诚信',
  typeCode: '营商环境-政策诚信',
  typeFullCode: '营商环境-政策诚信,营商环境',
}
/**
 * An event without `typePCode` is no complaint, as undefined == 0 is false.
 */
const complains = ({ typePCode }: EventForm) => typePCode == 0

/** Business environment. */
export const yingshanghuanjing: EventKind = {
  start: { typePCode: 0 },
  always: ({ typePCode }) => (typePCode == 1 ? advice : {}),
  rows: (occasion) => [
    enterprise(occasion),
    ...knownReporter({ phone: '' }),
    { heading: '涉事对象' },
    area(occasion, '所在地区'),
    time(occasion, '发生时间'),
    place(occasion, '发生地点'),
    {
      label: '事件类型',
      prop: 'typePCode',
      control: 'vRadio',
      optionsList: [
        { id: 0, name: '投诉类' },
        { id: 1, name: '咨询类' },
      ],
      required: occasion.required,
      when: () => !occasion.reading,
    },
    eventType(occasion, '投诉类型', { ...demand('请选择事件类别'), when: complains }),
    {
      label: '被投诉人姓名',
      prop: 'respondentName',
      placeholder: '请输入被投诉人姓名',
      required: occasion.required,
      when: complains,
      ...demand('请输入被投诉人姓名'),
    },
    point(occasion, { wait: 3000, anew: true }),
    description(occasion, { required: false }),
  ],
}
