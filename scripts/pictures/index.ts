/*
 * Joins the picture lists of the modules and hands them to render with the folder for static
 * files. An argument narrows the list by a plain, case-sensitive match on the path, so maps/ picks
 * that folder.
 */
import { fileURLToPath } from 'node:url'
import { cityViews } from './city.ts'
import { documents } from './documents.ts'
import { chatFaces } from './faces.ts'
import { writeIcons } from './icons.ts'
import { marks } from './marks.ts'
import { panorama } from './panorama.ts'
import { portraits } from './people.ts'
import { render } from './render.ts'
import { reportPhotos } from './reports.ts'
import { servicePictures } from './services.ts'
import { writeSound } from './sound.ts'
import { states } from './states.ts'

// npx tsx scripts/pictures [part of a file name]: makes the app's pictures, icons and sound anew.
const root = fileURLToPath(new URL('../..', import.meta.url))
const folder = `${root}/public/static`
const wanted = process.argv[2]

const pictures = [
  ...cityViews,
  ...reportPhotos,
  ...portraits,
  ...states,
  ...servicePictures,
  ...marks,
  ...panorama,
  ...documents,
  ...chatFaces,
]

// Icons and sound are not in the list and cannot be matched by name; a narrowed run leaves them as
// they are.
if (!wanted) {
  writeIcons(root)
  writeSound(folder)
}
await render(wanted ? pictures.filter((picture) => picture.file.includes(wanted)) : pictures, folder)
