import { randomBytes } from 'node:crypto'
import type { WebSocket } from 'ws'

export interface Session {
  userId: number
  refreshToken: string
}

interface Live {
  sessions: Map<string, { session: Session; until: number }>
  sockets: Map<WebSocket, Session>
}

const hour = 3600_000
const accessTime = 12 * hour
const refreshTime = 30 * 24 * hour

// Kept with the process: while developing, an edit builds the server anew, and nobody should be signed out by it.
const holder = globalThis as { velmoraLive?: Live }
export const live = (holder.velmoraLive ??= { sessions: new Map(), sockets: new Map() })

const newToken = () => randomBytes(24).toString('base64url')

export function openSession(userId: number): { session: Session; accessToken: string } {
  const session = { userId, refreshToken: newToken() }
  live.sessions.set(`refresh ${session.refreshToken}`, { session, until: Date.now() + refreshTime })
  return { session, accessToken: renewAccess(session) }
}

/** A further token of the same session. Those given before stay valid: calls under way still carry them. */
export function renewAccess(session: Session): string {
  for (const [key, { until }] of live.sessions) if (until < Date.now()) live.sessions.delete(key)
  const token = newToken()
  live.sessions.set(`access ${token}`, { session, until: Date.now() + accessTime })
  return token
}

export function sessionOf(kind: 'access' | 'refresh', token: string): Session | undefined {
  const found = live.sessions.get(`${kind} ${token}`)
  return found && found.until > Date.now() ? found.session : undefined
}

export function closeSessions(ends: (session: Session) => boolean) {
  for (const [key, { session }] of live.sessions) if (ends(session)) live.sessions.delete(key)
  for (const [socket, session] of live.sockets) if (ends(session)) socket.close()
}
