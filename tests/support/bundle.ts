import { fileURLToPath } from 'node:url'
import { build, type Rollup } from 'vite'

const src = fileURLToPath(new URL('../../src', import.meta.url))
const entry = `${src}/bundled.ts`

/** A script for a bare page in a real browser; what `code` exports is there as `bundled`. */
export async function bundle(code: string): Promise<string> {
  const bundles = await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': src } },
    define: { 'process.env.NODE_ENV': '"production"' },
    plugins: [
      {
        name: 'entry',
        resolveId: (id) => (id === entry ? id : undefined),
        load: (id) => (id === entry ? code : undefined),
      },
    ],
    build: { write: false, lib: { entry, formats: ['iife'], name: 'bundled' } },
  })
  return (bundles as Rollup.RollupOutput[])[0]!.output[0].code
}
