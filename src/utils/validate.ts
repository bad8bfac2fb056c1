/** The tests behind all forms: one table by rule type, used by the form's fields and by the hand-written checks. */

export interface FormRule {
  /** Key of `ruleValidators`; a type that the table lacks passes. */
  type: string
  errorMessage?: string
  /** Skips the rule while there is no value. */
  passNull?: boolean
  /** Carried along; every check runs every rule. */
  trigger?: string[]
  /** The pattern of `regular`, "low,high" of the ranges, the other value of `same`, `notsame` and `in`. */
  checkRule?: string | number | RegExp | readonly unknown[]
  /** The test of a `customRule`. */
  validate?: (value: unknown) => unknown
}

export type RuleValidator = (value: unknown, rule: Pick<FormRule, 'checkRule' | 'validate'>) => boolean

export const isMissing = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === ''

/** A pattern's test of the value read as text; nothing is never a match. */
export const matches = (pattern: RegExp) => (value: unknown) => value != null && pattern.test(String(value))

/** Province-level codes of the national division table, and 91. */
const provinces = new Set(
  '11 12 13 14 15 21 22 23 31 32 33 34 35 36 37 41 42 43 44 45 46 50 51 52 53 54 61 62 63 64 65 71 81 82 91'.split(' '),
)
export const hasProvince = (idCard: string) => provinces.has(idCard.slice(0, 2))

const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** The last character that the first 17 digits of an ID number ask for. */
export function idCardCheckCharacter(idCard: string) {
  const sum = weights.reduce((total, weight, index) => total + weight * Number(idCard[index]), 0)
  return '10X98765432'[sum % 11]
}

const idCardForm =
  /^(\d{6}(18|19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dX]|\d{8}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3})$/

export function isIdCard(value: unknown) {
  const text = String(value ?? '').toUpperCase()
  if (!idCardForm.test(text) || !hasProvince(text)) return false
  return text.length === 15 || text[17] === idCardCheckCharacter(text)
}

export const emailPattern = /^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*$/

const isLine = matches(/^(\(\d{3,4}\)|\d{3,4}-|\s)?\d{7,14}$/)
const isMobile = matches(/^1[3-9]\d{9}$/)

function within(value: unknown, bounds: FormRule['checkRule']) {
  const [low = NaN, high = NaN] = String(bounds).split(',').map(Number)
  return low <= Number(value) && Number(value) <= high
}

const inRange =
  (pattern: RegExp): RuleValidator =>
  (value, { checkRule }) =>
    matches(pattern)(value) && within(value, checkRule)

export const ruleValidators: Record<string, RuleValidator> = {
  // An emptied list of files is stored as the text "[]".
  require: (value) => !isMissing(value) && value !== '[]',
  regular: (value, { checkRule = '' }) => matches(new RegExp(checkRule as string | RegExp))(value),
  email: matches(emailPattern),
  fixedPhone: matches(/^1\d{10}$/),
  idCard: isIdCard,
  // With the middle dot of names such as 买买提·艾力.
  chinese: matches(/^[\u0391-\uFFE5\xB7]+$/),
  int: matches(/^[-+]?\d*$/),
  double: matches(/^[-+]?\d+(\.\d+)?$/),
  date: matches(/^(\d{1,4})(-|\/)(\d{1,2})\2(\d{1,2})$/),
  dateTime: matches(/^(\d{1,4})(-|\/)(\d{1,2})\2(\d{1,2}) (\d{1,2}):(\d{1,2}):(\d{1,2})$/),
  time: matches(/^(\d{1,2}):(\d{1,2}):(\d{1,2})$/),
  inputTel: (value) => (String(value).startsWith('0') ? isLine(value) : isMobile(value)),
  customRule: (value, { validate }) => !!validate?.(value),
  zipcode: matches(/^\d{6}$/),
  // Passes what does not occur in the list.
  in: (value, { checkRule }) => {
    if (isMissing(checkRule)) return false
    return Array.isArray(checkRule) ? !checkRule.includes(value) : !String(checkRule).includes(String(value))
  },
  same: (value, { checkRule }) => value != null && value == checkRule,
  notsame: (value, { checkRule }) => value != checkRule,
  between: (value, { checkRule }) => value != null && within(value, checkRule),
  betweenD: inRange(/^-?[1-9]\d?$/),
  betweenF: inRange(/^-?\d\d?.+\d+$/),
}

export const breaks = (value: unknown, rule: FormRule, validators = ruleValidators) =>
  !(rule.passNull && isMissing(value)) && validators[rule.type]?.(value, rule) === false

/** The first rule that the value breaks. */
export const failingRule = (value: unknown, rules: FormRule[]) => rules.find((rule) => breaks(value, rule))
