import type { RequestFailure } from './types'

/** What calls to the server need of whoever is signed in. */
export interface Session {
  /** Another one after each sign-in and sign-out. */
  readonly id: unknown
  /** Empty for a visitor. */
  readonly token: string
  /** Brings a fresh token. The session has ended when the server refuses one. */
  renew: () => Promise<unknown>
  end: () => void
}

const visitor: Session = { id: undefined, token: '', renew: () => Promise.reject(new Error()), end: () => undefined }

export let session = visitor

/** The user store puts its own session in place. */
export const provideSession = (own: Session) => (session = own)

/** Answers false when the session has ended over it. */
async function renewed(id: unknown) {
  try {
    await session.renew()
  } catch {
    if (id === session.id) throw { errMsg: '连接不上服务器，请检查网络' } satisfies RequestFailure
  }
  return id === session.id
}

/** Whether a reply says that the token of its call is not, or no longer, good. */
export const isTokenRefused = (status: number) => [401, 424].includes(status)

/**
 * A session outlives its access token, which has run out the next day: a call refused for that is made once more with a
 * fresh one, but never under the name of the next user.
 */
export async function withFreshToken<Reply>(make: () => Promise<Reply>, isRefused: (reply: Reply) => boolean) {
  const { id } = session
  let { token } = session
  let reply = await make()
  // Twice: the first one may come from another window and have run out, too.
  for (let tries = 0; tries < 2 && token && isRefused(reply) && id === session.id; tries++) {
    if (token === session.token && !(await renewed(id))) break
    token = session.token
    reply = await make()
  }
  return reply
}
