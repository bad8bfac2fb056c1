import { expect, test } from 'vitest'
import { isTyped, openedIn } from './typed'

test('after a restart, what a save without an answer has stored is no longer unsent', () => {
  const kept = {
    form: '',
    fields: [
      [['remark'], '新'],
      [['special'], '1,2'],
    ] as [string[], string][],
    opened: [
      [['remark'], '旧'],
      [['special'], '1'],
    ] as [string[], string][],
  }
  expect(openedIn({ remark: '新', special: '1,3' }, kept)).toEqual([[['special'], '1']])
})

test.each([
  ['what the form had filled in stays unsent', undefined, true],
  ['what the record had held is no longer so once that is stored', '旧', false],
])('emptied before a restart, %s', (_, held, unsent) => {
  const kept = {
    form: '',
    fields: [[['name'], '']] as [string[], unknown][],
    opened: [[['name'], held]] as [string[], unknown][],
  }
  expect(isTyped([{ form: () => '', record: { name: '' }, before: () => ({ name: '' }), kept }])).toBe(unsent)
})
