import { sameKey, toKeys } from '@/components/choice/parts/entries'
import { merged } from '@/utils/merged'
import { readJson } from '@/utils/readJson'

/** A form that the city's administration has designed; the server keeps it as JSON text inside other records. */
export interface ServerFormOption {
  column?: ServerFormColumn[]
  /** Further columns, shown after the others without a heading. */
  group?: { column?: ServerFormColumn[] }[]
  /** The whole form is read-only. */
  detail?: boolean
  /** The text of the definition made no sense. */
  broken?: boolean
  /** Labels stand above their fields, whatever these two say. */
  labelWidth?: number | string
  labelPosition?: string
}

export interface ServerFormColumn {
  /** The kind of field: see `parts/rows.ts`. */
  type?: string
  /** In place of a kind: one of the administration's own components. */
  component?: string
  /** Key of the value in the record. */
  prop?: string
  label?: string
  placeholder?: string
  /** Shows a star and makes `rules` count. */
  required?: boolean
  rules?: ServerRule[]
  /** Any of the three makes the field read-only. */
  disabled?: boolean
  readonly?: boolean
  detail?: boolean
  /** False hides the field; it keeps its value. */
  display?: boolean
  /** The field shows only while the record's `displayField` equals `displayValue`. */
  displayField?: string
  displayValue?: unknown
  /** The options, or the server path that answers them. */
  dicData?: ServerFormChoice[]
  dicUrl?: string
  dicMethod?: string
  /** Body of a "post". */
  dicQuery?: object
  /** Names of the fields that hold an option's text and key. */
  props?: { label?: string; value?: string }
  /** A "select" that takes several options. */
  multiple?: boolean
  min?: number
  max?: number
  /** The most files. */
  limit?: number
  /** What fills the field in (see `parts/ownData.ts`), "语音识别" for speech, or the fields that `change` copies. */
  labelTip?: string
  /** Whether an empty field takes the data of whoever fills it in. Left out, only that of a new record does. */
  own?: boolean
  /** "同步联动取值" copies the fields named in `labelTip` from the chosen option into the record. */
  change?: string
  /** A divider's text. */
  params?: { html?: string }
  [further: string]: unknown
}

export interface ServerFormChoice {
  label?: string
  value?: unknown
  children?: ServerFormChoice[] | null
  [further: string]: unknown
}

export interface ServerRule {
  required?: boolean
  message?: string
  type?: string
  pattern?: string
  min?: number
  max?: number
  len?: number
  enum?: unknown[]
  [further: string]: unknown
}

/** What the form fills in: values by `prop`, the shown text of a choice under "$" and the `prop`. */
export type ServerFormRecord = Record<string, unknown>

/** A definition as the server keeps it; what cannot be read gives a form that says so. */
export function readOption(text: string | null | undefined): ServerFormOption {
  if (!text || text === 'null') return {}
  const option = readJson<ServerFormOption>(text)
  return typeof option === 'object' && option ? option : { broken: true }
}

const isColumn = (column: unknown): column is ServerFormColumn => typeof column === 'object' && column !== null
const listOf = <Item>(list: Item[] | undefined) => (Array.isArray(list) ? list.filter(isColumn) : []) as Item[]

/** All columns, those of groups too; what is none in a definition is left out. */
export const columnsOf = ({ column, group }: ServerFormOption) => [
  ...listOf(column),
  ...listOf(group).flatMap((part) => listOf(part.column)),
]

/** The fields that begin with the user's own name and what else is known of him: they speak of one person, the name first. */
export function personIn(form: ServerFormOption): string[] {
  const sourceOf = ({ value, component }: ServerFormColumn) => `${value ?? component}`
  const own = columnsOf(form).filter((column) => /^(\$store\.getters\.userInfo\.|vUser)/.test(sourceOf(column)))
  const name = own.find((column) => /(\.nickname|vUserName)$/.test(sourceOf(column)))
  return name ? [...new Set([name, ...own])].map(({ prop = '' }) => prop) : []
}

/** What makes sense only as one: the facts about a person, and an answer with what it asks for. */
export const togetherIn = (form: ServerFormOption) => [
  personIn(form),
  ...columnsOf(form).flatMap(({ displayField, prop }) => (displayField && prop ? [[displayField, prop]] : [])),
]

/** Whether a column takes several things, to which several people may add: a choice of two levels is one, though a pair. */
const takesSeveral = ({ type, component, multiple }: ServerFormColumn) =>
  type === 'upload' || type === 'checkbox' || !!multiple || component === 'v-avue-files'

/**
 * What others have added to such a column or taken out of it since the record was opened stays so; nothing is entered
 * for which their answer doesn't ask.
 */
export function withOthers(
  form: ServerFormOption,
  before: ServerFormRecord,
  fields: ServerFormRecord,
  now: ServerFormRecord,
) {
  const all = { ...fields }
  for (const column of columnsOf(form)) {
    const { prop = '', displayField, displayValue } = column
    const isAsked = !displayField || sameKey(fields[displayField], displayValue)
    if (!fields[prop] || (isAsked && !takesSeveral(column))) continue
    // Some servers keep several as one text: what nobody has touched here stays as it is.
    const isTouched = isAsked && JSON.stringify(before[prop]) !== JSON.stringify(fields[prop])
    const [then, wanted, newest] = [before, fields, now].map((one) => toKeys(one[prop]))
    all[prop] = isTouched ? merged(then!, wanted!, newest!) : now[prop]
  }
  return all
}
