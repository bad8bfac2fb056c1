/*
 * Runs a transfer that nothing but its abort signal can end, under faked time.
 */
import { expect, test, vi } from 'vitest'
import { whileMoving } from './whileMoving'

test('a slow transfer may take long, a dead one ends after a minute', async () => {
  vi.useFakeTimers()
  let move!: () => void
  const ended = vi.fn()
  const transfer = whileMoving(undefined, (signal, moved) => {
    move = moved
    return new Promise((_, reject) => signal.addEventListener('abort', () => reject(new Error('dead'))))
  }).catch(ended)
  // Five pauses of 59 s make 295 s in all, yet each `move` starts the 60 s anew.
  for (let minute = 0; minute < 5; minute++) {
    await vi.advanceTimersByTimeAsync(59_000)
    move()
  }
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ended).toHaveBeenCalledOnce()
  await transfer
  vi.useRealTimers()
})
