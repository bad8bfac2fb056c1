/*
 * Runs the masks over a table of texts, then over empty values.
 */
import { expect, test } from 'vitest'
import { masks } from './maskUtils'

// '110' is shorter than the 3 + 4 characters kept, so it returns whole; '6612345' has exactly 7,
// so one fewer stays at either end.
test.each([
  ['tmPhone', '13800138000', '138****8000'],
  ['tmPhone', 13800138000, '138****8000'],
  ['tmPhone', '6612345', '66****345'],
  ['tmPhone', '110', '110'],
  ['tmIdCard', '153002199001010016', '1530************16'],
  ['tmIdCard', '153002900101001', '1530************01'],
  ['tmName', ' 林晓雯 ', '林*雯'],
  ['tmName', '欧阳慧敏', '欧*敏'],
  ['tmName', '秦岚', '秦*'],
  ['tmName', '𠮷田', '𠮷*'],
  ['tmName', '秦', '秦'],
] as const)('%s of %s', (kind, text, masked) => {
  expect(masks[kind](text)).toBe(masked)
})

test('nothing stays nothing', () => {
  for (const mask of Object.values(masks))
    expect([mask(''), mask(null), mask(undefined)]).toEqual(['', null, undefined])
})
