import { answerOf, type FormLine, blank } from '@/components/form/rows'
import { isMissing } from '@/utils/validate'

type Values = Record<string, unknown>

/** An emptied field says no; one that was never answered says nothing. */
const isNo = (value: unknown) => value != null && Number(value) === 0

/** A field that is open only while that yes/no field doesn't say "否". */
export const unlessNo = (flag: string) => ({ disabled: (record: Values) => isNo(record[flag]) })
/** A field that must be filled in where that yes/no field says "是". */
export const mustIf = (flag: string) => ({ required: (record: Values) => Number(record[flag]) === 1 })
/** What becomes of other fields once that yes/no field says "否". After a slip of the finger "是" brings them back. */
export function ifNo(flag: string, emptied: Values) {
  const putAway = new WeakMap<object, Values>()
  return {
    changed(record: Values) {
      const before = putAway.get(record) ?? {}
      const isLeft = (name: string) => isMissing(record[name]) || record[name] == emptied[name]
      const held = Object.fromEntries(
        Object.keys(emptied).map((name) => [name, isLeft(name) ? (before[name] ?? '') : record[name]]),
      )
      putAway.set(record, held)
      return Object.assign(record, isNo(record[flag]) ? emptied : held)
    },
  }
}
/** A yes/no field that begins without an answer. */
export const open = { start: undefined }

/** The yes/no fields. */
export const answersIn = <Model extends object>(rows: readonly FormLine<Model>[]) =>
  rows.flatMap((row) => ('prop' in row && row.control === 'vRadio' ? row : []))

/** What the yes/no fields of a new record say. */
export const firstAnswers = <Model extends object>(rows: readonly FormLine<Model>[]) => blank(answersIn(rows))

/**
 * The record as it is sent. Others may have said "否" while somebody told more of a "是", or the reverse: that goes, where
 * its field is closed by now. What had stood there already, beside the same answer, stays.
 */
export function settled<Model extends Values>(rows: readonly FormLine<Model>[], record: Model, before: Model): Model {
  const isOwn = (name: string) => String(record[name] ?? '') !== String(before[name] ?? '')
  const closed = rows.flatMap((row) => ('prop' in row && answerOf(row.disabled, record) ? row.prop! : []))
  const sent: Values = { ...record }
  for (const { prop, changed } of answersIn(rows)) {
    if (!isNo(record[prop!])) continue
    const emptied: Values = { ...record }
    changed?.(emptied as Model)
    for (const name of closed)
      if (emptied[name] !== record[name] && (isOwn(name) || isOwn(prop!))) sent[name] = emptied[name]
  }
  return sent as Model
}

/** A stored record in which every yes/no field has an answer. */
export function answered<Model extends object>(rows: readonly FormLine<Model>[], record: Model): Model {
  const missing = answersIn(rows).flatMap(({ prop }) => (isMissing(record[prop!]) ? [[prop, '0']] : []))
  return { ...record, ...Object.fromEntries(missing) }
}
