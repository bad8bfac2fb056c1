import { showToast } from '@/platform/feedback'
import { matches } from './validate'
import { firstError, type ValidationRule } from './validateUtils'

/** The rule list of `validateUtils` for pages that show the last error themselves. */

export { isIdCard } from './validate'
export { validateType, type ValidationRule } from './validateUtils'

export const isPhone = matches(/^1\d{10}$/)

/** The text of the last failure; a later success leaves it. */
export let validateError = ''

export function validate(form: object, rules: ValidationRule[]) {
  const error = firstError(form, rules)
  if (!error) return true
  validateError = error
  showToast({ text: error, duration: 2000 })
  return false
}
