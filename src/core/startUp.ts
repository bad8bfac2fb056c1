import { get } from '@/config'
import { reLaunch } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { loadCare } from './care'
import { loadSwitches } from './hasConfig'

/** What must stand before the first page is built. Nothing here waits for the server. */
export function startUp() {
  useUserStore().restore()
  loadCare()
  loadSwitches()
}

/** Starts the app anew in place: calls that are under way still arrive. */
export function restartApp() {
  startUp()
  return reLaunch(get('indexUrl'))
}
