import { userOf } from '../city/people'
import { openSession } from './live'
import type { buildServer } from './server'

type Fetch = ReturnType<typeof buildServer>['fetch']

/**
 * For tests: calls to a built server as one of the sample accounts, as a user id or as nobody.
 * `const call = callsTo(() => fetch, 'core/')`, then `call('resident', 'PUT dxtask', { id: 1 })`.
 */
export const callsTo =
  <Usual = unknown>(fetch: () => Fetch, base = '') =>
  async <Data = Usual>(as: string | number | undefined, request: string, body?: object) => {
    const [method, path = ''] = request.split(' ')
    const userId = typeof as === 'string' ? userOf(as) : as
    const headers = userId ? { Authorization: `Bearer ${openSession(userId).accessToken}` } : undefined
    const asked = new Request(`http://x/api/${base}${path}`, { method, headers, body: JSON.stringify(body) })
    return (await (await fetch()(asked)).json()) as { code: number; msg: string; data: Data }
  }
