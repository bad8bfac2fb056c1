/*
 * Builds the HTTP handler of the server from a list of routes. Each call is read into a `Call`
 * first, then answered inside `store.run` and `once`, and plain data is wrapped as code, msg and
 * data. Refusals and errors thrown on the way end in `onError`, which gives them the same shape.
 * Under `testing`, calls below /api/ also pass through disturbances and loosened answers.
 */
import { Hono, type HonoRequest } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { callFrom } from './call'
import { Upload } from './contents'
import { loose, loosely } from './loose'
import type { onceIn } from './once'
import { Refusal, refuse } from './refusal'
import { bySpecificity, type Route } from './routes'
import type { Server } from './server'
import type { Store } from './store'
import { type Disturbance, Disturbances, testing } from './testing'

/** Answers a body without the envelope. */
export const bare = (body: unknown, status = 200) => Response.json(body, { status })
/** Leads a browser to another address. */
export const redirect = (Location: string) => new Response(null, { status: 302, headers: { Location } })

const refusalReply = ({ message, status, code }: Refusal) => bare({ code, msg: message, data: null }, status)

const replyOf = (data: unknown) => (data instanceof Response ? data : bare({ code: 0, msg: 'success', data }))

const brings = ({ raw, url }: HonoRequest) => Number(raw.headers.get('content-length')) > 0 || url.includes('?')

/** Finds the route of a call and wraps what it answers. */
export function answering(routes: Route[], server: Server, store: Store, once: ReturnType<typeof onceIn>) {
  const app = new Hono({ strict: false })
  // What plays the map services is as strict as they are: a call with headers unknown to them fails in a browser.
  app.use('/tiles/*', cors({ origin: '*', allowHeaders: ['content-type'] }))
  app.use(cors({ origin: '*', maxAge: 600 }), compress())
  if (testing) {
    const disturbances = new Disturbances()
    app.post('/api/test/disturb', async ({ req }) => {
      disturbances.add(await req.json<Disturbance>())
      return bare({ code: 0 })
    })
    app.post('/api/test/loose', async ({ req }) => {
      Object.assign(loose, await req.json<typeof loose>())
      return bare({ code: 0 })
    })
    // Stands after the two test routes, which therefore answer undisturbed, and before the real
    // ones, which it has to wrap.
    app.use('/api/*', async (context, next) => {
      await disturbances.meet(context.req.raw)
      await next()
      context.res = await loosely(context.res, context.req.path)
    })
  }
  // Hono tries handlers in the order they were added, so the sorting decides which of two matching
  // paths answers.
  for (const { method, path, answer, goesOn } of routes.sort(bySpecificity))
    app.on(method, [path], async (context) => {
      const call = await callFrom(context, server)
      let later: (() => unknown) | undefined
      const reply = async () => {
        const data = await answer(call)
        // A function as answer is work for after `store.run`; what it returns then replaces the
        // reply made here.
        if (typeof data === 'function') later = data as typeof later
        return replyOf(data)
      }
      try {
        const response = await store.run(() => once(call, reply, goesOn))
        // Awaited inside the `try`, so that uploads are dropped only once the later work is done.
        return later ? replyOf(await later()) : response
      } finally {
        // A kept upload has been renamed by then, and dropping its old path does nothing.
        for (const one of Object.values(call.body())) if (one instanceof Upload) void one.drop()
      }
    })
  app.notFound(() => refusalReply(refuse('没有找到程序接口', 404)))
  app.onError((error, { req }) => {
    if (error instanceof Refusal) return refusalReply(error)
    // Logged in either case: a TypeError on a call with "?id=x" is answered as unreadable input,
    // the same one on a call without query or body as a 500.
    console.error(error)
    // A number where a text belongs, or a list that is none.
    if (/^(Type|Range|Syntax|URI)Error$/.test(error.name) && brings(req))
      return refusalReply(refuse('提交的内容无法识别'))
    return refusalReply(refuse('服务器繁忙，请稍后再试', 500))
  })
  return app.fetch
}
