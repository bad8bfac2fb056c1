import { installBrowser, installPackages, run } from './install.mjs'

// npm test: everything that must hold before a change is handed in.
installPackages()
installBrowser()

const steps = [
  'prettier --check --log-level warn .',
  'oxlint --quiet',
  'npm run --silent build',
  'vue-tsc --noEmit',
  'vitest run',
  'playwright test',
]
const env = { ...process.env, PATH: `node_modules/.bin:${process.env.PATH}`, TZ: 'Asia/Shanghai' }

for (const step of steps) {
  console.warn(`\n> ${step}`)
  const started = Date.now()
  try {
    run(step, { env })
  } catch {
    console.error(`failed: ${step}`)
    process.exit(1)
  }
  console.warn(`  ${((Date.now() - started) / 1000).toFixed(1)} s`)
}
