import { fileURLToPath } from 'node:url'
import { cityViews } from './city.ts'
import { writeIcons } from './icons.ts'
import { marks } from './marks.ts'
import { portraits } from './people.ts'
import { render } from './render.ts'
import { servicePictures } from './services.ts'
import { states } from './states.ts'

// npx tsx scripts/pictures [part of a file name]: draws the app's pictures anew. Needs pngquant.
const root = fileURLToPath(new URL('../..', import.meta.url))
const wanted = process.argv[2] ?? ''

const pictures = [...cityViews, ...portraits, ...states, ...servicePictures, ...marks]

writeIcons(root)
await render(
  pictures.filter((picture) => picture.file.includes(wanted)),
  `${root}/public/static`,
)
