import type { StateTag } from '../form/rows'

export type { StateTag }

/**
 * What the states of a record are called, once for its lists, its pages and both sides:
 *
 *   export const { state, at, choices } = states('reservationStatus', {
 *     0: ['正在预约', 'warning'],
 *     2: ['预约成功', 'success'],
 *     other: ['未知'],
 *   })
 *
 *   card: { state }      <recordForm :state />      { heading: '办理信息', when: at(0, 2) }      option: choices(0, 2)
 */
export function states<Field extends string>(
  field: Field,
  names: Record<string | number, [text: string, type?: StateTag['type']]>,
) {
  type Row = { [name in Field]?: unknown }
  const tagOf = (value: unknown): StateTag => {
    const [text = '', type = 'default'] = names[String(value)] ?? names.other ?? []
    return { text, type }
  }
  const state = (row: Row) => tagOf(row[field])
  /** Whether a record is in one of these states, which come as numbers or texts. */
  const at =
    (...some: (string | number)[]) =>
    (row: Row) =>
      some.some((one) => String(one) === String(row[field]))
  /** For the filter of a list. */
  const choices = (...some: (string | number)[]) => some.map((value) => ({ name: tagOf(value).text, value }))
  return { state, at, choices }
}
