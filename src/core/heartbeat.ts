import { imMsgApi } from '@/api/core/immsg'
import { useUserStore } from '@/store/user'

let beating = false

/** Tells the server once a minute that somebody uses the app. One that asks visitors to sign in would do so each time. */
export function startHeartbeat() {
  if (beating) return
  beating = true
  const beat = () => useUserStore().userId && imMsgApi.heartbeatMonitor().catch(() => undefined)
  void beat()
  setInterval(beat, 60_000)
}
