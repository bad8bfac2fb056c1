/** What forms and pages test: a table of rules by their type, and what a page asks by itself. */

import { isIdCard } from './idCard'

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

type RuleValidator = (value: unknown, rule: Pick<FormRule, 'checkRule' | 'validate'>) => boolean

export const isMissing = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === ''

/** A pattern's test of the value read as text; nothing is never a match. */
export const matches = (pattern: RegExp) => (value: unknown) => value != null && pattern.test(String(value))

export const emailPattern = /^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*$/

const isLine = matches(/^(\(\d{3,4}\)|\d{3,4}-|\s)?\d{7,14}$/)
export const isMobile = matches(/^1[3-9]\d{9}$/)

/** A personal name; the parts of a name from another language are joined by a middle dot. */
export const chinese = matches(/^(?!\s|.*\s$)[\p{Script=Han}A-Za-z\s]+(\xB7[\p{Script=Han}A-Za-z]+)*$/su)
/** One in Chinese characters alone; it may still be typed. */
export const isHanName = matches(/^\p{Script=Han}+(\xB7\p{Script=Han}*)*$/u)
/**
 * Some keyboards end a name with a blank, and have another dot for names such as 买买提·艾力. Only between the words of
 * names such as John Smith a blank belongs.
 */
export const tidyName = (name: string) =>
  name
    .trim()
    .replace(/[•‧・]/g, '·')
    .replace(/([\p{Script=Han}\xB7])\s+|\s+(?=[\p{Script=Han}\xB7])/gu, '$1')
    .replace(/\s+/g, ' ')
/** What of a typed name is one in Chinese characters. */
export const hanName = (name: string) => tidyName(name).replace(/[^\p{Script=Han}\xB7]|^\xB7+/gu, '')
/** Contacts hand over a mobile number with blanks, unseen marks and the country's code, some keyboards in wide digits. */
export function tidyPhone(text: string) {
  const digits = text
    .normalize('NFKC')
    .replace(/[\s\u202a-\u202e-]/g, '')
    .replace(/^\+86/, '')
  return isMobile(digits) ? digits : text
}
/** Some keyboards write wide digits, and people set thousands apart. A comma that may be a decimal point stays. */
export const tidyNumber = (text: string) => text.normalize('NFKC').replace(/\s|,(?=\d{3}(?!\d))/g, '')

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

function breaks(value: unknown, rule: FormRule) {
  return !(rule.passNull && isMissing(value)) && ruleValidators[rule.type]?.(value, rule) === false
}

/** The first rule that the value breaks. */
export const failingRule = (value: unknown, rules: FormRule[]) => rules.find((rule) => breaks(value, rule))
