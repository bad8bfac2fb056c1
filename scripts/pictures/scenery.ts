/*
 * Returns SVG markup for the pieces of a scene, from clouds and hills to houses, people and
 * vehicles; callers join the strings in stacking order. Single things are mostly drawn around an
 * origin on the ground, with negative y going up, and `at` places and scales them. Wide pieces
 * such as hills, skyline, bridge and water compute picture coordinates directly. Scattered details
 * derive from an index instead of chance, so a repeated run gives the same scene.
 */
import { at, box, dot, faint, gradient, line, oval, shape } from './draw.ts'

/** What the pictures of the city are put together from. Things stand on their own origin. */

export const cloud = (x: number, y: number, size: number, colour = '#fff') =>
  at(x, y, size, shape('M-42 14a15 15 0 0 1 4-29 24 24 0 0 1 45-6 18 18 0 0 1 27 13 11.5 11.5 0 0 1 2 22z', colour))

/**
 * Two faint discs, 1.7 and 1.35 times the radius, make the glow, so leave room for more than `r`
 * around the centre.
 */
export const sun = (x: number, y: number, r: number, colour = '#ffd27a') =>
  faint(0.25, dot(x, y, r * 1.7, colour)) + faint(0.35, dot(x, y, r * 1.35, colour)) + dot(x, y, r, colour)

/** A row of rounded hills from edge to edge. */
export function hills(width: number, top: number, bottom: number, colour: string, steps = [0, 34, 8, 46, 14, 30, 0]) {
  // Seven steps over a width of 750 give parts of 125. At least two steps are needed, as a single
  // one would divide by zero.
  const part = width / (steps.length - 1)
  const points = steps.map((height, index) => [index * part, top - height] as const)
  // After `slice(1)` the index lags by one, so `points[index]` is the point before. Both handles
  // lie half a part along at the height of their own end, which makes the curve level at each
  // point and the joins smooth: from 0,268 to 125,260 it is `C62.5 268 62.5 260 125 260`.
  const curves = points.slice(1).map(([x, y], index) => {
    const [fromX, fromY] = points[index]!
    return `C${fromX + part / 2} ${fromY} ${x - part / 2} ${y} ${x} ${y}`
  })
  return shape(`M0 ${bottom}V${points[0]![1]}${curves.join('')}V${bottom}z`, colour)
}

/** A house with lit windows; `roof` is the colour of a band, or of a gable when it is pointed. */
export function house(
  x: number,
  ground: number,
  width: number,
  height: number,
  wall: string,
  { roof = '', pointed = false, panes = '#fff', columns = Math.round(width / 26) } = {},
) {
  // A house 70 wide and 104 high gets floor(70 / 30) = 2 rows and round(70 / 26) = 3 columns.
  // Below a height of 64 there are no windows.
  const rows = Math.floor((height - 34) / 30)
  const gap = width / columns
  const windows = Array.from({ length: rows * columns }, (_, index) =>
    box(
      x + (index % columns) * gap + gap * 0.25,
      ground - height + 18 + Math.floor(index / columns) * 30,
      gap * 0.5,
      16,
      panes,
      3,
    ),
  )
  // A flat roof without a colour stays the empty string, which adds nothing to the markup.
  const top = pointed
    ? shape(
        `M${x - 8} ${ground - height + 4}L${x + width / 2} ${ground - height - width * 0.34}L${x + width + 8} ${ground - height + 4}z`,
        roof,
      )
    : roof && box(x - 4, ground - height - 6, width + 8, 12, roof, 4)
  // The wall runs 2 units below `ground`, so no slit shows where it meets the land.
  return box(x, ground - height, width, height + 2, wall, 5) + top + faint(0.75, windows.join(''))
}

/** Far houses in one pale colour. */
export const skyline = (width: number, ground: number, colour: string, heights: number[]) =>
  heights
    .map((height, index) => {
      // Every third house, beginning with the second, is narrower, which varies the gaps: with
      // parts of 62.5 the houses are 58.75 or 48.75 wide.
      const part = width / heights.length
      return box(index * part - 1, ground - height, part * (index % 3 === 1 ? 0.78 : 0.94), height, colour, 5)
    })
    .join('')

