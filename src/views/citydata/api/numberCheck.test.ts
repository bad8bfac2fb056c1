/*
 * Runs the ID and phone checks with their real toasts: each case compares the answer with the text
 * left in `shown.toast`, where no toast means that the number passed.
 */
import { beforeEach, expect, test } from 'vitest'
import { shown } from '@/platform/feedback'
import { readIdCard } from '@/utils/idCard'
import { checkPhone, IdentityCodeValid } from './numberCheck'

// `shown` is shared by all tests here; a toast left by one case would fail the next that expects
// none.
beforeEach(() => (shown.toast = undefined))

test.each([
  ['153002199001010016', undefined, ''],
  ['11010519491231002X', undefined, ''],
  ['11010519491231002x', undefined, '身份证号格式错误'],
  ['1530**********0016', undefined, ''],
  ['153002900101001', undefined, ''],
  ['', undefined, '身份证号格式错误'],
  [null, '请填写身份证号', '请填写身份证号'],
  ['993002199001010016', '请填写身份证号', '地址编码错误'],
  ['153002199001010017', undefined, '校验位错误'],
])('ID number %s with the text %s: "%s"', (id, message, error) => {
  expect(IdentityCodeValid(id, message)).toBe(!error)
  expect(shown.toast?.text ?? '').toBe(error)
})

test('a phone number has eleven digits, the second from 3 to 9', () => {
  expect([checkPhone('19800000001'), checkPhone(13800000001)]).toEqual([true, true])
  expect(shown.toast).toBeUndefined()
  expect(checkPhone('12800000001')).toBe(false)
  expect(shown.toast).toEqual({ text: '手机号码有误，请重填' })
})

// In '153002900228003' the digits 900228 give the birthday and the odd last digit a male. 30
// February gives no birthday, yet the sex is still read.
test.each([
  ['11010519491231002X', '1949-12-31', false],
  ['153002900228003', '1990-02-28', true],
  ['153002900228004', '1990-02-28', false],
  ['153002900230004', undefined, false],
])('%s was born on %s, male: %s', (id, day, male) => {
  expect(readIdCard(id)).toEqual({ birthday: day && Date.parse(day), male })
})
