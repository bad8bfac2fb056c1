import { expect, test } from 'vitest'
import { openedIn } from './typed'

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
