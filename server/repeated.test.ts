import { expect, it, vi } from 'vitest'
import { people, userOf } from './city/people'
import type { Route } from './core/routes'
import { buildServer, type Feature } from './core/server'

const { asked } = vi.hoisted(() => ({ asked: [] as { method: string; url: string; params?: { saveKey?: string } }[] }))
vi.mock('@/platform/exchange', () => ({
  exchange: async (call: (typeof asked)[number]) => (asked.push(call), { status: 200, data: { code: 1 } }),
}))
const modules = import.meta.glob<object>(['../src/api/**/*.ts', '!**/*.test.ts'], { eager: true })
vi.stubGlobal('fetch', undefined)
const features = import.meta.glob<{ default: Feature }>('./features/*/index.ts', { eager: true })

/** What the app gets without a key. Each of its calls is made, with something that passes for a text and for a list. */
async function gotWithoutKey() {
  const calls = Object.values(modules).flatMap((module) => Object.values(module).flatMap(Object.values))
  const some = ['1']
  for (const call of calls) await (async () => call(some, some, some))().catch(() => undefined)
  const gets = asked.filter(({ method, params }) => method === 'get' && !params?.saveKey)
  return gets.map(({ url }) => new URL(url).pathname)
}

it('a GET that does something has a key, unless it can be repeated', async () => {
  const { server, routes, tables, close } = buildServer(Object.values(features).map((one) => one.default))
  close()
  const records = [...tables.values()].filter(({ outlastsRefusal }) => !outlastsRefusal)
  const count = () => records.reduce((sum, { all }) => sum + all.length, 0)
  const ids = new Set(people.map(({ phone }) => phone))
  for (const { all, options } of records) for (const row of all) ids.add(String(row[options.key ?? 'id']))
  const user = server.accounts.find(userOf('worker'))!

  /** Whether it adds or removes records; undefined when it is refused. */
  async function changes({ path, answer }: Route, id: unknown) {
    const params = Object.fromEntries([...path.matchAll(/:(\w+)/g)].map(([, name]) => [name, id]))
    const before = count()
    try {
      await answer({ params, query: { id }, body: () => ({}), user } as never)
      return count() !== before
    } catch {
      return undefined
    }
  }
  const paths = await gotWithoutKey()
  const isGot = ({ method, path }: Route) => {
    const pattern = new RegExp(`^${path.replaceAll(/:\w+\??/g, '[^/]+')}$`)
    return method === 'get' && paths.some((one) => pattern.test(one))
  }
  const found = []
  for (const route of routes.filter(isGot))
    for (const id of route.path.includes(':') ? ids : ['1'])
      if (await changes(route, id)) {
        if ((await changes(route, id)) !== false) found.push(route.path)
        break
      }
  expect(found).toEqual([])
}, 60_000)
