import { imMsgApi } from '@/api/core/immsg'

let beating = false

/** Tells the server once a minute that the app is in use, until it ends. */
export function startHeartbeat() {
  if (beating) return
  beating = true
  const beat = () => imMsgApi.heartbeatMonitor().catch(() => undefined)
  void beat()
  setInterval(beat, 60_000)
}
