import { sameKey } from '@/components/choice/parts/entries'
import { emailPattern, type FormRule, isMissing } from '@/utils/validate'
import type { ServerFormColumn, ServerRule } from '../option'

const isEmpty = (value: unknown) => isMissing(value) || (Array.isArray(value) && !value.length)

// A key is a number here and a text there: of the types, only those that name a form of text are checked.
const forms = new Map([
  ['email', emailPattern],
  ['url', /^https?:\/\/\S+$/i],
  ['integer', /^-?\d+$/],
])

function patternOf({ pattern }: ServerRule) {
  // Of an expression that was kept as JSON, {} is left.
  if (!pattern || typeof pattern !== 'string') return undefined
  const [, source = pattern, flags] = /^\/(.+)\/([a-z]*)$/.exec(pattern) ?? []
  try {
    // With "g" a pattern would go on from where it last matched.
    return new RegExp(source, flags?.replace('g', ''))
  } catch {
    console.warn('a form has a pattern that cannot be read:', pattern)
    return undefined
  }
}

function sizeOf(value: unknown, type?: string) {
  if (typeof value === 'number' || type === 'number') return Number(value)
  return Array.isArray(value) ? value.length : String(value).length
}

function testOf(rule: ServerRule) {
  const { required, min = -Infinity, max = Infinity, len } = rule
  const patterns = [forms.get(rule.type ?? ''), patternOf(rule)].filter((pattern) => !!pattern)
  return (value: unknown) => {
    if (isEmpty(value)) return !required
    if (rule.whitespace && !String(value).trim()) return false
    const size = sizeOf(value, rule.type)
    return (
      size >= min &&
      size <= max &&
      (len === undefined || size === len) &&
      patterns.every((pattern) => pattern.test(String(value))) &&
      (!Array.isArray(rule.enum) || rule.enum.some((key) => sameKey(key, value)))
    )
  }
}

/** The server's rules as the form's own. They count in required fields only. */
export function rulesOf({ required, rules, label = '' }: ServerFormColumn): FormRule[] {
  if (!required) return []
  const given = Array.isArray(rules) ? rules.filter((rule) => !!rule) : []
  const missing = `${label}必须填写`
  return [...given, { required: true, message: missing }].map((rule) => ({
    type: 'customRule',
    errorMessage: rule.message || missing,
    validate: testOf(rule),
  }))
}
