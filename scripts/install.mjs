import { execSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'

export const run = (command, options = {}) => execSync(command, { stdio: 'inherit', ...options })

const has = (command) => {
  try {
    execSync(command, { stdio: 'pipe' })
    return true
  } catch {
    return false
  }
}

/** Installs the packages when they are missing or no longer those of package-lock.json. */
export function installPackages() {
  const wanted = JSON.parse(readFileSync('package-lock.json', 'utf8')).packages
  const record = 'node_modules/.package-lock.json'
  const installed = existsSync(record) ? JSON.parse(readFileSync(record, 'utf8')).packages : {}
  const same = Object.entries(wanted).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  )
  if (!same) run('npm ci --no-fund --no-audit')
}

const sudo = process.getuid?.() === 0 ? '' : 'sudo '
const install = (names) =>
  run(
    `which apt-get && ${sudo}apt-get update -q && ${sudo}apt-get install -yq --no-install-recommends ${names.join(' ')}`,
  )

/** Chromium and a font with Chinese characters, for the journeys in a real browser. */
export function installBrowser() {
  const missing = [
    !['chromium', 'chromium-browser', 'google-chrome'].some((name) => has(`which ${name}`)) && 'chromium',
    // Only Linux comes without one.
    process.platform === 'linux' && !has('fc-list :lang=zh | grep -q .') && 'fonts-noto-cjk',
  ].filter(Boolean)
  if (!missing.length) return
  if (!has('which apt-get')) {
    console.error(`Please install ${missing.join(' and ')} with this machine's package manager.`)
    process.exit(1)
  }
  install(missing)
}

/** The engine that iPhones use, for one journey. Where it can't be had, that one is left out. */
export function installIphone() {
  const missing = [!has('which WebKitWebDriver') && 'webkit2gtk-driver', !has('which Xvfb') && 'xvfb'].filter(Boolean)
  if (!missing.length) return
  try {
    install(missing)
  } catch {
    console.warn(`\nThe journey on an iPhone is left out: ${missing.join(' and ')} could not be installed.`)
  }
}
