import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { buildServer, type Feature } from './core/server'
import { testing } from './core/testing'

const files = import.meta.glob<{ default: Feature }>('./features/*/index.ts')

/** One feature with a mistake in it must not take the others down. */
const leftOut = (file: string) => (error: unknown) => console.error(`${file} is left out:`, error)

async function readFeatures(): Promise<Feature[]> {
  const read = await Promise.all(
    Object.entries(files).map(async ([file, load]): Promise<Feature> => {
      const feature = await load().catch(leftOut(file))
      return (server) => {
        try {
          feature?.default(server)
        } catch (error) {
          leftOut(file)(error)
        }
      }
    }),
  )
  // Lays the sample data anew; those signed in stay so.
  if (testing)
    read.push(({ open }) =>
      open.post('test/reset', async () => {
        ;(await current).close()
        current = Promise.resolve(buildServer(read))
      }),
    )
  return read
}

/** Without a file, as in tests and while developing, everything is forgotten when the server ends. */
async function start(file = process.env.VELMORA_DATA) {
  const disk = file ? new (await import('./core/disk')).Disk(file, process.argv.includes('--fresh')) : undefined
  if (disk) process.on('exit', () => disk.close())
  await disk?.moveContents()
  return buildServer(await readFeatures(), disk)
}

let current = start()
export const ready = current

export const handles = (url: string) => /^\/(api|place|preview|web|tiles)\//.test(url)

export const listener: (request: IncomingMessage, response: ServerResponse) => Promise<void> = getRequestListener(
  async (request) => (await current).fetch(request),
  { overrideGlobalObjects: false },
)

export { upgrade } from './core/push'
