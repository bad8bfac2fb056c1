import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import type { Accounts } from './accounts'
import { callFrom } from './call'
import type { onceIn } from './once'
import { Refusal, refuse } from './refusal'
import { bySpecificity, type Route } from './routes'
import type { Store } from './store'
import { type Disturbance, Disturbances, testing } from './testing'

/** Answers a body without the envelope. */
export const bare = (body: unknown, status = 200) => Response.json(body, { status })
const refusalReply = ({ message, status }: Refusal) => bare({ code: 1, msg: message, data: null }, status)

/** Finds the route of a call and wraps what it answers. */
export function answering(routes: Route[], accounts: Accounts, store: Store, once: ReturnType<typeof onceIn>) {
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
    app.use('/api/*', async ({ req }, next) => {
      await disturbances.meet(req.raw)
      await next()
    })
  }
  for (const { method, path, answer } of routes.sort(bySpecificity))
    app.on(method, [path], async (context) => {
      const call = await callFrom(context, accounts)
      const reply = async () => {
        const data = await answer(call)
        return data instanceof Response ? data : bare({ code: 0, msg: 'success', data })
      }
      return store.run(() => once(call, reply))
    })
  app.notFound(() => refusalReply(refuse('没有找到程序接口', 404)))
  app.onError((error) => {
    if (error instanceof Refusal) return refusalReply(error)
    console.error(error)
    return refusalReply(refuse('服务器繁忙，请稍后再试', 500))
  })
  return app.fetch
}
