/*
 * Pins down how a configured data app is read: ages, the text of a cell in each format, and which
 * searches and columns the phone offers. The configuration and the records arrive as JSON text, so
 * the tests build them that way.
 */
import { expect, test } from 'vitest'
import type { DataAppColumn, DataAppConfig } from '@/api/core/dataappconfig'
import { ageOn, cellText, readDataApp } from './dataApp'

// On the birthday itself the year counts, 2027 - 1990 = 37; one day short of it the age is 36.
test.each([
  ['2027-12-31', 0],
  ['2028-01-01', -1],
  ['1990-06-15', 37],
  ['1990-06-16', 36],
  ['1990-07-01', 36],
])('who was born on %s is %i', (day, age) => expect(ageOn(day, '2027-06-15')).toBe(age))

test.each<[DataAppColumn['format'], unknown, string]>([
  ['', 0, ''],
  ['date', '2027-01-02 10:20:30', '2027-01-02'],
  ['datetime', '2027-01-02 10:20:30', '2027-01-02 10:20'],
  ['num', '3.14159', '3.14'],
  ['num', 1200, '1200'],
  ['dept', 71, '杨柳社区'],
  ['json', '{"address":"人民路1号"}', '人民路1号'],
  ['json', '人民路', '人民路'],
  ['json', '{"lng":121}', ''],
  ['', [{ label: '正面.jpg', value: '/1.jpg' }, { originName: '说明.pdf' }], '正面.jpg,说明.pdf'],
])('a value in the format "%s"', (format, value, text) => {
  // A department comes as a number, 71, and its name is taken from the twin field with "$" before
  // the code.
  const appInfo = JSON.stringify({ field: value, $field: '杨柳社区' })
  expect(cellText({ appInfo }, { name: '', code: 'field', format, keyword: 'address' })).toBe(text)
})

test('what the phone lists and searches is what the configuration offers there', () => {
  const item = (code: string, type: string, appDisplay?: string) => ({ name: code, code, type, appDisplay })
  // "hidden" drops out by its display mark and "odd" by its type. Of the two left, the text search
  // becomes the keyword; `examineState` is in no item of this list.
  const search = [
    item('hidden', '关键字模糊查询', '是'),
    item('kind', '下拉选项', '显示'),
    item('title', '文本全等查询', '显示'),
    item('odd', '范围', '显示'),
  ]
  const config = {
    appCode: 'x',
    searchConfig: JSON.stringify({ default: { examine: 1 }, more: search }),
    listConfig: JSON.stringify({ more: [{ code: 'a' }, { code: 'b', appDisplay: 'yes' }] }),
  } as DataAppConfig
  const app = readDataApp(config)
  expect(app.parameters).toEqual({ kind: null, title: null, examineState: null })
  expect([app.keyword, app.columns.map(({ code }) => code)]).toEqual(['title', ['b']])
})
