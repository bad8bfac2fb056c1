/*
 * Tests plain and expiring storage against `localStorage`, with faked time and a store that
 * refuses to write.
 */
import { expect, it, vi } from 'vitest'
import { expiring, storage } from './storage'

it('forgets a value when its time is over', () => {
  vi.useFakeTimers()
  expiring.set('a', 1, 60)
  expiring.set('b', 'x')
  vi.advanceTimersByTime(59_000)
  expect(expiring.get('a')).toBe('1')
  // At exactly 60 s the end counts as reached, since `get` compares with `<=`. That read also
  // removes `a` and `a__expires`, so only `b` is left below.
  vi.advanceTimersByTime(1000)
  expect([expiring.get('a'), expiring.get('b')]).toEqual(['', 'x'])
  expect(Object.keys(localStorage)).toEqual(['b'])
  vi.useRealTimers()
})

it('keeps what a full phone does not take until the app ends, and never the value of before', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  storage.set('token', 'old')
  const { getItem, removeItem } = localStorage
  const setItem = () => {
    throw new DOMException('', 'QuotaExceededError')
  }
  // Reading and removing still work, bound to the real store because they fail on another
  // receiver; only writing throws.
  const full = { getItem: getItem.bind(localStorage), removeItem: removeItem.bind(localStorage), setItem }
  vi.stubGlobal('localStorage', full)
  storage.set('token', 'new')
  expect([storage.get('token'), localStorage.getItem('token')]).toEqual(['new', null])
  vi.unstubAllGlobals()
  storage.remove('token')
  expect(storage.get('token')).toBe('')
})
