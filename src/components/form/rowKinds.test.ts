/*
 * Checks two helpers through the rows they build: which starting values `blank` collects, and
 * which message a masked ID number gets.
 */
import { expect, test } from 'vitest'
import { failingRule, type FormRule } from '@/utils/validate'
import { count, date, maskedIdCard, text, yesNo } from './rowKinds'
import { blank, type FormLine } from './rows'

interface Person {
  name: string
  idcard: string
  birthday: string | null
  married: string
  children: number
  rooms: number
}

test('a new record holds every field of its form', () => {
  // `yesNo` brings '0' and `count` 0 until `{ start: 1 }` replaces it; the heading and the last
  // row have no `prop`, so they add no key.
  const rows: FormLine<Person>[] = [
    { heading: '个人信息' },
    text('姓名', 'name'),
    date('出生日期', 'birthday'),
    yesNo('已婚', 'married'),
    count('子女', 'children', '人'),
    count('房间', 'rooms', '间', { start: 1 }),
    { label: '说明', text: () => '仅供参考' },
  ]
  expect(blank(rows)).toEqual({ name: '', birthday: null, married: '0', children: 0, rooms: 1 })
})

test.each([
  ['153002199001010016', undefined],
  ['1530************16', undefined],
  ['', undefined],
  ['15300219900101', '身份证号格式错误'],
  ['993002199001010016', '地址编码错误'],
  ['153002199001010017', '校验位错误'],
])('of the ID number "%s" the form says %s', (idcard, error) => {
  const { rules } = maskedIdCard<Person>('身份证号', 'idcard')
  // Each rule fails on its own message only, so no number breaks two.
  expect(failingRule(idcard, rules as FormRule[])?.errorMessage).toBe(error)
})
