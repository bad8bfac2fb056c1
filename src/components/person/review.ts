import type { FormLine, FormRow } from '@/components/form/rows'
import { sentPerson } from './person'
import { addressRows, personRows, told } from './personRows'
import { situations } from './situations'
import type { Entered } from './useKnownPerson'

const fields = told([...personRows, ...addressRows]) as FormRow[]

/** What becomes of the person's own record. */
function recorded({ person, isKnown }: Entered, before: Entered) {
  const [now, then] = [sentPerson(person), sentPerson(before.person)]
  const differs = (name: string) => String(now[name] ?? '') !== String(then[name] ?? '')
  const holds = (flag: string) => Number(now[flag]) === 1
  const answers = situations
    .filter(({ flag }) => holds(flag) !== (Number(then[flag]) === 1))
    .map(({ flag, name }) => `${name}（${holds(flag) ? '是' : '否'}）`)
  const corrected = person.id ? fields.filter(({ prop }) => differs(prop!)).map(({ label }) => label) : []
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
