import { hasProvince, idCardCheckCharacter, isIdCard, isMissing } from './validate'

/** A number that a page shows back with stars in it. It can be kept, not looked up. */
export const isMasked = (idCard: unknown) => String(idCard ?? '').includes('*')

/** Fields that may show such a number again take it as it is; whether there is a number at all is another rule. */
export const idCardRule = {
  type: 'customRule',
  errorMessage: '身份证号不符合规范',
  validate: (value: unknown) => isMissing(value) || isMasked(value) || isIdCard(value),
}

/** What an ID number of 15 or 18 characters says of its holder. `birthday`: 00:00 UTC of that day, if there is such a day. */
export function readIdCard(idCard: string) {
  const digits = idCard.length === 15 ? `${idCard.slice(0, 6)}19${idCard.slice(6)}` : idCard
  const day = digits.slice(6, 14).replace(/(....)(..)(..)/, '$1-$2-$3')
  const birthday = Date.UTC(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1, Number(day.slice(8)))
  const exists = new Date(birthday).toISOString().startsWith(day)
  return { birthday: exists ? birthday : undefined, male: Number(digits[16]) % 2 === 1 }
}

const idCardForm = /^[1-9](\d{7}(0\d|1[0-2])([0-2]\d|3[01])\d{3}|\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX])$/

/** What is wrong with a number: stricter on letters and milder on dates than the forms' own rule. */
export function idCardError(id: string, message = '身份证号格式错误') {
  if (isMasked(id)) return ''
  if (!idCardForm.test(id)) return message
  if (!hasProvince(id)) return '地址编码错误'
  return id.length === 18 && id[17] !== idCardCheckCharacter(id) ? '校验位错误' : ''
}
