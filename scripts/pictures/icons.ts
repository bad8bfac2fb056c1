import { writeFileSync } from 'node:fs'
import { glyphs, otherNames } from './glyphs.ts'

const size = 24
/** From one icon to the next; the gap keeps each free of traces of its neighbours. */
const pitch = 32

/** All icons below each other in one file, and the style classes that show one in the colour and size of its text. */
export function writeIcons(root: string) {
  const names = Object.keys(glyphs)
  const height = pitch * (names.length - 1) + size
  const shapes = Object.values(glyphs).map(
    (glyph, place) => `<g transform="translate(0 ${place * pitch})">${glyph}</g>\n`,
  )
  writeFileSync(
    `${root}/public/static/icons.svg`,
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${height}" viewBox="0 0 ${size} ${height}">\n${shapes.join('')}</svg>\n`,
  )
  const classes = [...names.map((name) => [name, name]), ...Object.entries(otherNames)]
  const rules = classes.map(([name, glyph]) => `.icon-${name} {\n  --place: ${names.indexOf(glyph!)};\n}\n`)
  writeFileSync(`${root}/src/styles/icons.css`, `${head(names)}\n${rules.join('\n')}`)
}

const head = (names: string[]) => `/* Written by scripts/pictures. An unknown name shows the icon for all services. */
.iconfont {
  --place: ${names.indexOf('all')};
  --icon: url('/static/icons.svg') 0 calc(100% * var(--place) / ${names.length - 1}) / 100% auto no-repeat;

  display: inline-block;
  flex: none;
  width: 1em;
  height: 1em;
  vertical-align: -0.125em;
  background: currentcolor;
  -webkit-mask: var(--icon);
  mask: var(--icon);
}
`
