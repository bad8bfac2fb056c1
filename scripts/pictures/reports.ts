/*
 * Composes four small scenes of street and house damage as JPEG pictures. `photo` gives them a
 * common size and folder and joins the pieces, so a piece listed later covers those before it.
 * `ground`, `bin` and `bag` are the props that are drawn more than once or vary in colour.
 */
import { at, box, dot, faint, line, oval, type Picture, sampleFolder, shape, surface } from './draw.ts'
import { house, skyline } from './scenery.ts'

/** What residents photograph when they report something. */
const width = 600
const height = 450

const photo = (name: string, ...drawing: string[]): Picture => ({
  file: `${sampleFolder}/${name}.jpg`,
  width,
  height,
  drawing: drawing.join(''),
})
/**
 * Fills from `top` down to the lower edge: 110 units by default, 50 for the floor of `leak`, which
 * starts at 400.
 */
const ground = (colour: string, top = 340) => box(0, top, width, height - top, colour)

/**
 * `x` is the middle of the bin. Its wheels reach 17 below the origin at 350, so it stands at 367,
 * well inside the default ground that starts at 340.
 */
const bin = (x: number, colour: string) =>
  at(
    x,
    350,
    1,
    shape('M-38-96h76l-8 100h-60z', colour) +
      box(-46, -110, 92, 16, '#3c4657', 6) +
      dot(-22, 8, 9, '#2c3442') +
      dot(22, 8, 9, '#2c3442'),
  )
/**
 * The origin is near the foot: the sack ends 6 units below `y` before scaling and its knot sticks
 * out above.
 */
const bag = (x: number, y: number, size: number, colour: string) =>
  at(x, y, size, shape('M0-44c34 4 44 44 30 50h-60c-14-6-4-46 30-50z', colour) + line('M-8-46l8-10 8 10', colour, 6))

/**
 * In `leak` the sofa comes before the floor, which covers its lowest 10 units. In `manhole` the
 * lid is moved 32 right and 24 up from the hole, leaving a dark crescent at the lower left; the
 * grooves on it use picture coordinates, so they must be moved along with the lid.
 */
export const reportPhotos: Picture[] = [
  photo(
    'lamp',
    surface(width, height, ['#1b2440', '#2f3c63', '#46527a']),
    dot(480, 80, 30, '#f3eccb'),
    skyline(width, 330, '#232d4d', [90, 150, 110, 190, 130, 100, 160]),
    house(40, 346, 130, 210, '#39456b', { panes: '#ffd98a' }),
    house(430, 346, 140, 170, '#39456b', { panes: '#8a95b8' }),
    ground('#20283f'),
    line('M300 400V150q0-44 52-44', '#8a93a8', 13),
    box(340, 94, 74, 24, '#5b6377', 8),
    line('M366 118l-8 22 14 6-10 24', '#c8cedb', 4),
  ),
  photo(
    'litter',
    surface(width, height, ['#cfe6f5', '#eef6fb']),
    box(0, 130, width, 220, '#e3d7c6'),
    faint(0.5, line('M0 190H600M0 250H600M0 310H600', '#c9b9a3', 4)),
    ground('#a9aeb6'),
    bin(190, '#3f9a63'),
    bin(310, '#3a7fc4'),
    bag(250, 372, 1, '#4a5162'),
    bag(400, 384, 1.3, '#6b7385'),
    bag(480, 396, 0.9, '#e2e5ea'),
    bag(120, 396, 0.9, '#e0a94f'),
    shape('M330 400l44-10 10 26-46 8z', '#c99763'),
  ),
  photo(
    'leak',
    surface(width, height, ['#f6f1e7', '#efe7d8']),
    box(0, 0, width, 120, '#fffdf7'),
    line('M0 120H600', '#d9cfbd', 6),
    oval(330, 66, 150, 46, '#dcc79c'),
    oval(350, 70, 96, 28, '#bfa06a'),
    faint(
      0.8,
      shape(
        'M290 118c-14 70 10 120-4 190 24-60 34-120 22-190zM380 118c10 50-8 90 4 150 14-60 20-110 10-150z',
        '#d6c193',
      ),
    ),
    line('M330 110v18M352 150v16M344 210v18', '#6aa8d8', 7),
    box(60, 300, 220, 90, '#d98a55', 18),
    box(40, 330, 260, 80, '#c9763f', 18),
    ground('#c9a57c', 400),
  ),
  photo(
    'manhole',
    surface(width, height, ['#8d949f', '#737a86']),
    faint(0.5, line('M60 0L0 260M560 0l40 220', '#f4f4ee', 16)),
    oval(300, 260, 176, 116, '#3a3f4a'),
    oval(300, 250, 160, 104, '#1d212a'),
    at(332, 226, 1, oval(0, 0, 160, 100, '#5a616e') + oval(0, -8, 148, 90, '#6d7583')),
    faint(0.7, line('M232 200H432M222 226H442M240 252H424M300 150V290M364 150V290', '#4b525e', 7)),
  ),
]
