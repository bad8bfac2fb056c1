import { readJson } from '@/utils/readJson'
import { storage } from '../storage'

/**
 * The browser's history holds an entry for each page on the stack, so that its back button and the phone's back key
 * lead where the arrow in the bar leads. One more entry lies below the first page: arriving there, the app can close
 * what lies over the page before it lets itself be left.
 */
export interface Entry {
  id: number
  url: string
  /** Opened to choose something for the page below. */
  choosing?: boolean
  /** What was typed there and not sent. */
  unsent?: string
  /** Files that were added there and not stored. */
  files?: number
  keys?: Record<string, string>
}

/**
 * Browsers keep 50 entries and forget the oldest ones. Pages beyond these share the uppermost entry, so that there is
 * always one below to go back to.
 */
const most = 40
const placeOf = (height: number) => Math.min(height, most)

/** Whether the user went one step back from an entry that several pages share. */
export const leavesShared = (height: number, wanted: Entry[]) => height > most && wanted.length === most - 1

/** The stack as the present entry holds it; empty at the bottom, nothing for an address that somebody typed. */
export const keptStack = () => (history.state as { stack?: Entry[] } | null)?.stack

/** Who was signed in when the present entry was made. */
export const madeBy = () => (history.state as { user?: string } | null)?.user

/** Whether the present entry was made by somebody else, who used the phone before. */
export function isOthers() {
  const user = madeBy()
  const now = storage.get('userId')
  return !!user && !!now && user !== now
}

// A phone that restarts, or ends the app while somebody calls, forgets the history: pages with something unsent on them
// lie in its store as well.
const unsentPlace = 'unsentPages'
/** Given while this window has stored some. */
let letGo: (() => void) | undefined

/** As long as this window is open, what was typed in it is not to be sent from another one as well. */
function hold() {
  let end = () => {}
  const ended = new Promise<void>((resolve) => (end = resolve))
  void navigator.locks?.request(unsentPlace, { mode: 'shared' }, () => ended).catch(() => undefined)
  return end
}

export async function isHeldElsewhere() {
  const { held } = (await navigator.locks?.query().catch(() => undefined)) ?? {}
  return !!held?.some(({ name }) => name === unsentPlace)
}

function store(stack: Entry[]) {
  const user = storage.get('userId')
  if (!stack.some(({ unsent }) => unsent)) {
    // What another window has stored stays.
    if (letGo) storage.remove(unsentPlace)
    letGo?.()
    letGo = undefined
  } else if (user) {
    const text = JSON.stringify({ stack, user })
    // With a large picture in a text, it would leave no room for the session.
    if (text.length > 2_000_000) return
    storage.set(unsentPlace, text)
    letGo ??= hold()
  }
}

/** The stack on which this user left something unsent when the app ended. Whoever uses the phone next leaves nothing of it. */
export function unsentStack(): Entry[] {
  const left = readJson<{ stack: Entry[]; user: string }>(storage.get(unsentPlace))
  const user = storage.get('userId')
  if (left && left.user === user) return left.stack
  if (user) storage.remove(unsentPlace)
  return []
}

// Only the path stands in the address; what a page was given stays in the stack.
function write(how: 'pushState' | 'replaceState', stack: Entry[]) {
  history[how]({ stack, user: storage.get('userId') }, '', `#/${stack.at(-1)?.url.split('?')[0] ?? ''}`)
}

/** Makes the present entry that of a stack. */
export function claim(stack: Entry[]) {
  write('replaceState', stack)
  store(stack)
}

/** An address that was typed or bookmarked. */
export const address = () => /^#\/(.*)/.exec(location.hash)?.[1] ?? ''

let arrived: (() => void) | undefined

/** Whether the app itself moved within the history; the pages then stand right already. */
export function isOwnMove() {
  arrived?.()
  return arrived !== undefined
}

/**
 * Answers false at the end of the history, which holds 50 entries. A page shown in a frame lays entries of its own
 * between those of the app, and `history.go` would move the frame: browsers that cannot name an entry try again.
 */
function step(steps: number) {
  const navigation = window.navigation as Navigation | undefined
  if (!navigation?.currentEntry) return void history.go(steps)
  const entry = navigation.entries()[Math.max(0, navigation.currentEntry.index + steps)]
  if (!entry || entry.key === navigation.currentEntry.key) return false
  return void navigation.traverseTo(entry.key)
}

/** Goes to the entry of a stack of this height. */
export async function travel(height: number) {
  for (let tries = 0; tries < 10; tries++) {
    const steps = placeOf(height) - placeOf(keptStack()?.length ?? 0)
    if (!steps) break
    const moves = new Promise<void>((resolve) => {
      arrived = resolve
      setTimeout(resolve, 400)
    })
    if (step(steps) === false) break
    await moves
  }
  arrived = undefined
}

/** Lets the history tell of this stack; entries of pages that are gone are dropped, also those that lie ahead. */
export async function follow(stack: Entry[]) {
  store(stack)
  const kept = keptStack() ?? []
  const firstNew = stack.findIndex(({ id }, index) => id !== kept[index]?.id)
  const same = firstNew < 0 ? stack.length : firstNew
  await travel(Math.min(same, kept.length))
  for (let height = same + 1; height <= placeOf(stack.length); height++) write('pushState', stack.slice(0, height))
  if (stack.length > most || kept.length > most) claim(stack)
}
