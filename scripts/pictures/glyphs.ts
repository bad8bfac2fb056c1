/**
 * The app's icons on a grid of 24, in one colour: what is meant stands solid on a paler shape.
 * An entry from the server names one by its style class, "icon-" and the name here.
 */
const pale = (...shapes: string[]) => `<g opacity=".38">${shapes.join('')}</g>`
/**
 * Carries no colour of its own: the shape takes the fill of the group around it, which icon in
 * draw.ts sets, or SVG's default black in the icon sheet. There black will do, because the style
 * sheet uses the file as a mask, where opacity alone counts.
 */
const fill = (d: string) => `<path d="${d}"/>`
/** Holes where shapes overlap. */
const cut = (d: string) => `<path fill-rule="evenodd" d="${d}"/>`
/**
 * A stroke does not follow the fill of the group, so it has to name a colour. It must be spelled
 * exactly #000, the text that glyph swaps for the wanted colour: the word black would stay black,
 * and #000000 would turn into a broken value. Unlike the helper of the same name in draw.ts, the
 * second argument is the width.
 */
const line = (d: string, width = 2) =>
  `<path d="${d}" fill="none" stroke="#000" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
/**
 * Unlike its namesake in draw.ts, it takes no colour and leaves that to the group around it.
 */
const dot = (x: number, y: number, r: number) => `<circle cx="${x}" cy="${y}" r="${r}"/>`
/**
 * Corners are rounded by 2 unless told otherwise, whereas box in draw.ts starts from square ones.
 * Bars that should stay sharp, as in credit, pass 0.
 */
const box = (x: number, y: number, w: number, h: number, r = 2) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}"/>`

/**
 * The point given is the centre of the head, not of the figure: at size 1 the head has a radius of
 * 3.4 and the body reaches 12.5 below that point and 6.2 to each side. The move comes before the
 * scaling, so x and y are plain grid units whatever the size. In family the front person at 7.5,
 * 7.5 with size 0.9 therefore spans about 1.9 to 13.1 across and ends at 18.75.
 */
const person = (x: number, y: number, size = 1) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${dot(0, 0, 3.4)}${fill('M-6.2 11.5c0-4 2.7-6.6 6.2-6.6s6.2 2.6 6.2 6.6c0 .6-.4 1-1 1H-5.2c-.6 0-1-.4-1-1z')}</g>`
/**
 * Drawn around its own middle, 5.6 to each side and with the tip 5.4 below. That sets the largest
 * size the grid can hold: health uses 1.75 at 12, 12, which gives 9.8 to each side, from 2.2 to
 * 21.8 of 24.
 */
const heart = (x: number, y: number, size = 1) =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0 5.4C-2.6 3.5-5.6 1-5.6-2A3.1 3.1 0 0 1 0-3.8 3.1 3.1 0 0 1 5.6-2C5.6 1 2.6 3.5 0 5.4z"/>`
/**
 * The stroke in the same colour rounds the points and makes the star 0.7 larger all round. It
 * grows with the size, since it is scaled along with the path: at 1.2 and y 12.5, as in
 * collection-fill, the top lies at 12.5 - (7.4 + 0.7) × 1.2, about 2.8. Its colour must stay #000
 * like that of line, or the edge would keep black around a coloured star.
 */
const star = (x: number, y: number, size = 1) =>
  `<path transform="translate(${x} ${y}) scale(${size})" stroke="#000" stroke-width="1.4" stroke-linejoin="round" d="M0-7.4l2.3 4.7 5.1.7-3.7 3.6.9 5.1L0 4.3l-4.6 2.4.9-5.1L-7.4-2l5.1-.7z"/>`
/**
 * Path data only, to be wrapped by fill or cut. It ends with z, so a further outline can be
 * appended: location adds a circle and passes both to cut, where the overlap becomes a hole, while
 * patrol lays a tick over the whole shape.
 */
const pin =
  'M12 2.2c4.4 0 7.9 3.4 7.9 7.7 0 5-4.6 9.4-7 11.5a1.4 1.4 0 0 1-1.8 0c-2.4-2.1-7-6.5-7-11.5 0-4.3 3.5-7.7 7.9-7.7z'
