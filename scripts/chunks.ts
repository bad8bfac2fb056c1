import { fileURLToPath } from 'node:url'
import { globSync } from 'tinyglobby'

interface Graph {
  getModuleInfo: (id: string) => { importedIds: readonly string[] } | null
}

const absolute = (file: string) => fileURLToPath(new URL(`../${file}`, import.meta.url))

function reached(files: readonly string[], graph: Graph) {
  const found = new Set(files.map(absolute))
  for (const one of found) for (const id of graph.getModuleInfo(one)?.importedIds ?? []) found.add(id)
  return found
}

let app: Set<string> | undefined
let smallPages: Set<string>

/** What the app starts with; "base" is used by the small pages beside it, too. */
function startChunk(id: string, graph: Graph) {
  app ??= reached(['src/main.ts'], graph)
  smallPages ??= reached(globSync('src/hybrid/html/*.html'), graph)
  if (!app.has(id)) return null
  return smallPages.has(id) ? 'base' : 'start'
}

/**
 * What many pages use comes in a few files. Each in its own, a form asks for a hundred of them, which takes four seconds
 * on a slow line.
 */
export const chunks = {
  groups: [
    { debugName: 'start', name: startChunk, priority: 2 },
    { name: 'controls', test: /\/src\/components\/(?!.*\/parts\/).*\/v[A-Z]\w*\.vue/, priority: 1 },
    { name: 'shared', minShareCount: 20 },
  ],
}
