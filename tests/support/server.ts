import { spawn } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { createInterface } from 'node:readline'
import { globSync } from 'tinyglobby'

const built = 'dist/server/main.js'

/** Says when the app is not what its sources are now. */
function checkBuild() {
  if (!existsSync(built)) throw new Error('Nothing is built yet: npm run build')
  const changed = (file: string) => statSync(file).mtimeMs
  const newer = globSync(['src/**', 'server/**', 'public/**']).find((file) => changed(file) > changed(built))
  if (newer) console.warn(`The build is older than ${newer}: npm run build`)
}

/** Starts the built app with its stand-in server on a free port: with fresh sample data, or with what is in a file. */
export async function startServer(file?: string) {
  checkBuild()
  const server = spawn('node', [built], {
    env: { ...process.env, PORT: '0', ...(file ? { VELMORA_DATA: file } : { VELMORA_TEST: '1' }) },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  const ended = new Promise((resolve) => server.once('exit', resolve))
  for await (const line of createInterface({ input: server.stdout })) {
    const address = line.match(/http:\/\/\S+/)?.[0]
    if (address)
      return { stop: (signal?: NodeJS.Signals) => server.kill(signal), ended, address: address.replace(/\/$/, '') }
  }
  throw new Error('The server ended before it was ready')
}
