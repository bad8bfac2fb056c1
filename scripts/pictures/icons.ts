import { mkdirSync, writeFileSync } from 'node:fs'
import { glyphs, otherNames } from './glyphs.ts'

/** Each icon as a file, and the style classes that show it in the colour and size of the text around it. */
export function writeIcons(root: string) {
  mkdirSync(`${root}/public/static/icons`, { recursive: true })
  for (const [name, shapes] of Object.entries(glyphs)) {
    const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24">${shapes}</svg>\n`
    writeFileSync(`${root}/public/static/icons/${name}.svg`, picture)
  }
  const names = { ...Object.fromEntries(Object.keys(glyphs).map((name) => [name, name])), ...otherNames }
  const rules = Object.entries(names).map(
    ([name, file]) => `.icon-${name} {\n  --icon: url('/static/icons/${file}.svg');\n}\n`,
  )
  writeFileSync(`${root}/src/styles/icons.css`, `${head}\n${rules.join('\n')}`)
}

const head = `/* Written by scripts/pictures. An unknown name shows the icon for all services. */
.iconfont {
  display: inline-block;
  flex: none;
  width: 1em;
  height: 1em;
  vertical-align: -0.125em;
  background: currentcolor;
  -webkit-mask: var(--icon, url('/static/icons/all.svg')) center / contain no-repeat;
  mask: var(--icon, url('/static/icons/all.svg')) center / contain no-repeat;
}
`
