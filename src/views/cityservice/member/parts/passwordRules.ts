import { hasConfig } from '@/core/hasConfig'
import type { FormRule } from '@/utils/validate'
import { continuousString, repeatString, stringAsStrong, stringAsWeak } from '@/utils/validateUtils'

export const rule = (validate: (value: string) => unknown, errorMessage: string): FormRule => ({
  type: 'customRule',
  validate: (value) => validate(String(value ?? '')),
  errorMessage,
})

const without = (sign: string) => rule((password) => !password.includes(sign), `密码中不能包含'${sign}'。`)

const strong = rule(
  stringAsStrong,
  '密码中应包含至少一个大写字母，一个小写字母，一个数字，一个特殊字符；最短长度为10个字符。',
)
const medium = rule(stringAsWeak, '密码中应包含包括至少一个大写字母，一个小写字母，一个数字；最短长度为8个字符。')
const plain = [
  rule(continuousString, '密码中不能含有连续内容，如：123或ABC等。'),
  rule(repeatString, '密码中不能含有连续重复内容，如：111或BBB等。'),
]

const levels: Record<string, FormRule[]> = {
  高: [strong, ...plain],
  中: [medium, ...plain],
  低: [rule(({ length }) => length >= 6, '密码最短长度为6个字符。')],
}

/** What this deployment asks of a new password. */
export const passwordRules = (): FormRule[] => [
  without('+'),
  without('-'),
  ...(levels[hasConfig.value.passwordVerification] ?? []),
]
