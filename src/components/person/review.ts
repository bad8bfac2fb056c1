import type { FormLine } from '@/components/form/rows'
import { sentPerson } from './person'
import { addressRows, personRows, told } from './personRows'
import { situations } from './situations'
import type { Entered } from './useKnownPerson'

type Values = Record<string, unknown>

const textOf = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value ?? '') : String(value))
const isSame = (one: unknown, other: unknown) => textOf(one ?? '') === textOf(other ?? '')
/** The names of those fields that say something else than before. */
export const changedIn = <Model extends object>(rows: readonly FormLine<Model>[], now: Values, then: Values) =>
  told(rows).flatMap((row) =>
    'prop' in row && row.prop && !isSame(now[row.prop], then[row.prop]) ? row.label.replace(/:$/, '') : [],
  )

const fields = [...personRows, ...addressRows]
const details = situations.flatMap(({ detail }) => detail ?? [])

/** What becomes of the person's own record. */
function recorded({ person, isKnown }: Entered, before: Entered) {
  const [now, then] = [sentPerson(person), sentPerson(before.person)]
  const holds = (flag: string) => Number(now[flag]) === 1
  const answers = situations
    .filter(({ flag }) => holds(flag) !== (Number(then[flag]) === 1))
    .map(({ flag, name }) => `${name}（${holds(flag) ? '是' : '否'}）`)
  const asked = details.filter(({ when }) => when?.(now, false))
  const corrected = person.id ? changedIn([...fields, ...asked], now, then) : []
  const changes = [...corrected, ...answers].join('、')
  if (!isKnown) return '提交时与系统核对'
  if (person.id) return changes ? `修改${changes}` : '没有修改'
  return ['新登记', changes].filter(Boolean).join('，')
}

/** What will be recorded of whom, a line each, to be read once more before it is sent. */
export const reviewRows = <Model extends object>(entry: Entered, before: Entered): FormLine<Model>[] => [
  { heading: '提交前请核对' },
  { label: '姓名', text: () => entry.person.fullName },
  { label: '身份证', text: () => entry.person.idcard },
  { label: '个人资料', text: () => recorded(entry, before) },
]

/** What becomes of the record that there is of somebody as one of a kind. */
export const recordRow = <Model extends object>(
  label: string,
  rows: readonly FormLine<Model>[],
  now: Values = {},
  then: Values = {},
): FormLine<Model> => ({
  label,
  when: () => then.id,
  text: () => {
    const changes = changedIn(rows, now, then).join('、')
    return changes ? `修改${changes}` : '没有修改'
  },
})