/** The city's landmark. */
export const tower = (x: number, ground: number, size: number, colour: string, band: string) =>
  at(
    x,
    ground,
    size,
    shape('M-9 0-5-150h10L9 0z', colour) +
      oval(0, -150, 25, 9, band) +
      shape('M-22-152a22 17 0 0 1 44 0z', colour) +
      line('M0-168v-42', colour, 4) +
      dot(0, -212, 4, band),
  )

/**
 * `deck` and `water` are y values, and `water` has to be the larger, as their difference is the
 * height of the piers. The deck juts out 60 units beyond both ends of the arch.
 */
export const bridge = (from: number, to: number, deck: number, water: number, colour: string) => {
  const middle = (from + to) / 2
  const ropes = Array.from({ length: 9 }, (_, index) => {
    const x = from + ((to - from) * (index + 1)) / 10
    // The arch is a quadratic curve whose control point lies 168 above the deck, so its top is at
    // 84. This parabola follows it: the first rope, a tenth of the way along, has 1 - 0.8² = 0.36
    // and ends 30.24 up, right on the arch.
    const sag = 1 - ((x - middle) / ((to - from) / 2)) ** 2
    return line(`M${x} ${deck}V${deck - 84 * sag}`, colour, 2.5)
  })
  return (
    line(`M${from} ${deck}Q${middle} ${deck - 168} ${to} ${deck}`, colour, 9) +
    ropes.join('') +
    box(from - 60, deck, to - from + 120, 11, colour, 4) +
    box(from - 6, deck, 14, water - deck, colour) +
    box(to - 8, deck, 14, water - deck, colour)
  )
}

/**
 * `dark` is a crescent along the right side of the crown; choose it together with `leaves`, or the
 * shade will not match.
 */
export const tree = (x: number, ground: number, size: number, leaves = '#5fbf83', dark = '#45a86b') =>
  at(
    x,
    ground,
    size,
    box(-4, -40, 8, 41, '#a9744f', 3) +
      oval(0, -66, 27, 34, leaves) +
      shape('M0-100a27 34 0 0 1 0 68c12-16 12-52 0-68z', dark),
  )

/**
 * `snow` is a colour, not a flag; left empty, the fir stays bare.
 */
export const fir = (x: number, ground: number, size: number, colour = '#4ea57b', snow = '') =>
  at(
    x,
    ground,
    size,
    box(-4, -14, 8, 15, '#a9744f', 2) +
      shape('M0-104-20-62H20zM0-80-27-36H27zM0-56-33-10H33z', colour) +
      (snow && shape('M0-104-10-83q5 6 10 0 5 6 10 0zM-17-54q6-8 17-8t17 8q-8 6-17 0-9 6-17 0z', snow)),
  )

export const lamp = (x: number, ground: number, size: number) =>
  at(x, ground, size, line('M0 0V-112q0-14 16-14', '#7b8494', 5) + box(12, -131, 22, 9, '#ffe1a3', 4))

export const snowfall = (width: number, height: number, amount: number) =>
  Array.from({ length: amount }, (_, index) => {
    // The multipliers scatter the flakes: the second lands at 397, 248 on a picture larger than
    // that, with a radius of 3.3.
    const x = (index * 397) % width
    const y = (index * 211 + (index % 5) * 37) % height
    return faint(0.85, dot(x, y, 2 + (index % 3) * 1.3, '#fff'))
  }).join('')

interface Look {
  top?: string
  legs?: string
  hair?: string
  long?: boolean
  /** A waistcoat over the top, as volunteers and staff wear it. */
  vest?: string
  cap?: string
  arms?: 'down' | 'wave' | 'hold' | 'give'
  skirt?: boolean
}

/**
 * The same shade as in the portraits but declared on its own, so change both to keep the people
 * alike.
 */
const skin = '#fbd0ae'

