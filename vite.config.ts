import { fileURLToPath } from 'node:url'
import { globSync } from 'tinyglobby'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import type { Plugin, ViteDevServer } from 'vite'
import { defineConfig } from 'vitest/config'
import { chunks } from './scripts/chunks.ts'
import { iconFont } from './scripts/iconFont.ts'
import { localPages } from './scripts/localPages.ts'
import { olderSelectors } from './scripts/olderSelectors.ts'
import { rpx } from './scripts/rpx.ts'
import { startPicture } from './scripts/startPicture.ts'

const port = Number(process.env.PORT ?? 8080)
// Named ahead, so that opening a page never makes the development server bundle again.
const vantParts = globSync('node_modules/vant/es/*/{,style/}index.mjs').map((file) => file.slice(13, -4))
const building = process.argv.includes('build')

/** Each by its own file: by the library's index, what the app starts with would bring all of them. */
function vantPart(name: string) {
  if (!name.startsWith('Van')) return undefined
  const folder = `vant/es${name.slice(3).replaceAll(/[A-Z]/g, (letter, at) => `${at ? '-' : '/'}${letter.toLowerCase()}`)}`
  return { name: name.slice(3), from: `${folder}/index`, sideEffects: `${folder}/style/index` }
}

/** While developing, the stand-in server answers in the same process and port as the app. */
function standInServer(): Plugin {
  return {
    name: 'stand-in-server',
    apply: (_, { command, mode }) => command === 'serve' && mode !== 'test',
    configureServer(vite: ViteDevServer) {
      const load = () => vite.ssrLoadModule('/server/app.ts') as Promise<typeof import('./server/app')>
      // Features, pages and controls are gathered from their folders: read them again when one comes or goes.
      const gatherer: [RegExp, 'ssr' | 'client', string][] = [
        [/\/server\/features\/[^/]+\/index\.ts$/, 'ssr', './server/app.ts'],
        [/\/src\/pages\/.*\.vue$/, 'client', './src/platform/parts/openPage.ts'],
        [/\/src\/views\/.*\.vue$/, 'client', './src/platform/parts/furtherPages.ts'],
        [/\/src\/components\/.*\.vue$/, 'client', './src/components/form/parts/controls.ts'],
      ]
      const gather = (file: string) => {
        for (const [pattern, side, reader] of gatherer)
          if (pattern.test(file))
            vite.environments[side]!.moduleGraph.onFileChange(fileURLToPath(new URL(reader, import.meta.url)))
      }
      vite.watcher.on('add', gather).on('unlink', gather)
      // A mistake in the server's code is told to the browser; the next request tries again.
      vite.middlewares.use((request, response, next) => {
        load()
          .then(({ handles, listener }) => (handles(request.url ?? '') ? listener(request, response) : next()))
          .catch(next)
      })
      vite.httpServer?.on('upgrade', (request, socket, head) => {
        load()
          .then(({ handles, upgrade }) => handles(request.url ?? '') && upgrade(request, socket, head))
          .catch(() => socket.destroy())
      })
    },
  }
}

export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  plugins: [
    // Pictures under /static/ are the deployment's own; their addresses stay as written.
    vue({ template: { transformAssetUrls: false } }),
    components({
      dirs: ['src/components'],
      globsExclude: ['src/components/**/parts/**'],
      // Tells the type check what templates and forms may name.
      dts: process.env.VITEST ? false : 'src/components.d.ts',
      resolvers: [vantPart],
    }),
    iconFont(),
    localPages(),
    startPicture(),
    olderSelectors(),
    standInServer(),
  ],
  css: { postcss: { plugins: [rpx()] } },
  // Neither the app nor its controls use this half of Vue.
  define: { __VUE_OPTIONS_API__: !building },
  optimizeDeps: {
    entries: ['src/main.ts', 'src/**/*.vue', 'src/hybrid/html/*.html'],
    include: [...vantParts, 'wasm-media-encoders'],
  },
  logLevel: building ? 'warn' : 'info',
  cacheDir: `node_modules/.vite-${port}`,
  server: { port, strictPort: true, host: '127.0.0.1', hmr: false, watch: { ignored: ['**/shots/**', '**/dist/**'] } },
  build: {
    outDir: 'dist/app',
    // The PDF reader is large and loads with the first document.
    chunkSizeWarningLimit: 1500,
    copyPublicDir: !process.argv.includes('--ssr'),
    target: ['chrome80', 'safari13.1'],
    // A form's controls are found by name as they are needed, and some pages bring the same ones themselves.
    rolldownOptions: {
      checks: { ineffectiveDynamicImport: false },
      output: { codeSplitting: process.argv.includes('--ssr') || chunks },
    },
    // What the app starts with is asked for at once. Later a page's scripts load when it opens: only its styles are
    // worth a list.
    modulePreload: {
      polyfill: false,
      resolveDependencies: (_, files, { hostType }) =>
        hostType === 'html' ? files : files.filter((file) => file.endsWith('.css')),
    },
  },
  test: {
    environment: 'happy-dom',
    // A busy machine is no fault of the code.
    testTimeout: 30_000,
    include: ['src/**/*.test.ts', 'server/**/*.test.ts'],
    env: { TZ: 'Asia/Shanghai' },
    setupFiles: ['./scripts/unit-setup.ts'],
    server: { deps: { inline: ['vant'] } },
  },
})
