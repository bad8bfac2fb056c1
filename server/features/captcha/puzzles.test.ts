// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import { encipher } from '../../../src/utils/encryption'
import { buildServer } from '../../core/server'
import { puzzlesOf } from './puzzles'

const gap = 120
// Each puzzle gets its gap at 120 here, the same number as `gap` above, so change the two
// together.
vi.mock('./picture', () => ({ drawPuzzle: () => ({ x: 120, picture: '', piece: '' }) }))
afterEach(() => void vi.useRealTimers())
const { draw, solves, proves } = puzzlesOf(buildServer([]).server)

/** Moves the piece there, as the app does; answers the proof that goes with a sign-in, if it is one. */
function answer(x: number | string, { token, secretKey } = draw(), key = secretKey) {
  const point = `{"x":${x},"y":5}`
  // Gives false for a refused answer, otherwise the text `token---point` under the same key, which
  // is what `proves` compares.
  return solves(token, encipher(point, key)) && encipher(`${token}---${point}`, key)
}

test('only a piece close to the gap solves a puzzle', () => {
  for (const x of [gap, gap - 5, gap + 5]) expect(answer(x)).toBeTruthy()
  // The quoted 120 and the negative number fail on their form, as only bare digits are read; 114
  // and 126 fail by one pixel.
  for (const x of [0, gap - 6, gap + 6, '"120"', -gap]) expect(answer(x)).toBe(false)
  expect(answer(gap, draw(), 'x'.repeat(16))).toBe(false)
  expect(solves('unknown', '')).toBe(false)
})

test('a puzzle takes one answer, and proves one sign-in', () => {
  const failed = draw()
  expect(answer(0, failed)).toBe(false)
  expect(answer(gap, failed)).toBe(false)

  const solved = draw()
  const proof = answer(gap, solved) as string
  expect(answer(gap, solved)).toBe(false)
  // The puzzle is solved, but a proof must repeat the very point that solved it, so x 1 does not
  // pass for 120.
  expect(proves(encipher(`${solved.token}---{"x":1,"y":5}`, solved.secretKey))).toBe(false)
  expect(proves(proof)).toBe(true)
  expect(proves(proof)).toBe(false)
})

test('puzzles and proofs end after some minutes', () => {
  vi.useFakeTimers()
  const old = draw()
  const proof = answer(gap) as string
  // Six minutes is one more than a puzzle lives.
  vi.advanceTimersByTime(6 * 60_000)
  expect(answer(gap, old)).toBe(false)
  expect(proves(proof)).toBe(false)
})
