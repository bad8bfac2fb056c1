import { spawn } from 'node:child_process'
import { createInterface } from 'node:readline'

/** Starts the built app with its stand-in server and fresh sample data on a free port. */
export async function startServer() {
  const server = spawn('node', ['dist/server/main.js'], {
    env: { ...process.env, PORT: '0', VELMORA_TEST: '1' },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  for await (const line of createInterface({ input: server.stdout })) {
    const address = line.match(/http:\/\/\S+/)?.[0]
    if (address) return { stop: () => server.kill(), address: address.replace(/\/$/, '') }
  }
  throw new Error('The server ended before it was ready')
}
