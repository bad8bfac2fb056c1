import { signedOut, storage } from '../storage'
import type { AddedFile } from './openPage'
import type { Kept } from './typed'
import { owner, place, storeUnsent } from './unsent'

/**
 * The browser's history holds an entry for each page on the stack, so that its back button and the phone's back key
 * lead where the arrow in the bar leads. One more entry lies below the first page: arriving there, the app can close
 * what lies over the page before it lets itself be left.
 */
export interface Entry {
  id: number
  url: string
  /** Opened to choose something for the page below, which takes it under this name; see `useChoice`. */
  choosing?: string
  /** What was entered there and not sent. */
  typed?: Kept[]
  files?: AddedFile[]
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
const state = () => history.state as { stack?: Entry[]; user?: string; place?: string } | null
export const keptStack = () => state()?.stack
/** Where the window that made the present entry keeps what is entered. */
export const keptPlace = () => state()?.place

/** Who was signed in when the present entry was made. */
export const madeBy = () => state()?.user

/** Whether the present entry was made by somebody else, who used the phone before, or has signed out. */
export function isOthers() {
  const user = madeBy()
  const now = storage.get('userId')
  return !!user && user !== now && (!!now || user === signedOut.user)
}

const withoutTyped = ({ typed, files, ...entry }: Entry): Entry => entry

/** Whether the present entry tells all of this stack. That of a duplicated tab still names the place of the other. */
export const tells = (stack: Entry[]) =>
  keptPlace() === place && JSON.stringify(keptStack()) === JSON.stringify(stack.map(withoutTyped))

// Only the path stands in the address; what a page was given stays in the stack.
function write(how: 'pushState' | 'replaceState', stack: Entry[]) {
  const state = { stack: stack.map(withoutTyped), user: owner(), place }
  history[how](JSON.parse(JSON.stringify(state)), '', `#/${stack.at(-1)?.url.split('?')[0] ?? ''}`)
}

/** Makes the present entry that of a stack. */
export function claim(stack: Entry[]) {
  write('replaceState', stack)
  storeUnsent(stack)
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
 * Answers false at the end of the history, which holds 50 entries. `missed` is called when this led nowhere. A page shown
 * in a frame lays entries of its own between those of the app, and `history.go` would move the frame: browsers that cannot
 * name an entry try again.
 */
function step(steps: number, missed: () => void) {
  const navigation = window.navigation as Navigation | undefined
  setTimeout(missed, navigation ? 3000 : 800)
  if (!navigation?.currentEntry) return void history.go(steps)
  const entry = navigation.entries()[Math.max(0, navigation.currentEntry.index + steps)]
  // A reload while the app starts loses entries: what then lies below is another site.
  if (!entry?.sameDocument || entry.key === navigation.currentEntry.key) return false
  return void navigation.traverseTo(entry.key).committed?.catch(missed)
}

/**
 * Goes to the entry of a stack of this height. A slow phone is waited for: of two steps under way the second would arrive
 * after all is done, and close the page opened meanwhile.
 */
export async function travel(height: number) {
  for (let tries = 0; tries < 10; tries++) {
    const steps = placeOf(height) - placeOf(keptStack()?.length ?? 0)
    if (!steps) break
    let missed = () => {}
    const moves = new Promise<void>((resolve) => (arrived = missed = resolve))
    if (step(steps, missed) === false) break
    await moves
  }
  arrived = undefined
}

/** Lets the history tell of this stack; entries of pages that are gone are dropped, also those that lie ahead. */
export async function follow(stack: Entry[]) {
  storeUnsent(stack)
  const kept = keptStack() ?? []
  const firstNew = stack.findIndex(({ id }, index) => id !== kept[index]?.id)
  const same = firstNew < 0 ? stack.length : firstNew
  await travel(Math.min(same, kept.length))
  for (let height = same + 1; height <= placeOf(stack.length); height++) write('pushState', stack.slice(0, height))
  if (stack.length > most || kept.length > most) claim(stack)
}
