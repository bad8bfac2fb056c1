/*
 * Makes the small pictures of the chat by pairing every mouth with every pair of eyes on one
 * yellow disc, then adding icons in colour. The place in the joined list gives each picture its
 * number, so the order of the three tables decides which file shows what.
 */
import { at, dot, gradient, icon, line, type Picture, shape, type Tone, tones } from './draw.ts'

const ink = '#6b3d12'
/**
 * Left and right of x 30, the middle of a face that spans 60 units.
 */
const twice = (draw: (x: number) => string) => draw(20) + draw(40)

const eyes = [
  twice((x) => dot(x, 26, 3.6, ink)),
  twice((x) => line(`M${x - 5} 28q5-7 10 0`, ink, 3)),
  dot(20, 26, 3.6, ink) + line('M35 27q5-5 10 0', ink, 3),
  twice((x) => shape(`M${x} 32q-8-5-7-9 2-4 7 0 5-4 7 0 1 4-7 9z`, '#e2483d')),
  twice((x) => dot(x, 25, 6.2, '#fff') + dot(x, 26, 3.2, ink)),
  twice((x) => line(`M${x - 5} 25q5 6 10 0`, ink, 3)),
  twice((x) => dot(x, 25, 3.4, ink)) + shape('M44 30q7 9 0 12-7-3 0-12z', '#6aa8fb'),
  line('M15 21l9 5-9 5M45 21l-9 5 9 5', ink, 3),
  shape('M10 20h18v5a9 8 0 0 1-18 0zM32 20h18v5a9 8 0 0 1-18 0z', '#343b4d') + line('M27 22h6', '#343b4d', 3),
]
const mouths = [
  line('M20 39q10 9 20 0', ink, 3),
  shape('M18 37h24q-1 14-12 14t-12-14z', ink) + shape('M23 47q7-5 14 0-3 4-7 4t-7-4z', '#ff8a75'),
  line('M21 45q9-8 18 0', ink, 3),
  line('M22 42h16', ink, 3),
  dot(30, 43, 5, ink),
  line('M20 38q10 8 20 0', ink, 3) + shape('M30 42h9v4a4.5 4.5 0 0 1-9 0z', '#ff8a75'),
  line('M19 43l5-4 6 4 6-4 5 4', ink, 3),
  shape('M17 37h26q0 11-13 11t-13-11z', '#fff') + line('M17 37h26q0 11-13 11t-13-11z', ink, 2.6),
]

/**
 * The names must be keys of glyphs: they are typed as plain strings, and an unknown one gives an
 * empty picture without an error.
 */
const things: [name: string, tone: Tone][] = [
  ['like', 'amber'],
  ['volunteer', 'red'],
  ['collection-fill', 'amber'],
  ['gift', 'pink'],
  ['party', 'red'],
  ['award', 'orange'],
  ['fire', 'orange'],
  ['water', 'sky'],
  ['power', 'amber'],
  ['nature', 'green'],
  ['tour', 'teal'],
  ['home', 'orange'],
  ['city', 'blue'],
  ['car', 'blue'],
  ['bus', 'green'],
  ['food', 'red'],
  ['shopping', 'pink'],
  ['money', 'green'],
  ['play', 'purple'],
  ['camera', 'grey'],
  ['phone', 'green'],
  ['mail', 'sky'],
  ['message', 'teal'],
  ['event', 'orange'],
  ['notice', 'amber'],
  ['clock', 'blue'],
  ['calendar', 'red'],
  ['book', 'green'],
  ['school', 'purple'],
  ['edit', 'blue'],
  ['chart', 'teal'],
  ['health', 'red'],
  ['safety', 'green'],
  ['law', 'blue'],
  ['family', 'orange'],
]

const skin = gradient(['#ffe07a', '#ffb833'], 'down')
/**
 * The eyes change fastest: the third mouth with the fourth eyes is 2 × 9 + 3 + 1 = 22,
 * emotion_022. Eight mouths by nine eyes make 72, so the icons start at 073. New entries belong at
 * the end of the icons, as one more mouth or look would renumber later pictures.
 */
const faces = mouths.flatMap((mouth) => eyes.map((look) => skin.is + dot(30, 30, 28, skin.fill) + look + mouth))
const drawings = [...faces, ...things.map(([name, tone]) => icon(name, 5, 5, 50, tones[tone][1]))]

/** The pictures of the chat, [emotion_001] to [emotion_107]. */
export const chatFaces = drawings.map((drawing, index): Picture => ({
  file: `images/face/emotion_${String(index + 1).padStart(3, '0')}.png`,
  width: 64,
  height: 64,
  drawing: at(2, 2, 1, drawing),
}))
