import type { Ref } from 'vue'
import { asideOf } from '@/platform/pages'
import { isMissing } from '@/utils/validate'
import { blank, type FormRow } from '../rows'

/** Runs what the user changes in a record, by which row. */
export type Alter = (change: () => unknown, by?: FormRow) => void

/**
 * What an answer takes away isn't stored: nobody would see that it contradicts the answer. Another answer brings it
 * back. Rows that come and go for other reasons, such as a right or a late reply, keep what they hold.
 */
export function usePutAway(record: Ref<Record<string, unknown>>, shown: () => { row: FormRow; viewMode?: boolean }[]) {
  const putAway = () => asideOf(record.value)
  /** With the text of a choice, which designed forms keep beside it. */
  const namesOf = ({ row: { prop } }: { row: FormRow }) => (prop ? [prop, `$${prop}`] : [])
  const isLeft = (name: string, left: unknown) => String(record.value[name] ?? '') === String(left ?? '')

  function put(name: string, left: unknown) {
    putAway()[name] = { held: record.value[name], left }
    record.value[name] = left
  }
  function bringBack(name: string) {
    const { held, left } = putAway()[name]!
    if (isLeft(name, left)) record.value[name] = held
    delete putAway()[name]
  }

  const alter: Alter = (change, by) => {
    const before = { ...record.value }
    const lines = shown()
    const open = lines.filter(({ viewMode }) => !viewMode)
    change()
    const now = new Set(shown().flatMap(namesOf))
    const back = Object.keys(putAway()).filter((name) => now.has(name))
    // A photo may arrive late.
    const late = by?.prop && !lines.some(({ row }) => row.prop === by.prop) ? by.prop : ''
    if (late && !now.has(late))
      putAway()[late] ??= { held: '', left: (blank([by!]) as Record<string, unknown>)[late] ?? '' }
    for (const [name, { left }] of Object.entries(putAway())) if (!now.has(name) && !isLeft(name, left)) put(name, left)
    // What the page itself has set beside the answer stays.
    const isTyped = (name: string) => !isMissing(before[name]) && record.value[name] === before[name]
    const gone = open.flatMap((line) => namesOf(line).filter((name) => !now.has(name) && isTyped(name)))
    const starts: Record<string, unknown> = blank(open.map(({ row }) => row))
    const leave = (name: string) => {
      const { [name]: start = '' } = starts
      put(name, Array.isArray(before[name]) ? [] : start)
    }
    // Among them may be answers to other rows.
    if (gone.length || back.length) alter(() => [gone.forEach(leave), back.forEach(bringBack)])
  }
  return alter
}
