import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { etag } from 'hono/etag'
import { handles, listener, ready, upgrade } from './app'

/** The built app with the stand-in server beside it, on one port. */
const root = fileURLToPath(new URL('../app', import.meta.url))

const app = new Hono()
app.use(compress(), etag())
app.use(async (context, next) => {
  await next()
  const { path } = context.req
  // Names under /assets/ change with their contents.
  const age = path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'max-age=86400'
  const lasting = context.res.ok && /^\/(assets|static)\//.test(path)
  context.header('Cache-Control', lasting ? age : 'no-cache')
})
app.use(serveStatic({ root }))

const serveApp = getRequestListener(app.fetch)
const server = createServer((request, response) =>
  handles(request.url ?? '') ? listener(request, response) : serveApp(request, response),
)
server.on('upgrade', upgrade)
server.on('error', (error: NodeJS.ErrnoException) => {
  const text = error.code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another one with PORT=….` : error.message
  console.error(text)
  process.exit(1)
})

const port = Number(process.env.PORT ?? 8080)
const listen = () =>
  server.listen(port, () => {
    process.stdout.write(`Velmora: http://localhost:${(server.address() as AddressInfo).port}/\n`)
  })
ready.then(listen, (error: Error) => {
  console.error(error.message)
  process.exit(1)
})

// At once, also with phones connected: what was answered is stored, and what wasn't is taken back.
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit(0))
