import { randomInt } from 'node:crypto'
import { png } from './png'

const width = 310
const height = 155
const pieceWidth = 50

type Colour = readonly [number, number, number]

const rgb = (colour: number): Colour => [colour >> 16, (colour >> 8) & 255, colour & 255]

/** Sky from top to bottom, sun, the farthest and the nearest hill. */
const moods = [
  [0xffd0a0, 0xfff0dc, 0xfffae6, 0xf7b795, 0x965860],
  [0x82c4ec, 0xe2f4fc, 0xffe296, 0xa8d8be, 0x2c7a5c],
  [0x484a86, 0xf0a082, 0xffecc4, 0x8c689c, 0x302c5c],
].map((mood) => mood.map(rgb) as [Colour, Colour, Colour, Colour, Colour])

const mix = (below: Colour, above: Colour, share: number) =>
  below.map((value, channel) => value + (above[channel]! - value) * share) as unknown as Colour

/** How much of a pixel a shape covers, from the pixel's distance to the shape's edge (inside below 0). */
const cover = (distance: number) => Math.min(Math.max(0.5 - distance, 0), 1)

/** Hills under a sky, never twice the same. */
function landscape() {
  const [top, bottom, sun, far, near] = moods[randomInt(moods.length)]!
  const [sunX, sunY] = [randomInt(40, width - 40), randomInt(20, 60)]
  const ridges = [0, 1, 2, 3].map((nearness) => {
    const waves = [70, 31, 13].map((length) => ({ length, shift: randomInt(500), rise: length / 6 }))
    const level = 62 + nearness * 24
    return {
      colour: mix(far, near, nearness / 3),
      edge: (x: number) => waves.reduce((y, wave) => y + Math.sin((x + wave.shift) / wave.length) * wave.rise, level),
    }
  })
  return (x: number, y: number) => {
    const air = mix(mix(top, bottom, y / height), sun, cover(Math.hypot(x - sunX, y - sunY) - 16))
    return ridges.reduce((colour, ridge) => mix(colour, ridge.colour, cover(ridge.edge(x) - y)), air)
  }
}

/** Distance to the edge of the piece: a rounded square with a knob at the right and a notch at the top. */
function toEdge(x: number, y: number) {
  const square = Math.hypot(Math.max(Math.abs(x - 20) - 14, 0), Math.max(Math.abs(y - 20) - 14, 0)) - 4
  const knob = Math.hypot(x - 40, y - 21) - 8
  const notch = Math.hypot(x - 20, y - 4) - 8
  return Math.max(Math.min(square, knob), -notch)
}

const black: Colour = [0, 0, 0]
const white: Colour = [255, 255, 255]

/** A picture with a gap, the strip with the piece as high as the picture, and how far right the gap is. */
export function drawPuzzle() {
  const scene = landscape()
  const x = randomInt(pieceWidth + 20, width - pieceWidth)
  const y = randomInt(8, height - 50)
  const rim = (distance: number) => 0.8 * cover(Math.abs(distance) - 0.6)
  return {
    x,
    picture: png(width, height, (column, row) => {
      const distance = toEdge(column - x, row - y)
      const shaded = mix(scene(column, row), black, 0.5 * cover(distance))
      return [...mix(shaded, white, rim(distance)), 255]
    }),
    piece: png(pieceWidth, height, (column, row) => {
      const distance = toEdge(column, row - y)
      return [...mix(scene(column + x, row), white, rim(distance)), 255 * cover(distance - 0.5)]
    }),
  }
}