/**
 * Shared by safety and police, which lay a tick or a star over it. It is even about x 12, from 3.9
 * to 20.1, so a mark centred on 12 sits in its middle; a change here moves the ground under both.
 */
const shield =
  'M11.3 2.3a1.8 1.8 0 0 1 1.4 0l6.3 2.5c.7.3 1.1.9 1.1 1.6v5c0 5-3.4 8.6-7.5 10.2a1.7 1.7 0 0 1-1.2 0C7.3 20 3.9 16.4 3.9 11.4v-5c0-.7.4-1.3 1.1-1.6z'
/**
 * A page from 4.5 to 19.5 across whose upper right corner is cut off between 14.5, 2.5 and 19.5,
 * 7.5. Marks above y 7.5 must keep to the left of that slope, or they stick out of the paper. It
 * serves notary, document and policy.
 */
const sheet = 'M6.5 2.5h8l5 5v12a2 2 0 0 1-2 2h-11a2 2 0 0 1-2-2v-15a2 2 0 0 1 2-2z'
/**
 * Solid on its own in fire; in heat it is the pale ground for a smaller solid flame, which has to
 * stay inside this outline.
 */
const flame =
  'M12.6 2.2c.6 3.3 6.6 5.6 6.6 11.4 0 4.7-3.3 8.2-7.2 8.2s-7.2-3.4-7.2-7.7c0-3 1.6-4.9 2.8-6.3.4 1.2 1 2 1.9 2.5-.3-3.4 1.1-6.3 3.1-8.1z'
/**
 * Runs from 2.3 down to 21.4, the lower part being a half circle of radius 6.9 around 12, 14.5.
 * The curved stroke in water follows that same rounding further in, so the two belong together.
 */
const drop = 'M12 2.3c3.2 3.7 6.9 7.9 6.9 12.2a6.9 6.9 0 0 1-13.8 0c0-4.3 3.7-8.5 6.9-12.2z'
/**
 * The body ends at y 17.5 and the tail hangs below it at the left, down to about 21. Marks are
 * therefore centred on the body, around y 10.5, and not on the grid: the sign in complaint runs
 * from 7 to a dot at 14.3.
 */
const bubble =
  'M5 3.5h14a2.5 2.5 0 0 1 2.5 2.5v9a2.5 2.5 0 0 1-2.5 2.5h-6l-4.7 3.6a.8.8 0 0 1-1.3-.6v-3H5A2.5 2.5 0 0 1 2.5 15V6A2.5 2.5 0 0 1 5 3.5z'
/**
 * Its lower edge lies at 11.7 while the pale walls in home, isolation and release begin at 10.5.
 * This overlap closes the seam between the two. Signs on the walls start below 11.7, since a solid
 * mark would melt into the solid roof.
 */
const roof = 'M11 2.9a1.6 1.6 0 0 1 2 0l8.3 6.7c.9.7.4 2.1-.7 2.1H3.4c-1.1 0-1.6-1.4-.7-2.1z'
/**
 * Finished markup, unlike the path data above, so it is joined as it stands and not passed to
 * fill. Being put together as the module loads, it must come after the helpers it calls. The pale
 * load spans 1.5 to 14.5 across, and transfer and waiting place their marks on it around x 8.
 */
const truck =
  pale(box(1.5, 6, 13, 11)) +
  fill('M15.5 9.5h3.3c.6 0 1.1.3 1.5.8l1.8 2.7c.3.4.4.8.4 1.2V16a1 1 0 0 1-1 1h-6z') +
  dot(6.5, 18, 2.5) +
  dot(17.5, 18, 2.5)

/**
 * Both the keys and their order matter. A key becomes the style class, and its place becomes the
 * row on the icon sheet: law is second, so it has place 1 and sits 32 units down. Adding or moving
 * an entry shifts later rows, so icons.svg and icons.css have to be written together. The key all
 * must remain, as the style sheet falls back on it. Pale on solid of one colour cannot be seen,
 * which is why bus first cuts out its window and then lays a pale box of equal size in the hole.
 */
