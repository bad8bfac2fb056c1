import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { live, sessionOf } from './live'
import { loose, loosened } from './loose'

const sockets = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 })

const longestSilence = 180_000
const mostWaiting = 1024 * 1024

let awayUntil = 0

/** Loses every connection and takes none for some time: for trying out what the app makes of it. */
export function hangUp(seconds = 0) {
  awayUntil = Date.now() + seconds * 1000
  for (const phone of live.sockets.keys()) phone.terminate()
}

/** `/api/core/ws/info?access_token=…`: pushed messages, and an answer to each sign of life. */
export function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
  // A phone may lose its line at any moment, also before the answer.
  socket.on('error', () => socket.destroy())
  const [path, query] = (request.url ?? '').split('?')
  const session = sessionOf('access', new URLSearchParams(query).get('access_token') ?? '')
  if (path !== '/api/core/ws/info' || !session || Date.now() < awayUntil) {
    socket.once('finish', () => socket.destroy())
    socket.end('HTTP/1.1 401 Unauthorized\r\nConnection: close\r\n\r\n')
    return
  }
  sockets.handleUpgrade(request, socket, head, (phone) => {
    live.sockets.set(phone, session)
    // An app gives a sign of life every ten seconds, in the background every minute.
    request.socket.setTimeout(longestSilence, () => phone.terminate())
    phone.on('message', () => send(phone, '{"type":"pong"}'))
    phone.on('close', () => live.sockets.delete(phone))
    phone.on('error', () => phone.close())
  })
}

/** What a phone doesn't take would pile up here. It asks for what it has missed when it comes back. */
function send(phone: WebSocket, text: string) {
  if (phone.bufferedAmount > mostWaiting) phone.terminate()
  else phone.send(text)
}

/** To every phone on which this user is signed in. */
export function push(userId: unknown, message: object) {
  const text = JSON.stringify(loose.on ? loosened(message) : message)
  for (const [phone, session] of live.sockets) if (String(session.userId) === String(userId)) send(phone, text)
}
