import type { Component } from 'vue'
import type { FormRule } from '@/utils/validate'

type Asked<Model, Answer> = Answer | ((record: Partial<Model>) => Answer)

/** Inputs that several controls have; each control tells what it makes of them. */
interface ControlInputs {
  dictionary?: string
  optionsList?: readonly object[]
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
  placeholder?: string
  vstyle?: string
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
 *   <vForm :model="school"><formRows :rows="rows" /><formSubmit :sending="sending" @submit="save" /></vForm>
 *
 * Read-only, without a form: `<formRows :rows="rows" :model="school" view-mode />`.
 */
export interface FormRow<Model extends object = Record<string, unknown>> extends ControlInputs {
  label: string
  /** Key of the value in the record. */
  prop?: string & keyof Model
  /** Name of a control, such as "vSelect", or a component of the page's own. "vInput" when left out. */
  control?: string | Component
  /** A text is what an empty field says, in place of "请填写" and the label. */
  required?: Asked<Model, boolean | string>
  /** What else is checked. A rule with `passNull` leaves an empty field alone. */
  rules?: Asked<Model, FormRule | FormRule[]>
  disabled?: Asked<Model, boolean>
  /** Shows this value read-only in a form whose other rows are filled in. */
  viewMode?: Asked<Model, boolean>
  /** The row is there only while this holds; a row that isn't there is not checked. */
  when?: (record: Partial<Model>, viewing: boolean) => unknown
  /** A read-only text in place of a control. */
  text?: (record: Partial<Model>) => string | number | undefined | null
  /** The page checks the value by itself: the row shows its star and never an error. */
  unchecked?: boolean
  /** Runs after the user changed the value: to empty what depends on it, say. */
  changed?: (record: Partial<Model>) => unknown
  /** Whatever else the control takes. */
  inputs?: Asked<Model, Record<string, unknown>>
  /** Further events of the control, such as `getPerInfo`. */
  on?: Asked<Model, Record<string, (...args: never[]) => unknown>>
}

/** Begins a new card. */
export interface FormHeading {
  heading: string
}

export type FormLine<Model extends object = Record<string, unknown>> = FormRow<Model> | FormHeading

/** One page of a form that is filled in step by step; see `formSteps`. */
export interface FormStep<Model extends object = Record<string, unknown>> {
  title: string
  rows: readonly FormLine<Model>[]
}
