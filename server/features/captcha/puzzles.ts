import { randomBytes } from 'node:crypto'
import { decrypt } from '../../../src/utils/encryption'
import type { Server } from '../../core/server'
import { drawPuzzle } from './picture'

const lifetime = 5 * 60_000
/** Pixels beside the gap that still count. */
const tolerance = 5

interface Puzzle {
  token: string
  x: number
  secretKey: string
  until: number
  /** What a sign-in has to show, once the puzzle is solved. */
  proof?: string
}

function read(text: string, { secretKey }: Puzzle) {
  try {
    return decrypt(text, secretKey)
  } catch {
    return ''
  }
}

/** Where a gap is never leaves this machine but in the picture. */
export function puzzlesOf(server: Pick<Server, 'table'>) {
  const puzzles = server.table<Puzzle>('captchas')
  puzzles.outlastsRefusal = true
  const forget = (over: (puzzle: Puzzle) => boolean) => {
    puzzles.rows = puzzles.rows.filter((puzzle) => !over(puzzle))
  }

  return {
    draw() {
      forget(({ until }) => until < Date.now())
      const { x, picture, piece } = drawPuzzle()
      const token = randomBytes(16).toString('hex')
      const secretKey = randomBytes(8).toString('hex')
      puzzles.add({ token, x, secretKey, until: Date.now() + lifetime })
      return { originalImageBase64: picture, jigsawImageBase64: piece, token, secretKey }
    },

    /** A puzzle takes one answer: a wrong one ends it. */
    solves(token: string, answer: string): boolean {
      const puzzle = puzzles.rows.find((one) => one.token === token)
      if (!puzzle || puzzle.proof || puzzle.until < Date.now()) return false
      const point = read(answer, puzzle)
      const x = Number(/^\{"x":(\d+),"y":5\}$/.exec(point)?.[1] ?? -Infinity)
      if (Math.abs(x - puzzle.x) <= tolerance) puzzle.proof = `${token}---${point}`
      else forget((one) => one === puzzle)
      return puzzle.proof !== undefined
    },

    /** Whether this text proves a solved puzzle. It does so once. */
    proves(text: string): boolean {
      const found = puzzles.rows.find((puzzle) => puzzle.proof && puzzle.proof === read(text, puzzle))
      forget((one) => one === found)
      return found !== undefined && found.until > Date.now()
    },
  }
}
