import { createHash, randomBytes } from 'node:crypto'
import type { WebSocket } from 'ws'
import { plain } from './guard'
import { Table } from './table'

/** One sign-in. Its tokens are kept as digests: who reads them there can't use them. */
export interface Session {
  id: number
  userId: number
  refresh: string
  until: number
  /** Until when each of its access tokens holds. */
  access: Record<string, number>
}

interface Live {
  sessions: Table<Session>
  sockets: Map<WebSocket, Session>
}

const hour = 3600_000
const accessTime = 12 * hour
const refreshTime = 30 * 24 * hour

// Kept with the process: while developing, an edit builds the server anew, and nobody should be signed out by it.
const holder = globalThis as { velmoraLive?: Live }
export const live = (holder.velmoraLive ??= { sessions: new Table('sessions', () => false), sockets: new Map() })

/** Begins with the number of its session, by which that is found among all. */
const newToken = ({ id }: Session) => `${id}.${randomBytes(24).toString('base64url')}`
export const digestOf = (token: string) => createHash('sha256').update(token).digest('base64url')

export function openSession(userId: number) {
  live.sessions.rows = live.sessions.rows.filter((one) => plain(one).until + accessTime > Date.now())
  const session = live.sessions.add({ userId, until: Date.now() + refreshTime, access: {} })
  const refreshToken = newToken(session)
  session.refresh = digestOf(refreshToken)
  return { session, refreshToken, accessToken: renewAccess(session) }
}

/** A further token of the same session. Those given before stay valid: calls under way still carry them. */
export function renewAccess(session: Session): string {
  const { access } = session
  for (const [digest, until] of Object.entries(access)) if (until < Date.now()) delete access[digest]
  const token = newToken(session)
  access[digestOf(token)] = Date.now() + accessTime
  return token
}

export function sessionOf(kind: 'access' | 'refresh', token: string): Session | undefined {
  const digest = digestOf(token)
  const holdsUntil = ({ refresh, until, access }: Session) =>
    kind === 'access' ? access[digest] : refresh === digest ? until : undefined
  const [id, hasNumber] = token.split('.')
  // Tokens of an older release don't name their session.
  const among = hasNumber ? live.sessions.having('id', id) : live.sessions.rows
  return among.find((session) => (holdsUntil(session) ?? 0) > Date.now())
}

export function closeSessions(ends: (session: Session) => boolean) {
  for (const [socket, session] of live.sockets) if (ends(session)) socket.close()
  live.sessions.rows = live.sessions.rows.filter((session) => !ends(session))
}
