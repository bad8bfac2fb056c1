import type { Component, GlobalComponents } from 'vue'
import type { MaskKind } from '@/utils/maskUtils'
import type { FormRule } from '@/utils/validate'

/** A function is also told whether the record is only read. */
type Asked<Model, Answer> = Answer | ((record: Partial<Model>, viewing: boolean) => Answer)

/** What a row or heading says of a record. */
export const answerOf = <Answer>(asked: Asked<never, Answer>, record: object, viewing = false) =>
  typeof asked === 'function' ? (asked as (record: object, viewing: boolean) => Answer)(record, viewing) : asked

/** Every control by the name that templates use; a misspelt one is an error of the type check. */
type ControlName = Uncapitalize<Extract<keyof GlobalComponents, `V${string}`>> | 'pickerVillage'

/** Inputs that several controls have; each control tells what it makes of them. */
interface ControlInputs {
  dictionary?: string
  id?: string
  names?: string
  multiple?: boolean
  inputType?: string
  maxlength?: number
  autoHeight?: boolean
  min?: number
  max?: number
  minNum?: number
  maxNum?: number
  step?: number
  precision?: number
  returnVal?: string
  valueFormat?: string
  format?: string
  dateformat?: string
  dateType?: string
  dataScope?: string
  division?: string
  count?: number
  headMode?: boolean
  asJson?: boolean
  placeholder?: string
  vstyle?: string
  note?: string
}

/**
 * One row of a form that is laid out from a list. What depends on the record is a function of it and follows it.
 *
 *   const rows: FormLine<School>[] = [
 *     { heading: '学校信息' },
 *     { label: '学校名称', prop: 'name', required: true },
 *     { label: '办学类型', prop: 'kind', control: 'vSelectDictionary', dictionary: 'zdbxlx' },
 *     { label: '寄宿人数', prop: 'boarders', control: 'vNumberBox', when: ({ kind }) => kind === '2' },
 *   ]
 *
 * A page that is such a form is a `recordForm`. Without a form: `<formRows :rows="rows" :model="school" view-mode />`.
 */
export interface FormRow<Model extends object = Record<string, unknown>> extends ControlInputs {
  label: string
  /** Key of the value in the record. */
  prop?: string & keyof Model
  /** Name of a control, such as "vSelect", or a component of the page's own. "vInput" when left out. */
  control?: ControlName | Component
  /** A text is what an empty field says, in place of "请填写" and the label. */
  required?: Asked<Model, boolean | string>
  /** What else is checked. A rule with `passNull` leaves an empty field alone. */
  rules?: Asked<Model, FormRule | FormRule[]>
  disabled?: Asked<Model, boolean>
  /** Whether the value is only read; left out, what its heading says holds, then what the form says. */
  viewMode?: Asked<Model, boolean | undefined>
  /** The row is there only while this holds, else it isn't checked. What an answer takes away isn't stored. */
  when?: (record: Partial<Model>, viewing: boolean) => unknown
  /** What a new record holds here; see `blank`. */
  start?: unknown
  /** Personal data is masked where it is only read. */
  mask?: MaskKind
  /** Where it is only read, the number can be called. */
  dial?: boolean
  /** A read-only text in place of a control. */
  text?: (record: Partial<Model>) => string | number | undefined | null
  /** The page checks the value by itself: the row shows its star and never an error. */
  unchecked?: Asked<Model, boolean>
  /** Runs after the user changed the value: to empty what depends on it, say. */
  changed?: (record: Partial<Model>) => unknown
  /** The entries of a choice, or a call that brings them: asked again when the field is tapped without them. */
  optionsList?: readonly object[] | (() => Promise<readonly object[]>)
  /** Whatever else the control takes. */
  inputs?: Asked<Model, Record<string, unknown>>
  /** Further events of the control, such as `getPerInfo`. */
  on?: Asked<Model, Record<string, (...args: never[]) => unknown>>
}

/** A new record with all fields of its form, for servers that expect them: `start` where a row names it, else "". */
export const blank = <Model extends object>(lines: readonly FormLine<Model>[]) =>
  Object.fromEntries(
    lines.flatMap((line) => ('prop' in line && line.prop ? [[line.prop, 'start' in line ? line.start : '']] : [])),
  ) as Partial<Model>

/** Some rows of a form by their keys, in this order. */
export const only = <Model extends object>(lines: readonly FormLine<Model>[], ...props: (string & keyof Model)[]) =>
  props.flatMap((prop) => lines.filter((line) => 'prop' in line && line.prop === prop))

/** A row that isn't there where an empty value, or an empty list, would only be read. */
export const unlessEmpty = <Model extends object>(row: FormRow<Model>): FormRow<Model> => ({
  ...row,
  when: (record, viewing) => !viewing || !['', '[]'].includes(String(record[row.prop!] ?? '')),
})

/** Begins a new card. */
export interface FormHeading<Model extends object = Record<string, unknown>> {
  heading: string
  /** The card is there only while this holds. */
  when?: (record: Partial<Model>, viewing: boolean) => unknown
  /** Whether its rows are only read; left out, what the form says holds. */
  viewMode?: Asked<Model, boolean | undefined>
}

export type FormLine<Model extends object = Record<string, unknown>> = FormRow<Model> | FormHeading<Model>

/** How a state stands in a list and on a page. */
export interface StateTag {
  text: string
  /** "default" is blue: it goes on without the user. */
  type?: 'default' | 'primary' | 'success' | 'warning' | 'danger'
  /** Grey, on a card: nothing comes after it. */
  over?: boolean
}

/** One page of a form that is filled in step by step; see `recordForm`. */
export type FormStep<Model extends object = Record<string, unknown>> =
  { title: string; of?: undefined; rows: readonly FormLine<Model>[] } | PartStep<Model>

/** Edits one part of a record such as `{ person, label }`. */
type PartStep<Model> = {
  [Part in keyof Model]: Model[Part] extends object
    ? { title: string; of: Part; rows: readonly FormLine<Model[Part]>[] }
    : never
}[keyof Model]
