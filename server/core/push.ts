import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer } from 'ws'
import { live, sessionOf } from './live'

const sockets = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 })

let awayUntil = 0

/** Loses every connection and takes none for some time: for trying out what the app makes of it. */
export function hangUp(seconds = 0) {
  awayUntil = Date.now() + seconds * 1000
  for (const phone of live.sockets.keys()) phone.terminate()
}

/** `/api/core/ws/info?access_token=…`: pushed messages, and an answer to each sign of life. */
export function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
  const { pathname, searchParams } = new URL(request.url ?? '', 'http://localhost')
  const session = sessionOf('access', searchParams.get('access_token') ?? '')
  if (pathname !== '/api/core/ws/info' || !session || Date.now() < awayUntil) {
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

/** To every phone on which this user is signed in. */
export function push(userId: unknown, message: object) {
  const text = JSON.stringify(message)
  for (const [phone, session] of live.sockets) if (String(session.userId) === String(userId)) phone.send(text)
}
