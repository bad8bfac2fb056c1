import { readJson } from '@/utils/readJson'
import { tellFull } from '../feedback'
import { dropKeptFile } from '../keptFiles'
import { signedOut, storage } from '../storage'
import type { Entry } from './pageHistory'

/**
 * What was entered and not sent lies in the phone's store alone, a place for each window, with the pages on which it
 * stands: the browser's history can be neither read by others nor emptied once it is sent.
 */
interface Unsent {
  user: string
  time: number
  stack: Entry[]
}

const prefix = 'unsent '
/** That of this window. */
export let place = ''
let user = ''
/** Without an account it could be anybody's: it outlasts a phone that ends the app for its camera, no more. */
const visit = 10 * 60_000

/** Whose the open pages are: also once their session has ended by itself, until somebody else signs in. */
export const owner = () => storage.get('userId') || (signedOut.user === user ? '' : user)

let letGo: (() => void) | undefined
addEventListener('pagehide', () => letGo?.())

/** Answers false while another window holds it. However slow the phone is: what is free is taken. */
const take = (name: string) =>
  new Promise<boolean>((resolve) => {
    const held = (lock: Lock | null) => {
      resolve(!!lock)
      return lock && new Promise<void>((end) => (letGo = end))
    }
    navigator.locks.request(name, { ifAvailable: true }, held).catch(() => resolve(false))
  })

/** As long as a window is open, what was typed in it is not to be sent from another one as well. */
async function hold(name: string) {
  // A phone without locks has no windows either.
  if (!navigator.locks) return true
  // A page that is being reloaded may take a moment to let go.
  for (let tries = 0; tries < 6; tries++) {
    if (await take(name)) return true
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  return false
}

/** Files that no field will take any more: nothing of them stays on the phone. */
export function dropFiles(left: Pick<Entry, 'files'>[]) {
  for (const { path } of left.flatMap(({ files = [] }) => files))
    if (path) void dropKeptFile(path).catch(() => undefined)
}

function read(name: string) {
  const left = readJson<Unsent>(storage.get(name))
  const now = storage.get('userId')
  if (left && left.user === now && (now || Date.now() - left.time < visit)) return left
  // Whoever uses the phone next leaves nothing of it.
  if (!now && left?.user) return
  dropFiles(left?.stack ?? [])
  storage.remove(name)
}

/** Places in which this user left something, the latest first. */
function left() {
  const timeOf = (name: string) => read(name)?.time ?? 0
  const found = storage.keys(prefix).filter(timeOf)
  return found.toSorted((one, other) => timeOf(other) - timeOf(one))
}

export const hasLeft = () => left().length > 0

export function dropLeft() {
  for (const name of left()) {
    dropFiles(read(name)!.stack)
    storage.remove(name)
  }
}

/**
 * What this window had entered before it was loaded anew, by its `former` user; a new one takes up the latest that no
 * other window holds.
 */
export async function findUnsent(own?: string, former = ''): Promise<Entry[]> {
  const fresh = prefix + Date.now().toString(36) + Math.random().toString(36).slice(2)
  user = storage.get('userId') || former
  // What waits there until its user signs in again must not be written over.
  const isFree = (name: string) => read(name) || !storage.get(name)
  for (place of [...(own ? [own].filter(isFree) : left()), fresh]) if (await hold(place)) break
  return read(place)?.stack ?? []
}

/** The same for whoever signs in where nothing is being entered. */
export async function findLeft(): Promise<Entry[]> {
  for (const name of left())
    if (await hold(name)) {
      place = name
      stored = ''
      return read(name)!.stack
    }
  return []
}

let stored = ''

export function storeUnsent(stack: Entry[]) {
  const text = stack.some(({ typed, files }) => typed?.length || files) ? JSON.stringify(stack) : ''
  user = owner()
  if (!place || text === stored) return
  stored = text
  if (!text) return storage.remove(place)
  const unsent: Unsent = { user, time: Date.now(), stack }
  // With a large picture in a text, it would leave no room for the session.
  if (text.length > 2_000_000 || !storage.set(place, JSON.stringify(unsent))) tellFull()
}
