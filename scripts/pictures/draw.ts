import { glyph } from './glyphs.ts'

/** One picture: its file under public/static, its size in pixels and what is drawn on that size. */
export interface Picture {
  file: string
  width: number
  height: number
  drawing: string
}

/** Where the stand-in server keeps the pictures of the sample city, seen from public/static. */
export const sampleFolder = '../../server/features/pictures/sample'

/** Calm tones around the theme colour; the first of a pair is the lighter. */
export const tones = {
  orange: ['#f58440', '#ce4b00'],
  amber: ['#ffc64d', '#f29a05'],
  red: ['#ff8a75', '#e2483d'],
  pink: ['#ff9db0', '#e0527a'],
  purple: ['#a78cf5', '#7355dd'],
  blue: ['#6aa8fb', '#2f6fe4'],
  sky: ['#66c5ee', '#1e93cc'],
  teal: ['#56cdb8', '#11998e'],
  green: ['#6fce8d', '#26a05a'],
  grey: ['#b3bac6', '#7b8494'],
} as const
export type Tone = keyof typeof tones

let last = 0

/** Defines a gradient where it is used and answers its name. */
export function gradient(colours: readonly string[], direction: 'down' | 'across' | 'slant' = 'slant') {
  const id = `g${++last}`
  const [x, y] = { down: [0, 1], across: [1, 0], slant: [1, 1] }[direction]
  const stops = colours.map(
    (colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`,
  )
  return {
    is: `<defs><linearGradient id="${id}" x2="${x}" y2="${y}">${stops.join('')}</linearGradient></defs>`,
    fill: `url(#${id})`,
  }
}

export const box = (x: number, y: number, w: number, h: number, fill: string, r = 0) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"/>`
export const dot = (x: number, y: number, r: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`
export const oval = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`
export const shape = (d: string, fill: string) => `<path d="${d}" fill="${fill}"/>`
export const line = (d: string, colour: string, width: number) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
export const at = (x: number, y: number, size: number, drawing: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${drawing}</g>`
export const faint = (opacity: number, drawing: string) => `<g opacity="${opacity}">${drawing}</g>`

export const text = (words: string, x: number, y: number, size: number, colour: string, more = '') =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC" font-size="${size}" fill="${colour}" ${more}>${words}</text>`

/** An icon of the set, `size` wide. */
export const icon = (name: string, x: number, y: number, size: number, colour: string) =>
  at(x, y, size / 24, `<g fill="${colour}">${glyph(name, colour)}</g>`)

export function surface(width: number, height: number, colours: readonly string[], radius = 0) {
  const tint = gradient(colours)
  return tint.is + box(0, 0, width, height, tint.fill, radius)
}

/** A white icon on a rounded tile. */
export const tile = (file: string, name: string, tone: Tone, size = 144): Picture => ({
  file,
  width: size,
  height: size,
  drawing: surface(size, size, tones[tone], size * 0.27) + icon(name, size * 0.22, size * 0.22, size * 0.56, '#fff'),
})
