import { fileURLToPath } from 'node:url'
import { writeIcons } from './icons.ts'

// npx tsx scripts/pictures: draws the app's pictures anew.
const root = fileURLToPath(new URL('../..', import.meta.url))

writeIcons(root)
