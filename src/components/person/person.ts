import type { IdCardText } from '@/api/core/ocr'
import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { readDay } from '@/components/form/parts/day'
import { readIdCard } from '@/utils/idCard'
import { isMissing } from '@/utils/validate'

const flags =
  'localOrNot isCanZang isCityThreenos isCz isDel isDibao isDie isDysq isDyzx isJiangFu isJiushiCertificate isJunShu isKongChao isLd isLowincome isLs isNongHe isOrphan isOut isSocialSecurity isTeKun isTszl isYiBao isYouFu isZanZhu isZhuXiao'
const isFlag = (name: string) => /^is[A-Z]|^localOrNot$/.test(name)

/** What a new record begins with. */
export const blankFlags: Record<string, string> = Object.fromEntries(flags.split(' ').map((flag) => [flag, '0']))

/** The number alone tells when its holder was born, and the sex. */
export function personOfNumber(idcard: string): BasePerson {
  const { birthday, male } = readIdCard(idcard)
  return { idcard, ...(birthday !== undefined && { birthday }), sex: male ? '1' : '2' }
}

/** Each service words a birthday in its own way; the number tells it as well. */
export const personOfCard = ({ idcard, name, sex }: IdCardText): BasePerson => ({
  ...personOfNumber(idcard),
  fullName: name,
  sex: sex === '男' ? '1' : '2',
})

/** Under a name; nothing where no birthday is known. */
export function birthdayText(name: string, { birthday }: Partial<BasePerson>) {
  const day = readDay(birthday)
  return day && { [name]: day.format('YYYY-MM-DD 00:00:00') }
}

/** A person as it is sent: whatever the birthday came as, the server gets a text. */
export const sentPerson = <Person extends Partial<BasePerson>>(person: Person) => ({
  ...whole(person),
  ...birthdayText('birthday', person),
})

/** The register's record as forms hold it, with flags as text. One that is empty doesn't arrive, and means no. */
export function storedPerson(record: Partial<BasePerson>): BasePerson {
  const person = sentPerson({ ...blankFlags, ...record }) as BasePerson
  for (const name of Object.keys(person).filter(isFlag)) person[name] = String(person[name] ?? '') || '0'
  if (record.workAddressCode) person.workAddressCode = Number(record.workAddressCode)
  return person
}

type Values = Record<string, unknown>

/** A flag that was ticked by mistake is a number by then. */
const textOf = (value: unknown) =>
  isMissing(value) ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value)

/**
 * What a form has been given since it held `before`. Where nothing was recorded, an empty field says nothing. But of what
 * was `sent` without a reply, and is `known` since, whatever was set right counts: emptied, or said as at first.
 */
export function typedSince(before: Values, now: Values, known: Values = {}, sent: Values = {}): Values {
  const isAs = (one: Values, other: Values, name: string) => textOf(one[name]) === textOf(other[name])
  const isTyped = (name: string) => (before.id || !isMissing(now[name])) && !isAs(now, before, name)
  const isSetRight = (name: string) => !isMissing(sent[name]) && !isAs(now, sent, name) && isAs(known, sent, name)
  return Object.fromEntries(
    Object.keys({ ...sent, ...now })
      .filter((name) => isTyped(name) || isSetRight(name))
      .map((name) => [name, now[name] === undefined ? '' : now[name]]),
  )
}

/**
 * Who else is named in the records of persons, with what is known of them, and where somebody lives. The first two tell
 * whom or which place the others are about.
 */
export const together = [
  ['guardianName', 'guardianIdcard', 'guardianTel', 'guardianAddress', 'guardianRelationship'],
  [
    'familyMainName',
    'familyMainIdcard',
    'familyMainTel',
    'familyMainHealth',
    'familyMainWorkAddress',
    'relationshipMain',
  ],
  ['houseOwner', 'houserOwnerIdcard', 'houseNameTel'],
  ['householderName', 'householderIdcard', 'householderTel', 'relationshipHouseholder', 'residenceBookletId'],
  ['domicileCode', 'domicile'],
  ['presentAddressCode', 'presentAddress'],
]

/** Whoever names somebody says all of them, also what is empty: or what a colleague has recorded of another would stay. */
export function whole<Row extends Values>(record: Row, fields?: string[]): Row {
  const named = together.filter((group) => group.some((name) => !isMissing(record[name]))).flat()
  const unsaid = named.filter((name) => record[name] === undefined && (fields?.includes(name) ?? true))
  return { ...record, ...Object.fromEntries(unsaid.map((name) => [name, ''])) }
}

/** A record with what was typed before it arrived. Where that names somebody else, nothing of the former is left. */
export function withTyped<Row extends Values>(record: Row, typed: Partial<Row>): Row {
  const isOther = (fields: string[]) => {
    const named = fields.slice(0, 2).filter((name) => name in typed && !isMissing(record[name]))
    return named.length && named.every((name) => typed[name] != record[name])
  }
  const former = together
    .filter(isOther)
    .flat()
    .filter((name) => name in record)
  return { ...record, ...Object.fromEntries(former.map((name) => [name, ''])), ...typed }
}

/** What others know that a record lacks. */
export const gapsIn = (record: Values, known: Values): Values =>
  Object.fromEntries(Object.entries(known).filter(([name]) => isMissing(record[name])))

/** Why whoever was entered under a number can't be the person whom the register knows by it. */
export const mismatch = (known: Partial<BasePerson>, { fullName }: Partial<BasePerson>) =>
  fullName && known.fullName && known.fullName !== fullName
    ? `该身份证号登记的姓名是${known.fullName}，请核对`
    : undefined
