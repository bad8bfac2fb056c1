import { showToast } from '@/platform/feedback'
import { breaks, emailPattern, type FormRule, isMissing, matches, type RuleValidator, ruleValidators } from './validate'

/** Checks for pages that test what was typed by hand, beside or in place of their form's own. */

export { continuousString, repeatString, stringAsStrong, stringAsWeak } from './passwordRules'
export { isIdCard } from './validate'

type Text = string | number | null | undefined

export const isEmpty = (text: Text) => !String(text ?? '').trim()
export const isNullOrEmpty = isMissing
export const isMobile = matches(/^1[3-9]\d{9}$/)
/** A mobile number, or a fixed line with its area code and a hyphen. */
export const isPhone = matches(/^(0\d{2,3}-\d{7,8}|1[3-9]\d{9})$/)
export const isEmail = matches(emailPattern)
export const isInteger = matches(/^[-+]?\d+$/)
export const isDouble = matches(/^[-+]?\d+(\.\d+)?$/)
export const isNumber = isDouble
export const isPositiveInteger = matches(/^\d+$/)

/** A personal name; the parts of a name from another language are joined by a middle dot. */
export const chinese = matches(/^(?!\s|.*\s$)[\p{Script=Han}A-Za-z\s]+(\xB7[\p{Script=Han}A-Za-z]+)*$/su)
/** One in Chinese characters alone; it may still be typed. */
export const isHanName = matches(/^\p{Script=Han}+(\xB7\p{Script=Han}*)*$/u)
/** Some keyboards end a name with a blank, and have another dot for names such as 买买提·艾力. */
export const tidyName = (name: string) => name.replace(/\s/g, '').replace(/[•‧・]/g, '·')
/** Contacts hand over a mobile number with blanks, unseen marks and the country's code. */
export function tidyPhone(text: string) {
  const digits = text.replace(/[\s\u202a-\u202e-]/g, '').replace(/^\+86/, '')
  return isMobile(digits) ? digits : text
}

export interface ValidationRule extends Pick<FormRule, 'checkRule' | 'passNull' | 'validate'> {
  /** Key of the value in the form. */
  name: string
  checkType: string
  errorMsg: string
}

/** The keys are part of the pages' vocabulary and stay as they are spelled. */
export const validateType = {
  REQURE: 'require',
  REG: 'regular',
  MOBILE: 'mobilePhone',
  PHONTE: 'fixedPhone',
  IDCARD: 'idCard',
  CHINESE: 'chinese',
  EMAIL: 'email',
  INTEGER: 'int',
  DOUBLE: 'double',
  DATE: 'date',
  DATETIME: 'dateTime',
  TIME: 'time',
  STRING: 'replace',
  INPUTTEL: 'inputTel',
  CUSTOMRULE: 'customRule',
} as const

/** The text of the first rule that the form breaks. An incomplete rule ends the list. */
export function firstError(form: object, rules: ValidationRule[], validators = ruleValidators) {
  for (const rule of rules) {
    if (!rule.name || !rule.checkType || !rule.errorMsg) return undefined
    const value = Object.hasOwn(form, rule.name) ? (form as Record<string, unknown>)[rule.name] : undefined
    if (breaks(value, { ...rule, type: rule.checkType }, validators)) return rule.errorMsg
  }
}

const between: RuleValidator = (value, rule) => isNumber(value) && !!ruleValidators.between?.(value, rule)

/** Shows the text of the first broken rule; true when there is none. */
export function validate(form: object, rules: ValidationRule[]) {
  const error = firstError(form, rules, { ...ruleValidators, between })
  if (error) showToast({ text: error, duration: 2000 })
  return !error
}
