import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'

export const handles = (url: string) => /^\/(api|place|preview|web|tiles)\//.test(url)

export async function listener(_request: IncomingMessage, response: ServerResponse) {
  response.writeHead(404).end()
}

export function upgrade(_request: IncomingMessage, socket: Duplex, _head: Buffer) {
  socket.destroy()
}
