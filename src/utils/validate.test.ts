/*
 * Runs the rule table, the hand-written checks and the tidying of names against values that must
 * pass and values that must fail. The parameter of a row reaches its validator as `checkRule`, so
 * one type can stand in several rows with other bounds.
 */
import { expect, test } from 'vitest'
import { chinese, failingRule, isHanName, ruleValidators, tidyName } from './validate'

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
  // Filtering keeps the misjudged values, so a failure shows which ones they are and not merely
  // that one exists.
  expect(passing.filter((value) => !test(value, { checkRule }))).toEqual([])
  // `customRule` gets no `validate` here and so fails even 'x'. For 'a,10' the low bound becomes
  // NaN, and no comparison with NaN holds, so 5 fails too.
  expect(failing.filter((value) => test(value, { checkRule }))).toEqual([])
})

test('a rule of an unknown type passes', () => {
  // 'string' has no validator, so its result is undefined and not false; the search goes on to
  // `require`, which '' breaks.
  expect(failingRule('', [{ type: 'string' }, { type: 'require' }])).toEqual({ type: 'require' })
})

// '买买提·' fails `chinese`, which wants letters after a dot, but passes `isHanName`, which accepts a
// name still being typed.
test.each<[(text: string) => boolean, string[], string[]]>([
  [chinese, ['张三', '张 三', '买买提·艾力', '𠮷㐂'], [' 张三', '张三 ', '买买提·', '张3', '']],
  [(text) => isHanName(tidyName(text)), ['𠮷㐂 ', '买买提•艾力', '买买提·'], ['Smith', '张3', '']],
])('hand-written check %#', (check, passing, failing) => {
  expect(passing.filter((text) => !check(text))).toEqual([])
  expect(failing.filter(check)).toEqual([])
})

// A blank beside a Han character or a middle dot goes; between Latin words a run of blanks shrinks
// to one.
test.each([
  ['欧 阳 娜 ', '欧阳娜'],
  ['买买提 • 艾力', '买买提·艾力'],
  [' John  Smith ', 'John Smith'],
])('the name %j is kept as %j', (typed, kept) => expect(tidyName(typed)).toBe(kept))