export const glyphs = {
  // Services
  event:
    pale(fill('M6.5 14.5h4l1.6 5.1a1.2 1.2 0 0 1-1.2 1.5H9.4a1.2 1.2 0 0 1-1.1-.8z')) +
    fill('M4.5 8.5h4.2l7.2-4.6a1 1 0 0 1 1.6.8v14.1a1 1 0 0 1-1.6.8l-7.2-4.6H4.5a2 2 0 0 1-2-2v-2.5a2 2 0 0 1 2-2z') +
    line('M20.3 9.3a4.2 4.2 0 0 1 0 4.9', 1.8),
  law:
    line('M12 3.5v16.5M7.5 20.5h9M4.5 6.5h15', 1.9) +
    pale(fill('M1.7 14 5 7l3.3 7zM15.7 14 19 7l3.3 7z')) +
    fill('M1.5 13.5h7a3.5 3.5 0 0 1-7 0zM15.5 13.5h7a3.5 3.5 0 0 1-7 0z'),
  mediation: pale(person(7, 10.5, 0.82)) + person(17, 10.5, 0.82) + heart(12, 5, 0.62),
  notary:
    pale(fill(sheet)) + line('M8 8h4.5M8 12h5', 1.8) + fill('M14 17.5h5v4.2l-2.5-1.4-2.5 1.4z') + dot(16.5, 15, 3.9),
  video: box(2, 5.5, 14, 13, 3) + pale(fill('M17 10.5l3.7-2.4a.9.9 0 0 1 1.3.8v6.2a.9.9 0 0 1-1.3.8L17 13.5z')),
  lawyer:
    dot(12, 6.5, 4) +
    pale(fill('M4 20c0-4.6 3.4-8 8-8s8 3.4 8 8c0 .8-.6 1.5-1.5 1.5h-13c-.9 0-1.5-.7-1.5-1.5z')) +
    fill('M10.5 12.5h3l-.6 2 1.3 4.3L12 21.2l-2.2-2.4 1.3-4.3z'),
  news:
    pale(fill('M4.5 3.5h12a2 2 0 0 1 2 2v15h-14a2 2 0 0 1-2-2v-13a2 2 0 0 1 2-2z')) +
    box(5.5, 6.5, 6, 4.5, 1) +
    line('M14 7.2h1.5M14 10.2h1.5M6.4 13.8h9.1M6.4 17h9.1', 1.7) +
    fill('M18.5 9h1.5a1.5 1.5 0 0 1 1.5 1.5v8a2 2 0 0 1-3.9.5z'),
  notice:
    fill(
      'M12 2.5a6.8 6.8 0 0 1 6.8 6.8v4.2l1.5 2.6a1.2 1.2 0 0 1-1 1.8H4.7a1.2 1.2 0 0 1-1-1.8l1.5-2.6V9.3A6.8 6.8 0 0 1 12 2.5z',
    ) + pale(fill('M8.5 19h7a3.5 3.5 0 0 1-7 0z')),
  volunteer:
    heart(12.5, 7.8, 1.05) +
    pale(
      fill(
        'M2 14.5h3.5c2 0 3 1.5 4.8 1.5h3a1.6 1.6 0 0 1 0 3.2h-2.6 3.8l4.7-2.8a1.6 1.6 0 0 1 1.7 2.7l-5 3.2c-.5.3-1 .4-1.6.4H8.5L5.5 21.5H2z',
      ),
    ),
  wish:
    star(11, 13, 1.05) +
    pale(
      fill(
        'M19 2l.9 2.3 2.3.9-2.3.9L19 8.4l-.9-2.3-2.3-.9 2.3-.9zM20.5 17l.6 1.5 1.5.6-1.5.6-.6 1.5-.6-1.5-1.5-.6 1.5-.6z',
      ),
    ),
  points: pale(dot(12, 12, 9.8)) + star(12, 12.3, 0.72),
  info: pale(dot(12, 12, 9.8)) + dot(12, 7.3, 1.5) + line('M12 11.5v5.5', 2.6),
  book:
    fill('M11.2 6.1C9 4.7 6 4.1 3.3 4.2A1.3 1.3 0 0 0 2 5.5v11.7c0 .7.6 1.3 1.3 1.3 2.7 0 5.7.6 7.9 2z') +
    pale(fill('M12.8 6.1c2.2-1.4 5.2-2 7.9-1.9A1.3 1.3 0 0 1 22 5.5v11.7c0 .7-.6 1.3-1.3 1.3-2.7 0-5.7.6-7.9 2z')),
  duty:
    pale(box(2.5, 4.5, 17, 16, 2.5)) +
    fill('M5 4.5h12a2.5 2.5 0 0 1 2.5 2.5v2h-17V7A2.5 2.5 0 0 1 5 4.5z') +
    line('M7 2.8v2.5M15 2.8v2.5') +
    cut('M16.5 11.5a5.3 5.3 0 1 1 0 10.6 5.3 5.3 0 0 1 0-10.6zm-.8 2.3v3.6l2.8 1.6.8-1.3-2-1.2v-2.7z'),
  patrol: pale(fill(pin)) + line('M8.5 10l2.6 2.6 4.6-4.8', 2.4),
  diary:
    pale(fill('M6 2.5h11a2 2 0 0 1 2 2v15a2 2 0 0 1-2 2H6z')) +
    fill('M5 2.5h2.5v19H5a1.5 1.5 0 0 1-1.5-1.5V4A1.5 1.5 0 0 1 5 2.5z') +
    line('M10.5 7h5M10.5 10.5h3', 1.7) +
    fill('M20.2 10.3l1.6 1.6a1 1 0 0 1 0 1.4l-6 6-3 .6.6-3 6-6a.6.6 0 0 1 .8-.6z'),
  people:
    pale(box(2, 4.5, 20, 15, 2.5)) +
    dot(8, 10, 2.3) +
    fill('M4.2 16c0-2 1.6-3.3 3.8-3.3s3.8 1.3 3.8 3.3z') +
    line('M14.5 9.5h4M14.5 13.5h4', 1.8),
  grid:
    box(2.5, 2.5, 5.5, 5.5, 1.3) +
    box(9.3, 9.3, 5.5, 5.5, 1.3) +
    box(16, 16, 5.5, 5.5, 1.3) +
    box(16, 2.5, 5.5, 5.5, 1.3) +
    pale(
      box(9.3, 2.5, 5.5, 5.5, 1.3),
      box(2.5, 9.3, 5.5, 5.5, 1.3),
      box(16, 9.3, 5.5, 5.5, 1.3),
      box(2.5, 16, 5.5, 5.5, 1.3),
      box(9.3, 16, 5.5, 5.5, 1.3),
    ),
  school:
    fill('M11.3 3.7a1.7 1.7 0 0 1 1.4 0l9 4.2a.9.9 0 0 1 0 1.6l-9 4.2a1.7 1.7 0 0 1-1.4 0l-9-4.2a.9.9 0 0 1 0-1.6z') +
    pale(fill('M5.5 12l5.4 2.6a2.6 2.6 0 0 0 2.2 0l5.4-2.6v5c0 2-3 3.7-6.5 3.7S5.5 19 5.5 17z')) +
    line('M21 9.5v6', 1.6),
  company:
    cut(
      'M5 2.5h8a1.5 1.5 0 0 1 1.5 1.5v17.5h-11V4A1.5 1.5 0 0 1 5 2.5zM6.3 6v2h1.9V6zm3.6 0v2h1.9V6zM6.3 10.3v2h1.9v-2zm3.6 0v2h1.9v-2zM6.3 14.6v2h1.9v-2zm3.6 0v2h1.9v-2z',
    ) +
    pale(fill('M15.5 9h4a1.5 1.5 0 0 1 1.5 1.5v11h-5.5z')) +
    line('M2 21.5h20', 1.6),
  heat: pale(fill(flame)) + fill('M12.2 11.5c.5 1.7 3.2 2.8 3.2 5.6a3.4 3.4 0 0 1-6.8 0c0-2.7 2.4-3.7 3.6-5.6z'),
  message: pale(fill(bubble)) + line('M7 8.3h10M7 12.3h6.5', 1.9),
  scan:
    line('M3 8V5a2 2 0 0 1 2-2h3M16 3h3a2 2 0 0 1 2 2v3M21 16v3a2 2 0 0 1-2 2h-3M8 21H5a2 2 0 0 1-2-2v-3', 2.2) +
    pale(box(6, 6, 12, 12, 1.5)) +
    line('M4.5 12h15', 2),
  more: box(3, 3, 8, 8, 2.2) + box(3, 13, 8, 8, 2.2) + box(13, 13, 8, 8, 2.2) + pale(dot(17, 7, 4.3)),

  // Around home, family and city life
  home: pale(fill('M5 10.5h14v9a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2z')) + fill(roof) + box(10, 14.5, 4, 7, 1),
  family: person(7.5, 7.5, 0.9) + pale(person(17, 9.5, 0.78)),
  user:
    dot(12, 7.5, 4.5) +
    pale(fill('M3.5 20c0-4.5 3.6-7 8.5-7s8.5 2.5 8.5 7c0 .9-.7 1.5-1.5 1.5H5c-.8 0-1.5-.6-1.5-1.5z')),
  house:
    pale(box(3, 8, 8, 13.5, 1.5)) +
    cut(
      'M11.5 2.5h8A1.5 1.5 0 0 1 21 4v17.5H10V4a1.5 1.5 0 0 1 1.5-1.5zM13 6v2.2h1.8V6zm3.4 0v2.2h1.8V6zM13 10.5v2.2h1.8v-2.2zm3.4 0v2.2h1.8v-2.2zM13 15v2.2h1.8V15zm3.4 0v2.2h1.8V15z',
    ),
  health: pale(heart(12, 12, 1.75)) + line('M4.5 12.5h4l1.8-4 3 7 1.7-3h4.5', 1.9),
  hospital: pale(box(3, 3, 18, 18, 4)) + fill('M10.2 6.5h3.6v3.7h3.7v3.6h-3.7v3.7h-3.6v-3.7H6.5v-3.6h3.7z'),
  car:
    pale(fill('M6.2 5h11.6c.8 0 1.5.5 1.8 1.2L21.5 11h-19l1.9-4.8C4.7 5.5 5.4 5 6.2 5z')) +
    cut(
      'M3.5 10.5h17A1.5 1.5 0 0 1 22 12v5.5h-1.5V19a1.5 1.5 0 0 1-3 0v-1.5h-11V19a1.5 1.5 0 0 1-3 0v-1.5H2V12a1.5 1.5 0 0 1 1.5-1.5zm2.3 2.2a1.4 1.4 0 1 0 0 2.8 1.4 1.4 0 0 0 0-2.8zm12.4 0a1.4 1.4 0 1 0 0 2.8 1.4 1.4 0 0 0 0-2.8z',
    ),
  bus:
    cut(
      'M6 2.5h12A2.5 2.5 0 0 1 20.5 5v14h-2v1.5a1.3 1.3 0 0 1-2.6 0V19H8.1v1.5a1.3 1.3 0 0 1-2.6 0V19h-2V5A2.5 2.5 0 0 1 6 2.5zM5.7 6v6h12.6V6zM7.5 14a1.3 1.3 0 1 0 0 2.6 1.3 1.3 0 0 0 0-2.6zm9 0a1.3 1.3 0 1 0 0 2.6 1.3 1.3 0 0 0 0-2.6z',
    ) + pale(box(5.7, 6, 12.6, 6, 0)),
  water: pale(fill(drop)) + line('M8.3 14.5a3.9 3.9 0 0 0 3.4 3.8', 2),
  power:
    pale(dot(12, 12, 9.8)) +
    fill(
      'M13.2 4.5 7.3 12.6c-.2.3 0 .8.4.8h3.2l-.9 5.7c-.1.5.5.8.8.4l5.9-8.1c.2-.3 0-.8-.4-.8h-3.2l.9-5.7c.1-.5-.5-.8-.8-.4z',
    ),
  fire: fill(flame),
  safety: pale(fill(shield)) + line('M8 11.8l3 3 5.2-5.6', 2.3),
  police: pale(fill(shield)) + star(12, 11.8, 0.55),
  nature:
    pale(fill('M12 2.5c4 1.5 6.8 5 6.8 8.8 0 4-3 6.7-6.8 6.7s-6.8-2.7-6.8-6.7c0-3.8 2.8-7.3 6.8-8.8z')) +
    line('M12 9.5v12M12 14l3-2.5M12 12l-2.5-2', 1.9),
  city:
    pale(box(2.5, 11, 6, 10.5, 1), box(16, 8, 5.5, 13.5, 1)) +
    cut('M9.5 4 12 2.3 14.5 4v17.5h-5zM11.2 7v2h1.6V7zm0 4v2h1.6v-2zm0 4v2h1.6v-2z'),
  food:
    fill('M5.5 2.5v5M3.5 2.5') +
    line('M4 3v5a2.6 2.6 0 0 0 5.2 0V3M6.6 3v18', 1.9) +
    pale(fill('M17 2.5c2.2 0 4 2.7 4 6s-1.3 5-3 5.4V20a1.5 1.5 0 0 1-3 0V4.3c0-1 .8-1.8 2-1.8z')),
  stay:
    line('M2.5 5v14.5M21.5 19.5v-4', 2) +
    pale(fill('M10.5 8H18a3.5 3.5 0 0 1 3.5 3.5v3h-11z')) +
    dot(6.5, 11, 2.3) +
    fill('M2.5 14.5h19v2.5h-19z'),
  play:
    pale(
      fill(
        'M6 7.5h12a4.5 4.5 0 0 1 4.4 5.4l-.9 4.3a2.7 2.7 0 0 1-4.8 1L15 16H9l-1.7 2.2a2.7 2.7 0 0 1-4.8-1l-.9-4.3A4.5 4.5 0 0 1 6 7.5z',
      ),
    ) +
    line('M7.5 9.8v4M5.5 11.8h4', 1.7) +
    dot(15.5, 10.7, 1.2) +
    dot(18, 13, 1.2),
  tour:
    fill(
      'M2 19.5 8.6 8.3a1.2 1.2 0 0 1 2.1 0l3 5.2 1.6-2.6a1.2 1.2 0 0 1 2 0L22 19.5a.7.7 0 0 1-.6 1H2.6a.7.7 0 0 1-.6-1z',
    ) + pale(dot(17.5, 5.5, 2.7)),
  shopping:
    fill('M4.5 8h15l1.2 11.3a2 2 0 0 1-2 2.2H5.3a2 2 0 0 1-2-2.2z') +
    pale(fill('M8 9.5V7a4 4 0 0 1 8 0v2.5h-2V7a2 2 0 0 0-4 0v2.5z')),
  money: pale(box(2, 5, 20, 14, 2.5)) + line('M9 8l3 3.5L15 8M12 11.5V16M9.5 12h5M9.5 14.3h5', 1.6),
  credit:
    fill('M12 2.5 21 7v2H3V7z') +
    pale(box(4.5, 10, 3, 8, 0), box(10.5, 10, 3, 8, 0), box(16.5, 10, 3, 8, 0)) +
    box(3, 19, 18, 2.5, 1),
  gift:
    pale(fill('M4 12h16v7.5a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2z')) +
    box(2.5, 7.5, 19, 4, 1.2) +
    line('M12 8v13M12 7.5C9 7.5 7 6.5 7 4.7 7 3 10.5 2 12 7.5 13.5 2 17 3 17 4.7c0 1.8-2 2.8-5 2.8z', 1.6),
  party: line('M5 3v18.5', 2.2) + pale(fill('M6 4c4-2 7 2 14 0v10c-7 2-10-2-14 0z')) + star(12.5, 9, 0.4),

  // Work
  task:
    pale(box(4, 3.5, 16, 18, 2.5)) +
    box(8.5, 2, 7, 3.5, 1.3) +
    line('M7.5 11l1.5 1.5L11.5 10M14 11.3h2.5M7.5 16.5 9 18l2.5-2.5M14 16.8h2.5', 1.7),
  workflow:
    box(2.5, 3, 7, 6, 1.5) +
    pale(box(14.5, 9, 7, 6, 1.5)) +
    box(2.5, 15, 7, 6, 1.5) +
    line('M9.5 6h3M9.5 18h3M12.5 6v12M12.5 12h2', 1.6),
  meeting:
    person(12, 6, 0.72) +
    pale(person(5, 8.5, 0.62), person(19, 8.5, 0.62)) +
    fill('M3 17.5h18a1 1 0 0 1 1 1 3 3 0 0 1-3 3H5a3 3 0 0 1-3-3 1 1 0 0 1 1-1z'),
  document: pale(fill(sheet)) + line('M8 9h4M8 13h8M8 17h8', 1.8),
  policy: pale(fill(sheet)) + star(12, 10.5, 0.55) + line('M8 18h8', 1.8),
  chart: pale(box(3.5, 12, 4.5, 9, 1.2), box(16, 8, 4.5, 13, 1.2)) + box(9.8, 3, 4.5, 18, 1.2),
  calendar:
    pale(box(3, 4.5, 18, 17, 2.5)) +
    fill('M5.5 4.5h13A2.5 2.5 0 0 1 21 7v3H3V7a2.5 2.5 0 0 1 2.5-2.5z') +
    line('M8 2.8v3M16 2.8v3') +
    dot(8, 14, 1.3) +
    dot(12, 14, 1.3) +
    dot(16, 14, 1.3) +
    dot(8, 18, 1.3) +
    dot(12, 18, 1.3),
  clock: pale(dot(12, 12, 9.8)) + line('M12 6.5V12l3.5 2.5', 2.2),
  mail: pale(box(2, 4.5, 20, 15, 2.5)) + line('M3.5 7 12 13.3 20.5 7', 2),
  edit:
    pale(fill('M5 4h8l-2 2.5H6V18h11.5v-5L20 10.5V18.5a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2z')) +
    fill('M18.2 2.7a1.5 1.5 0 0 1 2.1 0l1 1a1.5 1.5 0 0 1 0 2.1l-8.6 8.6-3.7.6.6-3.7z'),
  complaint: pale(fill(bubble)) + line('M12 7v4', 2.4) + dot(12, 14.3, 1.4),
  award:
    pale(fill('M7.5 13.5h9l1.5 8-6-3-6 3z')) +
    cut('M12 2a7 7 0 1 1 0 14 7 7 0 0 1 0-14zm0 3.5a3.5 3.5 0 1 0 0 7 3.5 3.5 0 0 0 0-7z'),
  organisation:
    box(8.5, 2.5, 7, 6, 1.5) +
    pale(box(2, 15.5, 6, 6, 1.5), box(9, 15.5, 6, 6, 1.5), box(16, 15.5, 6, 6, 1.5)) +
    line('M12 8.5v7M5 15.5V12h14v3.5', 1.6),
  like:
    pale(box(2.5, 10, 4.5, 11, 1.5)) +
    fill(
      'M8.5 10.5l3.8-7.3c.3-.6 1-.9 1.6-.7a2.6 2.6 0 0 1 1.8 3l-.6 3h4.2a2.5 2.5 0 0 1 2.4 3.2l-2 7.3a2.5 2.5 0 0 1-2.4 1.8H8.5z',
    ),
  phone:
    fill(
      'M6.3 2.7l2.2 0c.6 0 1.1.4 1.3 1l1 3.4c.1.5 0 1-.4 1.4L8.6 10.2a12.5 12.5 0 0 0 5.2 5.2l1.7-1.8c.4-.4.9-.5 1.4-.4l3.4 1c.6.2 1 .7 1 1.3v2.2a3.2 3.2 0 0 1-3.4 3.2C10 20.4 3.6 14 3.1 6.1A3.2 3.2 0 0 1 6.3 2.7z',
    ) +
    pale(
      fill(
        'M14 2.5a7.5 7.5 0 0 1 7.5 7.5h-2A5.5 5.5 0 0 0 14 4.5zM14 6.3A3.7 3.7 0 0 1 17.7 10h-2A1.7 1.7 0 0 0 14 8.3z',
      ),
    ),
  location: cut(`${pin}M12 6.8a3.1 3.1 0 1 0 0 6.2 3.1 3.1 0 0 0 0-6.2z`),
  camera:
    pale(fill('M8.5 3.5h7l1.5 3h3a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2v-10a2 2 0 0 1 2-2h3z')) +
    cut('M12 8.3a4.9 4.9 0 1 1 0 9.8 4.9 4.9 0 0 1 0-9.8zm0 2.4a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5z'),
  setting: cut(
    'M10.3 2.5h3.4l.6 2.6 1.8 1 2.5-.8 1.7 3-1.9 1.8v2.1l1.9 1.8-1.7 3-2.5-.8-1.8 1-.6 2.6h-3.4l-.6-2.6-1.8-1-2.5.8-1.7-3 1.9-1.8v-2.1L3.7 8.3l1.7-3 2.5.8 1.8-1zM12 8.3a3.5 3.5 0 1 0 0 7 3.5 3.5 0 0 0 0-7z',
  ),
  search:
    cut('M10.5 2.5a8 8 0 1 1 0 16 8 8 0 0 1 0-16zm0 2.5a5.5 5.5 0 1 0 0 11 5.5 5.5 0 0 0 0-11z') +
    line('M16.5 16.5l4.5 4.5', 2.8),
  add: line('M12 4.5v15M4.5 12h15', 2.6),
  all: box(3, 3, 8, 8, 2) + box(13, 3, 8, 8, 2) + box(3, 13, 8, 8, 2) + box(13, 13, 8, 8, 2),
  filter: fill(
    'M3.5 3.5h17a1 1 0 0 1 .8 1.6L15 13v6.5a1 1 0 0 1-.5.9l-3.5 2a1 1 0 0 1-1.5-.9V13L2.7 5.1a1 1 0 0 1 .8-1.6z',
  ),
  collection: `<path fill="none" stroke="#000" stroke-width="1.9" stroke-linejoin="round" d="M12 3l2.8 5.7 6.2.9-4.5 4.4 1.1 6.2L12 17.3l-5.6 2.9L7.5 14 3 9.6l6.2-.9z"/>`,
  'collection-fill': star(12, 12.5, 1.2),

  // Care in times of illness
  transfer: truck + line('M8 8.8v4.4M5.8 11h4.4', 1.7),
  waiting: truck + line('M8 8.5V11l1.8 1.2', 1.6),
  monitor: pale(box(3, 3.5, 18, 17, 3)) + line('M6 12.5h2.5l2-4.5 3 8 2-3.5H18', 1.9),
  isolation: pale(fill('M5 10.5h14v9a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2z')) + fill(roof) + line('M12 13.5v5M9.5 16h5', 2),
  release: pale(fill('M5 10.5h14v9a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2z')) + fill(roof) + line('M9 16l2.2 2.2 4-4.2', 2),
}
/**
 * Taken from the object itself, so a new icon needs no second entry here. It lets the compiler
 * check the targets in otherNames: renaming a key that is used there fails to compile instead of
 * leaving a class without its icon.
 */
export type Icon = keyof typeof glyphs

/** Further names under which the server's entries ask for the same icons. */
export const otherNames: Record<string, Icon> = {
  flfw: 'law',
  'shijian-zhengcezixun': 'policy',
  zhuanyequanwei: 'award',
  'zzjx-fgyzjjshzz-fgyzjjzz': 'organisation',
  daizhuanyun: 'waiting',
  zhuanyunzhong: 'transfer',
  jiankangjiance: 'monitor',
  jujiageli: 'isolation',
  jizhonggeli: 'hospital',
  yixuejizhongzhiliao: 'health',
  jiechugeli: 'release',
  jiechuguankong: 'safety',
}

/**
 * Any string may be asked for, and one that is no key gives an empty string, so a misspelt icon
 * vanishes without an error. The names in otherNames are not looked up here; they work only as
 * style classes. Every #000 has to be replaced, not just the first: policy holds two, one in its
 * star and one in its line. Shapes without a stroke name no colour, so the caller must also set
 * the fill on a group around the result, as icon does.
 */
export const glyph = (name: string, colour = '#000') =>
  ((glyphs as Record<string, string>)[name] ?? '').replaceAll('#000', colour)
