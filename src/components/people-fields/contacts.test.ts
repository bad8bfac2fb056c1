/*
 * Checks the three-way merge of contact lists: as opened, as wanted here, and as stored now.
 */
import { expect, test } from 'vitest'
import { mergedContacts } from './contacts'

/**
 * One person per character, all with the same number, so a changed name can count as a correction.
 */
const list = (text: string) => [...text].map((name) => ({ name, phone: '1' }))

test.each([
  ['who colleagues took out or added stays so', '甲乙', '甲乙丙', '乙丁', '乙丁丙'],
  ['a correction keeps its place', '甲乙丙', '甲丁丙', '甲乙丙', '甲丁丙'],
  ['who takes the only place comes first', '甲', '乙', '甲丁', '乙丁'],
  ['somebody listed twice can be taken out once', '甲甲乙', '甲乙', '甲甲乙', '甲乙'],
])('%s', (_, before, wanted, now, expected) => {
  expect(mergedContacts(list(before), list(wanted), list(now))).toEqual(list(expected))
})

test('whose name one corrects and another the number is still a single person, who can be taken out', () => {
  const [first, last] = [
    { name: '乙', phone: '2' },
    { name: '丙', phone: '3' },
  ]
  const listed = (name: string, phone: string) => [first, { name, phone }, last]
  expect(mergedContacts(listed('甲', '1'), listed('丁', '1'), listed('甲', '4'))).toEqual(listed('丁', '4'))
  // The removal wins: 甲 is matched by name to the entry with number 4, which goes too.
  expect(mergedContacts(listed('甲', '1'), [first, last], listed('甲', '4'))).toEqual([first, last])
})
