import { exec } from 'node:child_process'
import { installBrowser, installIphone, installPackages } from './install.mjs'

// npm test: everything that must hold before a change is handed in.
installPackages()
installBrowser()
installIphone()

/** Steps in one line run at the same time. */
const steps = [
  ['npm run --silent build', 'prettier --check --log-level warn .', 'oxlint --quiet'],
  ['vue-tsc --noEmit', 'vitest run'],
  ['playwright test'],
]
const env = { ...process.env, PATH: `node_modules/.bin:${process.env.PATH}` }

/** One step alone is told as it goes; of several, each when it is done. */
function take(step, alone) {
  const started = Date.now()
  return new Promise((resolve) => {
    const running = exec(step, { env, maxBuffer: Infinity }, (error, told, wrong) => {
      const time = `${((Date.now() - started) / 1000).toFixed(1)} s`
      console.warn(`${alone ? '' : told + wrong}\n> ${step}: ${error ? 'failed' : 'passed'} after ${time}`)
      resolve(!error)
    })
    if (!alone) return
    running.stdout.pipe(process.stdout)
    running.stderr.pipe(process.stderr)
  })
}

for (const group of steps) {
  const passed = await Promise.all(group.map((step) => take(step, group.length === 1)))
  if (passed.includes(false)) process.exit(1)
}
