import { beforeEach, describe, expect, test } from 'vitest'
import { shown } from '@/platform/feedback'
import { failingRule, ruleValidators } from './validate'
import * as rules from './validateRules'
import * as utils from './validateUtils'

// [rule type, its parameter, what passes, what fails]
const table: [string, string | number | undefined, unknown[], unknown[]][] = [
  ['require', undefined, [0, false, ' ', []], [undefined, null, '', '[]']],
  ['regular', '^a+$', ['aa'], ['ab', undefined]],
  ['email', undefined, ['li.si-1@mail.example.cn'], ['li@mail', 'li si@mail.cn', null]],
  ['fixedPhone', undefined, ['12000000000', 13800138000], ['1380013800', '23800138000']],
  [
    'idCard',
    undefined,
    ['11010519491231002X', '11010519491231002x', '110105491231002'],
    ['110105194912310021', '991105194912310021', '1101054912310021', '110105491331002', undefined],
  ],
  ['chinese', undefined, ['张三', '阿依古丽·买买提'], ['Sun', '张3', undefined]],
  ['int', undefined, ['', '-', '+12'], ['1.5', undefined]],
  ['double', undefined, ['1.5', 3], ['', '-', '1.']],
  ['date', undefined, ['2024-3-5', '2024/03/05'], ['2024-03/05', '20240305']],
  ['dateTime', undefined, ['2024-03-05 1:02:03'], ['2024-03-05']],
  ['inputTel', undefined, ['0551-12345678', '13800138000'], ['12800138000', '0551-1', undefined]],
  ['zipcode', undefined, ['230000'], ['23000']],
  ['in', 'a,b', ['c', undefined], ['a']],
  ['in', '', [], ['a']],
  ['same', '5', [5], ['6', undefined]],
  ['notsame', 5, ['6', undefined], ['5']],
  ['between', '0,10', ['', 0, '10'], [11, 'x', undefined]],
  ['between', 'a,10', [], [5]],
  ['betweenD', '1,99', ['5', 99], [0, 100]],
  ['betweenF', '0,100', ['12.5'], ['5', '12', '123']],
  ['customRule', undefined, [], ['x']],
]

test.each(table)('%s (%s)', (type, checkRule, passing, failing) => {
  const test = ruleValidators[type]!
  expect(passing.filter((value) => !test(value, { checkRule }))).toEqual([])
  expect(failing.filter((value) => test(value, { checkRule }))).toEqual([])
})

test('a rule of an unknown type passes', () => {
  expect(failingRule('', [{ type: 'string' }, { type: 'require' }])).toEqual({ type: 'require' })
})

test.each<[(text: string) => boolean, string[], string[]]>([
  [utils.chinese, ['张三', '张 三', '买买提·艾力', '𠮷㐂'], [' 张三', '张三 ', '买买提·', '张3', '']],
  [(text) => utils.isHanName(utils.tidyName(text)), ['𠮷㐂 ', '买买提•艾力', '买买提·'], ['Smith', '张3', '']],
  [utils.continuousString, ['12ab', 'cba', '135'], ['x123', 'ABC']],
  [utils.repeatString, ['1122'], ['a111']],
  [utils.stringAsStrong, ['Abcdefgh1!'], ['Abcdefg1!', 'Abcdefgh1 ', 'abcdefgh1!']],
  [utils.stringAsWeak, ['Abcdefg1'], ['Abcdefg1!', 'abcdefg1']],
  [utils.isPhone, ['0551-1234567', '13000000000'], ['12000000000', '05511234567']],
])('hand-written check %#', (check, passing, failing) => {
  expect(passing.filter((text) => !check(text))).toEqual([])
  expect(failing.filter(check)).toEqual([])
})

describe('rule lists', () => {
  beforeEach(() => (shown.toast = undefined))
  const name = { name: 'name', checkType: 'require', errorMsg: '请填写姓名' }
  const age = { name: 'age', checkType: 'between', checkRule: '0,120', errorMsg: '年龄有误' }

  test('only the first failure is shown, and remembered', () => {
    expect(rules.validate({ age: 200 }, [name, age])).toBe(false)
    expect(shown.toast?.text).toBe('请填写姓名')
    expect(rules.validate({ name: '张三', age: 20 }, [name, age])).toBe(true)
    expect(rules.validateError).toBe('请填写姓名')
  })

  test('skipped rules and incomplete lists', () => {
    expect(utils.validate({ age: '' }, [{ ...age, passNull: true }])).toBe(true)
    expect(utils.validate({}, [{ ...name, checkType: 'mobilePhone' }])).toBe(true)
    expect(utils.validate({}, [{ ...name, errorMsg: '' }, name])).toBe(true)
  })

  test('an empty text is a number for one of the two only', () => {
    expect([utils.validate({ age: '' }, [age]), rules.validate({ age: '' }, [age])]).toEqual([false, true])
  })
})
