import { expect, test } from 'vitest'
import { ifNo } from './flags'

test('what a slip to "否" has emptied comes back with "是", unless something else stands there', () => {
  const { changed } = ifNo('isCrimeHistory', { crimeInfo: '' })
  const record = { isCrimeHistory: '1', crimeInfo: '盗窃' }
  const answer = (isCrimeHistory: string, more = {}) => {
    changed(Object.assign(record, { isCrimeHistory }, more))
    return record.crimeInfo
  }
  expect([answer('0'), answer('0'), answer('1')]).toEqual(['', '', '盗窃'])
  expect([answer('0'), answer('1', { crimeInfo: '诈骗' })]).toEqual(['', '诈骗'])
})
