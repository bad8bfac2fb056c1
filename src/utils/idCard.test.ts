/*
 * Checks which message an ID number gets, if any, and what birthday and sex are read from it.
 */
import { expect, test } from 'vitest'
import { idCardError, readIdCard } from './idCard'

test.each([
  ['153002199001010016', undefined, ''],
  ['11010519491231002X', undefined, ''],
  ['11010519491231002x', undefined, '身份证号格式错误'],
  ['1530**********0016', undefined, ''],
  ['153002900101001', undefined, ''],
  ['', undefined, '身份证号格式错误'],
  ['153', '请填写身份证号', '请填写身份证号'],
  ['993002199001010016', '请填写身份证号', '地址编码错误'],
  ['153002199001010017', undefined, '校验位错误'],
])('ID number %s with the text %s: "%s"', (id, message, error) => {
  expect(idCardError(id, message)).toBe(error)
})

// With 15 characters, "19" goes in before the year and the last digit tells the sex: 3 is odd, so
// male, 4 is not. 30 February would roll over into March, so no birthday is given.
test.each([
  ['11010519491231002X', '1949-12-31', false],
  ['153002900228003', '1990-02-28', true],
  ['153002900228004', '1990-02-28', false],
  ['153002900230004', undefined, false],
])('%s was born on %s, male: %s', (id, day, male) => {
  expect(readIdCard(id)).toEqual({ birthday: day && Date.parse(day), male })
})
