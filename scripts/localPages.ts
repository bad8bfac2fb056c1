/*
 * Adds the small pages to the build and gives them the same address in development and in the
 * finished app, though their sources lie under src.
 */
import { globSync } from 'tinyglobby'
import type { Plugin } from 'vite'

/** The small pages under `src/hybrid/html` are built beside the app and answer at `/hybrid/html/<name>.html`. */
export function localPages(): Plugin {
  return {
    name: 'local-pages',
    apply: (_, { isSsrBuild }) => !isSsrBuild,
    config: () => ({
      build: { rolldownOptions: { input: ['index.html', ...globSync('src/hybrid/html/*.html')] } },
    }),
    configureServer(vite) {
      vite.middlewares.use((request, _, next) => {
        request.url = request.url?.replace(/^\/hybrid\//, '/src/hybrid/')
        next()
      })
    },
    generateBundle: {
      order: 'post',
      // Runs late, when the pages are already in the bundle under their source paths.
      handler(_, bundle) {
        for (const file of Object.values(bundle)) file.fileName = file.fileName.replace(/^src\/hybrid\//, 'hybrid/')
      },
    },
  }
}
