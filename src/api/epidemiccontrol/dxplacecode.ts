import { settings } from '@/config/settings'
import { path } from '@/utils/request'

/** The places' own server: other accounts and tokens, and every reply comes back with its status. */
export interface PlaceReply<Body> {
  status: number
  body: Partial<Body>
}

export interface PlaceRecord {
  id?: number | string
  /** Departments at the levels of community, street and district; possibly empty. */
  sqBmId?: number | string | null
  jdBmId?: number | string | null
  xsqBmId?: number | string | null
  placeCityId?: number | string
  [field: string]: unknown
}

async function call<Body>(
  address: string,
  authorization: string,
  form?: Record<string, string>,
): Promise<PlaceReply<Body>> {
  const reply = await fetch(`${settings.placeServer?.url}${address}`, {
    method: form ? 'POST' : 'GET',
    headers: { 'content-type': 'application/x-www-form-urlencoded', Authorization: authorization },
    body: form && new URLSearchParams(form),
    signal: AbortSignal.timeout(60_000),
  })
  const body = (await reply.json().catch(() => null)) as Partial<Body> | null
  return { status: reply.status, body: body ?? {} }
}

export const placeCodeApi = {
  async signIn(username: string) {
    const { encryption } = await import('@/utils/encryption')
    const { password = '', clientCredentials, passwordKey } = settings.placeServer ?? {}
    const key = passwordKey ?? settings.passwordKey
    const sent = encryption({ data: { username, password }, key, param: ['password'] })
    const reply = await call<{ access_token: string }>(
      '/auth/oauth/token?randomStr=blockPuzzle&grant_type=password',
      `Basic ${clientCredentials ?? settings.clientCredentials}`,
      sent,
    )
    // A server that is down says nothing of the account.
    if (reply.status >= 500) throw new Error(`no sign-in to the places' server: ${reply.status}`)
    return reply
  },
  getObj: (id: string, token: string) =>
    call<{ code: number; data: PlaceRecord }>(path`/epidemiccontrol/dxplacecode/${id}`, `Bearer ${token}`),
}
