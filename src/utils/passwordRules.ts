import { type FormRule, matches } from './validate'

type Text = string | number | null | undefined

const codes = (text: Text) => Array.from(String(text ?? ''), (character) => character.charCodeAt(0))

/** Holds no three characters that follow each other, such as 123 or abc. */
const continuousString = (text: Text) =>
  codes(text).every((code, index, all) => all[index + 1] !== code + 1 || all[index + 2] !== code + 2)

/** Holds no three equal characters in a row. */
const repeatString = (text: Text) =>
  codes(text).every((code, index, all) => all[index + 1] !== code || all[index + 2] !== code)

const stringAsStrong = matches(/^(?=.*?[A-Z])(?=.*?[a-z])(?=.*?[0-9])(?=.*?[^\w\s]).{10,}$/)
const stringAsWeak = matches(/^(?=.*[A-Z])(?=.*[a-z])(?=.*[0-9])[A-Za-z0-9_]{8,}$/)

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
const varied = [
  rule(continuousString, '密码中不能含有连续内容，如：123或ABC等。'),
  rule(repeatString, '密码中不能含有连续重复内容，如：111或BBB等。'),
]

const levels: Record<string, FormRule[]> = {
  高: [strong, ...varied],
  中: [medium, ...varied],
  低: [rule(({ length }) => length >= 6, '密码最短长度为6个字符。')],
}

/** So many characters can be typed to sign in. */
export const longestPassword = 32
const typable = rule(({ length }) => length <= longestPassword, `密码最长${longestPassword}个字符。`)

/** What a new password has to be, by the strength that a deployment asks for. */
export const passwordRules = (strength: string): FormRule[] => [
  without('+'),
  without('-'),
  ...(levels[strength] ?? []),
  typable,
]