export function person(x: number, ground: number, size: number, look: Look = {}) {
  const { top = '#6aa8fb', legs = '#46506a', hair = '#3b3340', long, vest, cap, arms = 'down', skirt } = look
  // Left arm, then right arm, both starting at the shoulders. The matching entry in `hands` is the
  // x and y of the left hand, then of the right, and has to follow any change to the end of an
  // arm.
  const reach = {
    down: ['M-20-92Q-29-72-26-52', 'M20-92Q29-72 26-52'],
    wave: ['M-20-92Q-29-72-26-52', 'M20-92Q38-104 40-128'],
    hold: ['M-20-92Q-30-66-8-66', 'M20-92Q30-66 8-66'],
    give: ['M-20-92Q-29-72-26-52', 'M20-92Q30-76 48-82'],
  }[arms]
  const hands = {
    down: [-26, -50, 26, -50],
    wave: [-26, -50, 40, -132],
    hold: [-6, -66, 6, -66],
    give: [-26, -50, 52, -83],
  }[arms]
  // Long hair comes first to fall behind the body, and the arms come after the vest so that they
  // pass in front of it. With `skirt` the legs are bare and `legs` colours the skirt instead.
  return at(
    x,
    ground,
    size,
    (long ? shape('M-19-134a19 20 0 0 1 38 0v22q0 8-8 8h-22q-8 0-8-8z', hair) : '') +
      (skirt
        ? line('M-8-30V-5M8-30V-5', skin, 9) + shape('M-17-58h34l7 34q-24 9-48 0z', legs)
        : line('M-10-50V-6M10-50V-6', legs, 15)) +
      line('M-12-3h5M9-3h5', '#2f3446', 8) +
      shape('M-13-104h26q12 0 12 13l-3 43h-44l-3-43q0-13 12-13z', top) +
      (vest
        ? shape('M-13-104h7l6 12 6-12h7q9 1 10 9l-2 47h-42l-2-47q1-8 10-9z', vest) + line('M0-90v40', '#fff', 2)
        : '') +
      reach.map((arm) => line(arm, top, 12)).join('') +
      dot(hands[0]!, hands[1]!, 6, skin) +
      dot(hands[2]!, hands[3]!, 6, skin) +
      box(-5, -114, 10, 14, '#f2bd97', 4) +
      dot(0, -127, 16, skin) +
      shape(
        long ? 'M-17-126a17 18 0 0 1 34 0q-6-10-15-11-9 8-19 11z' : 'M-17-127a17 18 0 0 1 34-2q-10-2-16-9-6 9-18 11z',
        hair,
      ) +
      (cap ? shape('M-18-132a18 16 0 0 1 36 0l8 3q-22 4-44 0z', cap) : '') +
      dot(-6, -124, 1.7, '#3b3340') +
      dot(6, -124, 1.7, '#3b3340') +
      line('M-4-117q4 3.5 8 0', '#c9805e', 1.8),
  )
}

/**
 * `x` is the left end, not the middle as for a person; the body reaches 190 units to the right
 * before scaling.
 */
export const bus = (x: number, ground: number, size: number, colour: string) =>
  at(
    x,
    ground,
    size,
    box(0, -78, 190, 66, colour, 13) +
      box(10, -68, 142, 28, '#e9f5ff', 5) +
      box(158, -68, 24, 44, '#e9f5ff', 5) +
      line('M46-68v28M82-68v28M118-68v28', colour, 5) +
      box(0, -32, 190, 6, '#fff') +
      [42, 148].map((wheel) => dot(wheel, -11, 14, '#3d4458') + dot(wheel, -11, 6, '#cfd5df')).join(''),
  )

export const car = (x: number, ground: number, size: number, colour: string) =>
  at(
    x,
    ground,
    size,
    shape('M18-34 30-54q3-5 9-5h34q6 0 10 5l14 20z', '#e9f5ff') +
      line('M57-58v22', colour, 4) +
      box(0, -36, 114, 26, colour, 10) +
      [27, 87].map((wheel) => dot(wheel, -10, 11, '#3d4458') + dot(wheel, -10, 5, '#cfd5df')).join(''),
  )

/**
 * `bottom` has to lie more than 20 below `top`, because the remainder taken for the height of a
 * wave divides by what is left after 20.
 */
export function water(width: number, top: number, bottom: number, colours: string[]) {
  const tint = gradient(colours, 'down')
  const waves = Array.from({ length: 14 }, (_, index) => {
    const x = (index * 283) % width
    return line(`M${x} ${top + 16 + ((index * 29) % (bottom - top - 20))}h${30 + (index % 4) * 14}`, '#fff', 3)
  })
  return tint.is + box(0, top, width, bottom - top, tint.fill) + faint(0.35, waves.join(''))
}
