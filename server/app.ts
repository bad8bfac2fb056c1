import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { getRequestListener } from '@hono/node-server'
import { WebSocketServer } from 'ws'
import { live, sessionOf } from './core/live'
import { buildServer, type Feature } from './core/server'

const files = import.meta.glob<{ default: Feature }>('./features/*/index.ts')

async function readFeatures(): Promise<Feature[]> {
  const features = await Promise.all(
    Object.entries(files).map(async ([file, load]) => {
      try {
        return (await load()).default
      } catch (error) {
        // One feature with a mistake in it must not take the others down.
        console.error(`${file} is left out:`, error)
      }
    }),
  )
  return features.filter((feature) => feature !== undefined)
}

const features = await readFeatures()
let current = buildServer(features)

/** Lays the sample data anew. */
export const reset = () => void (current = buildServer(features))

export const handles = (url: string) => /^\/(api|place|preview|web|tiles)\//.test(url)

export const listener: (request: IncomingMessage, response: ServerResponse) => Promise<void> = getRequestListener(
  (request) => current.fetch(request),
  { overrideGlobalObjects: false },
)

const sockets = new WebSocketServer({ noServer: true })

/** `/api/core/ws/info?access_token=…`: pushed messages, and an answer to each sign of life. */
export function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
  const { pathname, searchParams } = new URL(request.url ?? '', 'http://localhost')
  const session = sessionOf('access', searchParams.get('access_token') ?? '')
  if (pathname !== '/api/core/ws/info' || !session) {
    socket.end('HTTP/1.1 401 Unauthorized\r\nConnection: close\r\n\r\n')
    return
  }
  sockets.handleUpgrade(request, socket, head, (phone) => {
    live.sockets.set(phone, session)
    phone.on('message', () => phone.send('{"type":"pong"}'))
    phone.on('close', () => live.sockets.delete(phone))
    phone.on('error', () => phone.close())
  })
}
