import {
  at,
  box,
  dot,
  faint,
  gradient,
  icon,
  line,
  type Picture,
  shape,
  surface,
  text,
  type Tone,
  tones,
} from './draw.ts'
import { skyline } from './scenery.ts'

/**
 * Path data on the 84 by 84 canvas of a pin. The head is centred near 42, 33, where the contents
 * go, and the tip ends at about 81, leaving room for half of the white edge.
 */
const drop =
  'M42 2c18.2 0 32 13.6 32 31 0 20-17.5 36.5-28.6 47a5 5 0 0 1-6.8 0C27.5 69.5 10 53 10 33 10 15.6 23.8 2 42 2z'

/** A pin whose point is the middle of the lower edge. */
const pin = (file: string, tone: Tone, inside: string): Picture => {
  // Each pin gets a gradient with a name of its own; its definition has to go into the same
  // drawing as the fill that refers to it.
  const tint = gradient(tones[tone], 'down')
  return {
    file,
    width: 84,
    height: 84,
    drawing: tint.is + `<path d="${drop}" fill="${tint.fill}" stroke="#fff" stroke-width="3"/>` + inside,
  }
}
const pinned = (name: string) => icon(name, 23, 13, 38, '#fff')
const written = (word: string) => text(word, 42, 44, 30, '#fff', 'text-anchor="middle" font-weight="700"')
/**
 * Finished markup rather than a function, so it can be shared as it stands by several pins and the
 * map scene.
 */
const spot = dot(42, 33, 13, '#fff')

const places: [file: string, name: string, tone: Tone][] = [
  ['chi', 'food', 'orange'],
  ['zhu', 'stay', 'purple'],
  ['xing', 'bus', 'blue'],
  ['wan', 'play', 'pink'],
  ['you', 'tour', 'green'],
  ['shenghuo', 'home', 'sky'],
  ['gou', 'shopping', 'red'],
  ['qita', 'all', 'grey'],
]

/**
 * The size sets only the canvas. Drawings are not scaled to it, so their coordinates must already
 * suit that number of pixels.
 */
const square = (file: string, size: number, ...drawing: string[]): Picture => ({
  file,
  width: size,
  height: size,
  drawing: drawing.join(''),
})

/**
 * Covers 0 to 120 across, so placing it at 180 centres it on the width of 480 in nopic.png.
 */
const picture = (colour: string) =>
  line('M8 8h104q8 0 8 8v72q0 8-8 8H8q-8 0-8-8V16q0-8 8-8z', colour, 7) +
  dot(32, 38, 10, colour) +
  shape('M10 84l32-32q5-4 10 0l16 16 16-14q5-4 10 0l18 18v12z', colour)

/**
 * Some numbers hang together. In here.webp the pin is scaled by 1.3 from 290, 21, which puts its
 * tip at 290 + 42 × 1.3 = 344.6 and about 21 + 81 × 1.3 = 126, on the middle of the glow at 345,
 * 128; move one and the other must follow. In tanchuan01.svg white is given twice because gradient
 * spreads its colours evenly: the stops fall at 0, 0.5 and 1, so the tint is gone halfway along
 * the slant.
 */
