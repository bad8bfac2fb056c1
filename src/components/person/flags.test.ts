/*
 * Checks how a yes/no answer rules the fields that hang on it: `ifNo` while the form is being
 * filled in, `settled` once the record is sent. The first test changes one record throughout,
 * since what was put away is kept by object, so each call goes on from the state the last one
 * left.
 */
import { expect, test } from 'vitest'
import { text, yesNo } from '@/components/form/rowKinds'
import { ifNo, settled, unlessNo } from './flags'

test('what a slip to "否" has emptied comes back with "是", unless something else stands there', () => {
  const { changed } = ifNo('isCrimeHistory', { crimeInfo: '' })
  const record = { isCrimeHistory: '1', crimeInfo: '盗窃' }
  const answer = (isCrimeHistory: string, more = {}) => {
    changed(Object.assign(record, { isCrimeHistory }, more))
    return record.crimeInfo
  }
  // The second "否" finds the field empty already and must keep the 盗窃 that the first put away, or
  // "是" would bring back nothing.
  expect([answer('0'), answer('0'), answer('1')]).toEqual(['', '', '盗窃'])
  expect([answer('0'), answer('1', { crimeInfo: '诈骗' })]).toEqual(['', '诈骗'])

  const times = ifNo('isMakeTrouble', { makeTroubleTimes: 0 })
  const count = (isMakeTrouble: string, more = {}) =>
    times.changed(Object.assign(record, { isMakeTrouble }, more)).makeTroubleTimes
  // A history of 0 times is none.
  expect([count('1', { makeTroubleTimes: 0 }), count('0', { makeTroubleTimes: 2 }), count('0'), count('1')]).toEqual([
    '',
    0,
    0,
    2,
  ])
})

test('what tells more of a "是" isn\'t stored with a "否", whoever of two has said which; what had stood there stays', () => {
  const answer = yesNo('有无犯罪史', 'isCrimeHistory', ifNo('isCrimeHistory', { crimeInfo: '' }))
  const rows = [answer, text('犯罪情况', 'crimeInfo', unlessNo('isCrimeHistory'))]
  const stored = { isCrimeHistory: '0', crimeInfo: '盗窃' }
  const typed = { ...stored, crimeInfo: '诈骗' }
  // Here the text is what differs from `stored`, in the next case the answer; either is enough to
  // empty the closed field.
  expect(settled(rows, typed, stored)).toEqual({ ...stored, crimeInfo: '' })
  expect(settled(rows, stored, { ...stored, isCrimeHistory: '1' })).toEqual({ ...stored, crimeInfo: '' })
  expect(settled(rows, stored, stored)).toEqual(stored)
  // Some pages leave the field open.
  expect(settled([answer, text('犯罪情况', 'crimeInfo')], typed, stored)).toEqual(typed)
})
