import { get } from '@/config'
import { tabBar } from '@/config/pageTable'
import { emit } from '@/platform/events'
import { dismissQuestion, hideLoading } from '@/platform/feedback'
import { anewFor, isEntered, madeBy, type OpenPage, pages, reLaunch, resumeUnsent, setTabLink } from '@/platform/pages'
import { isOutdated } from '@/platform/release'
import { storage } from '@/platform/storage'
import { useDeptStore } from '@/store/dept'
import { useDictStore } from '@/store/dict'
import { useUserStore } from '@/store/user'
import { leavePatrol, resumePatrol } from './background'
import { loadCare } from './care'
import { loadSwitches } from './hasConfig'

/** Whose pages are open; nobody's are those that a visitor has opened. */
let owner: number | string | undefined

/** What must stand before the first page is built. Nothing here waits for the server. */
export function startUp() {
  const user = useUserStore()
  user.restore()
  // After a reload they may be those of a user whose session has ended.
  owner = user.userId || madeBy()
  loadCare()
  loadSwitches()
  void resumePatrol()
}

/** Starts the app anew in place, where calls that are under way still arrive; after a new release as a whole. */
export async function restartApp(staying: OpenPage[] = []) {
  while (dismissQuestion());
  hideLoading()
  emit('restart')
  useDictStore().$reset()
  useDeptStore().$reset()
  for (const [index, { path }] of tabBar.entries()) setTabLink(index, path)
  startUp()
  await reLaunch(get('indexUrl'), staying)
  owner = useUserStore().userId
  // Nobody waits for a slow line. Whoever has gone on meanwhile is asked once a page no longer loads.
  if (!staying.length) void isOutdated().then((outdated) => outdated && pages.stack.length === 1 && location.reload())
}

/**
 * After a sign-in on the page `from`. A user whose session had ended in the middle of a form finds it as it was, above a
 * fresh home page; so does a visitor what he had opened.
 */
export async function restartSignedIn(from?: OpenPage) {
  const end = pages.stack.findIndex((page) => page === from || get('loginUrl').endsWith(page.path))
  // Whoever has gone back already stands on one of these pages.
  const opened = pages.stack.slice(1, end < 0 ? undefined : end)
  const isTheirs = !owner || String(useUserStore().userId) === String(owner)
  const staying = isTheirs ? anewFor(useUserStore().userId, opened) : []
  await restartApp(staying)
  if (!staying.some(isEntered)) await resumeUnsent(get('loginUrl'))
}

/** Who signs out by hand does so in all windows, unless the same user has signed in again meanwhile. */
addEventListener('storage', ({ key, newValue }) => {
  const { userId } = useUserStore()
  if (key === 'leaving' && newValue === String(userId) && storage.get('userId') !== newValue)
    void import('./leaving').then(({ leavePhone }) => leavePhone())
})

/**
 * Whatever the server says to the sign-out, the phone keeps nothing of the session. Nobody waits for the answer: by the
 * time it comes, the next one may be writing.
 */
export async function signOut() {
  await leavePatrol().catch(() => undefined)
  useUserStore()
    .Logout()
    .catch(() => undefined)
  await restartApp()
}
