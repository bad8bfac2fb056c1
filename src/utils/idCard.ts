/** Province-level codes of the national division table, and 91. */
const provinces = new Set(
  '11 12 13 14 15 21 22 23 31 32 33 34 35 36 37 41 42 43 44 45 46 50 51 52 53 54 61 62 63 64 65 71 81 82 91'.split(' '),
)
const hasProvince = (idCard: string) => provinces.has(idCard.slice(0, 2))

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

/** A number that a page shows back with stars in it. It can be kept, not looked up. */
export const isMasked = (idCard: unknown) => String(idCard ?? '').includes('*')

/** Fields that may show such a number again take it as it is; whether there is a number at all is another rule. */
export const idCardRule = {
  type: 'customRule',
  errorMessage: '身份证号不符合规范',
  passNull: true,
  validate: (value: unknown) => isMasked(value) || isIdCard(value),
}

/** What an ID number of 15 or 18 characters says of its holder. `birthday`: 00:00 UTC of that day, if there is such a day. */
export function readIdCard(idCard: string) {
  const digits = idCard.length === 15 ? `${idCard.slice(0, 6)}19${idCard.slice(6)}` : idCard
  const day = digits.slice(6, 14).replace(/(....)(..)(..)/, '$1-$2-$3')
  const birthday = Date.UTC(Number(day.slice(0, 4)), Number(day.slice(5, 7)) - 1, Number(day.slice(8)))
  // Of a number with letters or stars in it, nothing can be read.
  const exists = !Number.isNaN(birthday) && new Date(birthday).toISOString().startsWith(day)
  return { birthday: exists ? birthday : undefined, male: Number(digits[16]) % 2 === 1 }
}

const strictForm = /^[1-9](\d{7}(0\d|1[0-2])([0-2]\d|3[01])\d{3}|\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX])$/

/** What is wrong with a number: stricter on letters and milder on dates than the forms' own rule. */
export function idCardError(id: string, message = '身份证号格式错误') {
  if (isMasked(id)) return ''
  if (!strictForm.test(id)) return message
  if (!hasProvince(id)) return '地址编码错误'
  return id.length === 18 && id[17] !== idCardCheckCharacter(id) ? '校验位错误' : ''
}
