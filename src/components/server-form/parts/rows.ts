/*
 * Turns a column of a server form into a row that the form can draw. `rowOf` gets a drawing
 * function from `drawOf`, which looks in `kinds` by `type` and then in `components` by
 * `component`, and adds rules, lock and visibility to what it returns. A column without a drawing
 * function gives undefined instead of a row. Choices and the `vBuMen` picker write their shown
 * text into the same `record`, under `$` and the prop.
 */
import { sameKey } from '@/components/choice/parts/entries'
import type { FormRow } from '@/components/form/rows'
import type { ServerFormColumn, ServerFormRecord } from '../option'
import { type Choice, inlineChoices, keepChoice } from './choices'
import { rulesOf } from './rules'

/**
 * What it returns is spread last in `rowOf`, so its keys win over the common ones.
 */
type Draw = (column: ServerFormColumn, record: ServerFormRecord) => Partial<FormRow>

const text: Draw = ({ type, labelTip, placeholder }) => ({
  control: 'vSpokenText',
  placeholder: placeholder || undefined,
  inputs: { multiline: type === 'textarea', speech: labelTip === '语音识别' },
})

/**
 * The look is fixed first, the column comes later. A pick writes the shown text and any copied
 * fields through `keepChoice`.
 */
const choice =
  (look: 'radio' | 'checkbox' | 'row'): Draw =>
  (column, record) => ({
    control: 'vServerChoice',
    // A function, so that the shown text is read from the record at each call and not once when
    // the row is built.
    inputs: () => ({ column, look, known: record[`$${column.prop}`] }),
    on: { pick: (path: Choice[]) => keepChoice(record, column, path) },
  })

/** Which control draws which kind of column; each is loaded when a form first needs it. */
const kinds = new Map<string | undefined, Draw>([
  ['input', text],
  ['textarea', text],
  ['number', ({ placeholder }) => ({ control: 'vNumber', placeholder: placeholder || undefined })],
  ['radio', choice('radio')],
  ['checkbox', choice('checkbox')],
  ['select', (column, record) => choice(column.multiple ? 'checkbox' : 'row')(column, record)],
  ['cascader', choice('row')],
  ['date', () => ({ control: 'vDate', start: null, valueFormat: 'YYYY-MM-DD 00:00:00' })],
  ['datetime', () => ({ control: 'vDateTimeStr', start: null, dateformat: 'YYYY-MM-DD HH:mm:ss', dateType: 'minute' })],
  ['ueditor', () => ({ control: 'vRichText' })],
  ['switch', (column) => ({ control: 'vSwitch', optionsList: inlineChoices(column) })],
  ['slider', ({ min, max }) => ({ control: 'vSlider', min, max })],
  ['rate', () => ({ control: 'vRate' })],
  ['addressMapForm', () => ({ control: 'vPointText' })],
  ['upload', ({ limit }) => ({ control: 'vFileList', max: Number(limit) || 11, inputs: { entries: true } })],
  [
    'deptGroup',
    ({ prop }) => ({
      control: 'pickerVillage',
      // The record keeps text here: 71 becomes '71', and null or undefined the empty text.
      changed: (record) => (record[prop!] = String(record[prop!] ?? '')),
    }),
  ],
])

/** The administration's own components, for columns of no kind above. */
const components = new Map<string | undefined, Draw>([
  ['vUserName', text],
  ['vUserIdcard', text],
  ['vUserTel', (...asked) => ({ ...text(...asked), dial: true })],
  ['vUserDept', text],
  ['vUserOrga', text],
  ['el-divider', ({ params }) => ({ control: 'vDivider', inputs: { html: params?.html } })],
  ['v-avue-files', () => ({ control: 'vFileList', max: 11 })],
  [
    'vBuMenAvue',
    ({ prop }, record) => ({
      control: 'vBuMen',
      on: { change: (dept: { label?: string }) => (record[`$${prop}`] = dept.label) },
    }),
  ],
])

/**
 * With a `dicUrl` the options are not known yet, so the column isn't counted as empty.
 */
const offersNothing = (column: ServerFormColumn) =>
  ['radio', 'checkbox', 'select', 'cascader'].includes(column.type!) && !column.dicUrl && !inlineChoices(column).length

function drawOf(column: ServerFormColumn) {
  // A divider stores nothing and so needs no `prop`.
  if (column.component !== 'el-divider' && (!column.prop || offersNothing(column))) return undefined
  // A map has no inherited keys, so a type named `constructor` finds nothing.
  return kinds.get(column.type) ?? components.get(column.component)
}

/** Only to be read, in a form whose other fields are filled in. */
export const isLocked = ({ disabled, readonly, detail }: ServerFormColumn) => !!(disabled || readonly || detail)

/**
 * A missing `display` counts as shown; only false hides.
 */
export const isShown = ({ display, displayField, displayValue }: ServerFormColumn, record: ServerFormRecord) =>
  display !== false && (!displayField || sameKey(record[displayField], displayValue))

/** What stands in an empty field from the start. */
export function startOf(column: ServerFormColumn): unknown {
  if (column.type === 'slider') return column.min ?? 0
  // Without inline options a switch starts as false.
  return column.type === 'switch' ? (inlineChoices(column)[0]?.value ?? false) : undefined
}

export function rowOf(column: ServerFormColumn, place: number, record: ServerFormRecord): FormRow | undefined {
  const { label = '', prop, required } = column
  const draw = drawOf(column)
  return (
    draw && {
      // Rows are told apart by prop and label; a divider has neither.
      label: prop ? label : `divider ${place}`,
      prop,
      required,
      rules: rulesOf(column),
      viewMode: isLocked(column) || undefined,
      when: (record) => isShown(column, record),
      ...draw(column, record),
    }
  )
}
