import type { ImDelivery } from '@/api/core/immsg'
import { get } from '@/config'
import { useUserStore } from '@/store/user'
import { toQuery } from '@/utils/query'
import { alike } from '@/utils/request/alike'

/**
 * "smrz": the user's identity has been verified or refused. On another phone of the same user, "read": what was unread has
 * been read; "member": their number or home has changed.
 */
export type PushMessage = { type: 'msg'; info: ImDelivery } | { type: 'smrz' | 'read' | 'member' }

const silence = 10_000
const patience = 10_000
const pause = 5000
const quickAttempts = 7
const longPause = 30_000

// The token changes from one connection to the next. Never log this address.
function address() {
  const { accessToken, tenantId } = useUserStore()
  const scheme = get('apiMode').includes('https') ? 'wss://' : 'ws://'
  return `${scheme}${get('apiUrl')}/core/ws/info?${toQuery({ access_token: accessToken, 'TENANT-ID': tenantId })}`
}

/** Nothing for a sign of life and for what cannot be read. A chat message may well speak of "pong". */
function read(text: string): PushMessage | undefined {
  let message: PushMessage | null
  try {
    message = alike(JSON.parse(text))
  } catch {
    return undefined
  }
  const isKnown = message?.type === 'msg' || message?.type === 'smrz'
  return isKnown || text.indexOf('pong') <= 0 ? (message ?? undefined) : undefined
}

/**
 * The app's one connection over which the server pushes messages. Asks for a sign of life after 10 s of silence, and
 * connects anew when it is lost: soon at first, then twice a minute, and at once when the phone is back online or the app
 * in front. What was sent before it opened is to be asked for (`onOpen`). Answers how to end it.
 */
export function openPushChannel(onMessage: (message: PushMessage) => void, onOpen: () => void) {
  let socket: WebSocket | undefined
  let attempts = 0
  let ended = false
  let ping: ReturnType<typeof setTimeout>
  let pong: ReturnType<typeof setTimeout>
  let retry: ReturnType<typeof setTimeout> | undefined

  function leave() {
    clearTimeout(ping)
    clearTimeout(pong)
    if (!socket) return
    socket.onopen = socket.onmessage = socket.onerror = socket.onclose = null
    socket.close()
  }

  function connect() {
    leave()
    socket = new WebSocket(address())
    socket.onopen = () => {
      attempts = 0
      listen()
      onOpen()
    }
    socket.onmessage = ({ data }) => {
      listen()
      const message = read(String(data))
      if (message) onMessage(message)
    }
    socket.onerror = socket.onclose = reconnect
  }

  function listen() {
    clearTimeout(ping)
    clearTimeout(pong)
    ping = setTimeout(() => {
      if (socket?.readyState !== WebSocket.OPEN) return reconnect()
      socket.send('{"type":"ping"}')
      pong = setTimeout(() => {
        socket?.close()
        // A dead line may take long to tell that it is closed.
        reconnect()
      }, patience)
    }, silence)
  }

  function reconnect() {
    if (retry) return
    retry = setTimeout(
      async () => {
        attempts++
        // A token that has run out is refused without a word.
        if (attempts > 1)
          await useUserStore()
            .RefreshTokenByReal()
            .catch(() => undefined)
        retry = undefined
        if (!ended) connect()
      },
      attempts < quickAttempts ? pause : longPause,
    )
  }

  function tryAnew() {
    if (retry && !document.hidden) replace()
  }

  /** The old line may well be dead, which it would not tell for long. */
  function replace() {
    attempts = 0
    clearTimeout(retry)
    retry = undefined
    connect()
  }

  connect()
  addEventListener('online', replace)
  document.addEventListener('visibilitychange', tryAnew)
  return () => {
    ended = true
    clearTimeout(retry)
    leave()
    removeEventListener('online', replace)
    document.removeEventListener('visibilitychange', tryAnew)
  }
}
