import { expect, test } from 'vitest'
import { yesNo } from '@/components/form/rowKinds'
import { ifNo, settled } from './flags'

test('what a slip to "否" has emptied comes back with "是", unless something else stands there', () => {
  const { changed } = ifNo('isCrimeHistory', { crimeInfo: '' })
  const record = { isCrimeHistory: '1', crimeInfo: '盗窃' }
  const answer = (isCrimeHistory: string, more = {}) => {
    changed(Object.assign(record, { isCrimeHistory }, more))
    return record.crimeInfo
  }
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

test('what was typed for a "是" isn\'t stored with the "否" of a colleague; what had stood there stays', () => {
  const rows = [yesNo('有无犯罪史', 'isCrimeHistory', ifNo('isCrimeHistory', { crimeInfo: '' }))]
  const stored = { isCrimeHistory: '0', crimeInfo: '盗窃' }
  expect(settled(rows, { ...stored, crimeInfo: '诈骗' }, stored)).toEqual({ ...stored, crimeInfo: '' })
  expect(settled(rows, stored, stored)).toEqual(stored)
})
