/*
 * Draws the illustrations for empty, failed and missing content, all on a field of 400 by 400.
 * `state` lays down a common backdrop and puts the given pieces on top, so the entries in `states`
 * hold just what differs. `eyes` adds a face to some of them, with `smile` or `sad` as its mouth.
 */
import { at, box, dot, faint, gradient, icon, line, oval, type Picture, shape } from './draw.ts'
import { cloud } from './scenery.ts'

/** What stands in place of a content that is missing or did not come. */
const size = 400
/**
 * The shared palette, from paper white to the strongest orange; a change here recolours several
 * pictures at once.
 */
const paper = '#fff'
const edge = '#e3d3c6'
const soft = '#ffe3cf'
const warm = '#ff9a4d'
const strong = '#f4640c'

/**
 * The backdrop is a soft blob, a shadow at y 322 and two clouds; `drawing` follows them in its own
 * order. Things meant to stand on the ground should end near 322. Outside the blob the PNG stays
 * transparent.
 */
const state = (name: string, ...drawing: string[]): Picture => {
  const glow = gradient(['#fff0e4', '#fff7f1'], 'down')
  return {
    file: `bootAndDefault/${name}.png`,
    width: size,
    height: size,
    drawing: [
      glow.is,
      shape(
        'M48 214c-14-70 44-92 74-124 40-44 118-44 152 2 24 32 82 46 80 116-2 62-46 104-150 104S60 282 48 214z',
        glow.fill,
      ),
      oval(200, 322, 130, 13, '#f3e6db'),
      cloud(92, 96, 0.72, '#ffe3cf'),
      cloud(322, 132, 0.6, '#ffe3cf'),
      ...drawing,
    ].join(''),
  }
}

/**
 * `mouth` has to be a relative path 22 units wide: it starts 11 left of `x`, so it ends 11 right
 * of it. At 208,158 it runs from 197,176 to 219,176.
 */
const eyes = (x: number, y: number, mouth: string) =>
  dot(x - 18, y, 5, '#8d6e5a') + dot(x + 18, y, 5, '#8d6e5a') + line(`M${x - 11} ${y + 18}${mouth}`, '#8d6e5a', 4.5)
/**
 * Since y grows downwards, a positive bend gives the smile and a negative one the sad mouth.
 */
const smile = 'q11 9 22 0'
const sad = 'q11-10 22 0'

/**
 * Order gives depth here: in `zwsj` the front faces come after the sheet of paper and hide its
 * lower part, so it seems to stick out of the box, and in `dwsb` the pin covers the map. `zwyy`
 * mixes numbers and colours in its rows, hence `Number` and `String` to give `box` the types it
 * takes. The sign in `default_404` names a font that must be installed where the pictures are
 * drawn, or the browser substitutes another with different widths.
 */
export const states: Picture[] = [
  state(
    'zwsj',
    shape('M96 176l104-34 104 34-104 36z', '#ffd2b0'),
    box(146, 96, 108, 100, paper, 10),
    line('M166 124h68M166 146h44', edge, 8),
    shape('M96 176l104 36v106L104 286q-8-3-8-11z', warm),
    shape('M304 176l-104 36v106l96-32q8-3 8-11z', '#ffb27a'),
    shape('M96 176 66 214l104 36 30-38zM304 176l30 38-104 36-30-38z', soft),
    line('M66 214l30-38 104 36-30 38zM334 214l-30-38-104 36 30 38z', '#ffc9a1', 2),
  ),
  state(
    'zwxx',
    shape('M106 116h188q18 0 18 18v104q0 18-18 18h-84l-50 42q-8 6-8-5v-37h-46q-18 0-18-18V134q0-18 18-18z', warm),
    shape('M124 104h168q18 0 18 18v96q0 18-18 18H124q-18 0-18-18v-96q0-18 18-18z', paper),
    eyes(208, 158, smile),
    dot(300, 108, 19, strong),
    line('M293 108h14', '#fff', 5),
  ),
  state(
    'zwyy',
    ...[
      [112, 106, warm],
      [208, 106, '#ffd2b0'],
      [112, 202, '#ffd2b0'],
    ].map(([x, y, colour]) => box(Number(x), Number(y), 80, 80, String(colour), 22)),
    `<rect x="210" y="204" width="76" height="76" rx="20" fill="#fff" stroke="${warm}" stroke-width="4" stroke-dasharray="10 9"/>`,
    line('M248 226v32M232 242h32', strong, 7),
    icon('home', 132, 126, 40, '#fff'),
    icon('heat', 228, 126, 40, '#fff'),
    icon('mail', 132, 222, 40, '#fff'),
  ),
  state(
    'zwwl',
    line('M96 190a150 150 0 0 1 208 0', '#ffd2b0', 24),
    line('M132 230a98 98 0 0 1 136 0', warm, 24),
    line('M167 268a48 48 0 0 1 66 0', warm, 24),
    dot(200, 302, 16, warm),
    dot(282, 268, 36, paper),
    dot(282, 268, 29, strong),
    line('M271 257l22 22M293 257l-22 22', '#fff', 7),
  ),
  state(
    'dwsb',
    shape('M78 236l74-26 96 28 74-28v86l-74 26-96-28-74 28z', '#ffd2b0'),
    shape('M152 210l96 28v84l-96-28z', soft),
    line('M98 280q50-32 96-10t104-20', '#fff', 7),
    shape('M200 76c46 0 82 35 82 80 0 54-48 96-73 118a14 14 0 0 1-18 0c-25-22-73-64-73-118 0-45 36-80 82-80z', warm),
    dot(200, 156, 48, paper),
    eyes(200, 148, sad),
  ),
  state(
    'error',
    box(92, 104, 216, 164, paper, 18),
    shape('M92 142v-20q0-18 18-18h180q18 0 18 18v20z', warm),
    [116, 138, 160].map((x) => dot(x, 123, 6, '#fff')).join(''),
    eyes(200, 190, sad),
    shape('M262 222a14 14 0 0 1 25 0l40 76a14 14 0 0 1-13 21h-79a14 14 0 0 1-13-21z', strong),
    line('M274 250v28', '#fff', 9),
    dot(274, 298, 6, '#fff'),
  ),
  state(
    'default_404',
    box(193, 90, 14, 232, '#c79672', 6),
    shape('M112 112h150q6 0 10 5l24 24q6 6 0 12l-24 24q-4 5-10 5H112q-10 0-10-10v-50q0-10 10-10z', warm),
    at(
      134,
      170,
      1,
      `<text font-family="Noto Sans CJK SC" font-weight="700" font-size="56" fill="#fff" y="-3">404</text>`,
    ),
    shape('M288 204H160q-6 0-10 5l-18 18q-5 5 0 10l18 18q4 5 10 5h128q10 0 10-10v-36q0-10-10-10z', '#ffd2b0'),
    line('M176 232h92', '#fff', 8),
    faint(0.9, shape('M150 322q10-30 24 0zM236 322q12-38 28 0z', '#a9d8b4')),
  ),
]
