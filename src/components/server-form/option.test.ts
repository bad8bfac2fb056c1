/*
 * Checks that a reason is dropped when the newest answer no longer asks for it, and kept while it
 * does.
 */
import { expect, test } from 'vitest'
import { tornApart } from '@/utils/together'
import { togetherIn, withOthers } from './option'

test('a reason is not stored beside the answer of somebody else that asks for none, and whoever wrote it hears of that', () => {
  const form = { column: [{ prop: 'kind' }, { prop: 'why', displayField: 'kind', displayValue: '需整改' }] }
  const before = { kind: '需整改', why: '过期' }
  const now = { kind: '合格', why: '' }
  const entered = { ...before, why: '压力不足' }
  expect(tornApart(togetherIn(form), now, entered, (name) => name === 'why')).toContain('合格')
  // `why` is filled in but not asked for, so the empty text of `now` wins.
  expect(withOthers(form, before, { ...entered, kind: '合格' }, now)).toEqual(now)
  expect(withOthers(form, before, entered, before)).toEqual(entered)
})
