/*
 * Builds three forms that share the reporter's name and number at the top and one text at the end.
 * The workflow code picks the label of that text and the rows between: `report` for complaints,
 * `score` for ratings, none for suggestions.
 */
import type { EventKind, EventRow, Occasion } from '../kind'
import { description, nameFault } from '../rows'
import ScoreStars from '../scoreStars.vue'
import UnitPicker from '../unitPicker.vue'

const types = ['工作态度', '服务质量', '执法问题', '其他违规、违纪、违法等行为'].map((name) => ({ id: name, name }))

const unit = ({ required }: Occasion, label: string, prop: 'jbdw' | 'pfdw'): EventRow => ({
  label,
  prop,
  control: UnitPicker,
  placeholder: `当前选择${label}`,
  required,
  inputs: (event) => ({ name: event[`${prop}Name`] }),
  on: (event) => ({
    // The picker reports names, and both are written straight into the event: 湖滨区人民法院 of 法院系统
    // gives that name as the value and 法院系统/湖滨区人民法院 as the name.
    change: (name: string, system: string) =>
      Object.assign(event, { [`${prop}Value`]: name, [`${prop}Name`]: `${system}/${name}` }),
  }),
  check: `请选择${label}`,
})

function report(occasion: Occasion): EventRow[] {
  const { required } = occasion
  const typed = (label: string, prop: 'address' | 'jbry', check: EventRow['check']): EventRow => ({
    label,
    prop,
    placeholder: `请输入${label}`,
    required,
    // Where nothing is required, an empty field disappears instead of standing there blank.
    when: (event) => required || event[prop],
    check,
  })
  return [
    typed('现居住地址', 'address', '请输入现居住地址'),
    unit(occasion, '举报单位', 'jbdw'),
    typed('举报人员', 'jbry', ({ jbry }) => (jbry ? nameFault(jbry, '举报人员') : '请输入举报人员')),
    {
      label: '举报类型',
      prop: 'jblx',
      control: 'vCheckbox',
      optionsList: types,
      required,
      check: '请选择举报类型',
    },
  ]
}

const score = (occasion: Occasion): EventRow[] => [
  unit(occasion, '评分单位', 'pfdw'),
  { label: '评分', prop: 'pf', control: ScoreStars, required: occasion.required, check: '请选择评分' },
]

const forms: Record<string, [text: string, rows?: (occasion: Occasion) => EventRow[]]> = {
  event_jdjb_jb: ['举报内容', report],
  event_jdjb_yjjy: ['意见建议'],
}

/** Reports on the staff of courts, police and the like, scores for them, and suggestions. */
export const jdjb: EventKind = {
  unrated: ['event_jdjb_zfgjpf'],
  rows(occasion) {
    const { workflow } = occasion
    // A workflow that `forms` doesn't list gets the label 评分理由, but the score rows appear for
    // `event_jdjb_zfgjpf` alone.
    const [label, rows] = forms[workflow] ?? ['评分理由', workflow === 'event_jdjb_zfgjpf' ? score : undefined]
    return [
      { label: '您的姓名', text: ({ userName }) => userName },
      { label: '您的手机号码', prop: 'userTel', text: ({ userTel }) => userTel || '未绑定手机号', dial: true },
      ...(rows?.(occasion) ?? []),
      description(occasion, { label, check: `请输入${label}` }),
    ]
  },
}
