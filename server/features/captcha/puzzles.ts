import { randomBytes } from 'node:crypto'
import { decrypt } from '../../../src/utils/encryption'
import { drawPuzzle } from './picture'

const lifetime = 5 * 60_000
/** Pixels beside the gap that still count. */
const tolerance = 5

interface Puzzle {
  x: number
  secretKey: string
  until: number
  /** What a sign-in has to show, once the puzzle is solved. */
  proof?: string
}

/** By token. Where a gap is never leaves this machine but in the picture. */
const puzzles = new Map<string, Puzzle>()

function read(text: string, { secretKey }: Puzzle) {
  try {
    return decrypt(text, secretKey)
  } catch {
    return ''
  }
}

export function newPuzzle() {
  for (const [token, { until }] of puzzles) if (until < Date.now()) puzzles.delete(token)
  const { x, picture, piece } = drawPuzzle()
  const token = randomBytes(16).toString('hex')
  const secretKey = randomBytes(8).toString('hex')
  puzzles.set(token, { x, secretKey, until: Date.now() + lifetime })
  return { originalImageBase64: picture, jigsawImageBase64: piece, token, secretKey }
}

/** A puzzle takes one answer: a wrong one ends it. */
export function solves(token: string, answer: string): boolean {
  const puzzle = puzzles.get(token)
  if (!puzzle || puzzle.proof || puzzle.until < Date.now()) return false
  const point = read(answer, puzzle)
  const x = Number(/^\{"x":(\d+),"y":5\}$/.exec(point)?.[1] ?? -Infinity)
  if (Math.abs(x - puzzle.x) <= tolerance) puzzle.proof = `${token}---${point}`
  else puzzles.delete(token)
  return puzzle.proof !== undefined
}

/** Whether this text proves a solved puzzle. It does so once. */
export function proves(text: string): boolean {
  const found = [...puzzles].find(([, puzzle]) => puzzle.proof && puzzle.proof === read(text, puzzle))
  if (!found) return false
  puzzles.delete(found[0])
  return found[1].until > Date.now()
}