export const marks: Picture[] = [
  ...places.map(([file, name, tone]) => pin(`maps/${file}.png`, tone, pinned(name))),
  pin('maps/location.png', 'orange', spot),
  pin('maps/point.png', 'blue', spot),
  pin('maps/start.png', 'green', written('起')),
  pin('maps/end.png', 'red', written('终')),
  pin('images/event/biaodian.png', 'red', spot),
  pin('images/chaosuobj.png', 'teal', pinned('location')),
  pin('images/icon_position.png', 'orange', spot),
  square(
    'maps/current4.png',
    96,
    dot(48, 48, 46, '#fff'),
    line('M48 26a22 22 0 1 1 0 44 22 22 0 0 1 0-44zM48 16v14M48 66v14M16 48h14M66 48h14', '#ce4b00', 6),
    dot(48, 48, 8, '#ce4b00'),
  ),

  square('images/basic/wxz.png', 48, '<circle cx="24" cy="24" r="20" fill="#fff" stroke="#a9afba" stroke-width="3"/>'),
  square('images/basic/xz.png', 48, dot(24, 24, 21.5, '#ce4b00'), line('M14.5 24.5l7 7 12.5-13.5', '#fff', 4.5)),
  square('images/file.png', 96, icon('document', 8, 6, 80, '#ce4b00')),
  square('sound-recording/play.png', 120, shape('M42 30q0-8 7-4l46 29q6 5 0 10L49 94q-7 4-7-4z', '#ce4b00')),
  square('sound-recording/pause.png', 120, box(36, 28, 17, 64, '#ce4b00', 6), box(67, 28, 17, 64, '#f4640c', 6)),
  square(
    'qor-image-upload/play.png',
    200,
    surface(200, 200, ['#5b647a', '#343b4d']),
    faint(0.25, dot(100, 100, 46, '#fff')),
    shape('M84 76q0-8 7-4l36 23q6 5 0 10l-36 23q-7 4-7-4z', '#fff'),
  ),
  {
    file: 'images/videobg.jpg',
    width: 750,
    height: 420,
    drawing:
      surface(750, 420, ['#5b647a', '#343b4d']) +
      faint(0.12, skyline(750, 420, '#fff', [90, 150, 120, 200, 140, 100, 170, 220, 130, 180, 110])) +
      faint(0.25, dot(375, 210, 62, '#fff')) +
      shape('M354 176q0-10 9-5l50 33q8 6 0 12l-50 33q-9 5-9-5z', '#fff'),
  },
  {
    file: 'images/nopic.png',
    width: 480,
    height: 320,
    drawing:
      surface(480, 320, ['#f3f4f7', '#e9ebf0']) +
      at(180, 96, 1, picture('#c5cad4')) +
      text('暂无图片', 240, 244, 26, '#5f6672', 'text-anchor="middle"'),
  },
  {
    file: 'maps/here.webp',
    width: 690,
    height: 240,
    drawing:
      surface(690, 240, ['#f6f3ea', '#eeebe0']) +
      shape('M430 0h150v96H414z', '#cfe8c4') +
      line('M-20 210q180-50 360-20t370-10', '#a9d5f2', 34) +
      line('M-20 70h730M120-20l30 280M300-20l-14 280M404-20l-14 280M610-20l-20 280', '#fff', 14) +
      line('M-20 128q340-40 730 6', '#ffd89a', 18) +
      faint(0.2, dot(345, 128, 74, '#f4640c')) +
      at(290, 21, 1.3, shape(drop, '#f4640c') + spot),
  },
  {
    file: 'sysImg/news.jpg',
    width: 690,
    height: 400,
    drawing:
      surface(690, 400, ['#ffe9d6', '#ffcfa8']) +
      faint(0.55, skyline(690, 400, '#ffb988', [70, 130, 100, 170, 120, 90, 150, 110, 180, 100, 140])) +
      dot(345, 180, 84, '#fff') +
      icon('news', 295, 130, 100, '#f4640c'),
  },
  {
    file: 'background/1.png',
    width: 690,
    height: 440,
    drawing:
      surface(690, 440, ['#fff4ea', '#ffe6d2'], 20) +
      faint(0.5, shape('M0 330q170-70 350-10t340-20v120q0 20-20 20H20q-20 0-20-20z', '#ffd9bb')) +
      faint(0.5, dot(610, 60, 90, '#ffe0c7')),
  },
  {
    file: 'tanchuang/tanchuan01.svg',
    width: 600,
    height: 800,
    drawing:
      surface(600, 800, ['#fff1e5', '#ffffff', '#ffffff']) +
      faint(0.6, dot(540, 30, 120, '#ffdcc0') + dot(30, 120, 60, '#ffe6d2')) +
      faint(0.5, shape('M0 740q150-50 300-10t300-20v90H0z', '#ffe6d2')),
  },
]
