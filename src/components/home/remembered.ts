import { effectScope, type ShallowRef, shallowRef, watch } from 'vue'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'

interface Stored {
  userId: string
  shown: Record<string, unknown>
}
const key = 'homeShown'

const kept = new Map<string, ShallowRef>()
let owner: string | undefined
let timer: ReturnType<typeof setTimeout>

/** What was empty is asked for at the next start: it could push away what stands below it. */
const isEmpty = (value: unknown) =>
  value == null || (Array.isArray(value) ? !value.length : (value as { total?: number }).total === 0)

function store() {
  // Somebody else may have signed in, also in another window.
  if (storage.get('userId') !== owner) return
  const shown = [...kept].map(([name, { value }]) => [name, value]).filter(([, value]) => !isEmpty(value))
  storage.set(key, JSON.stringify({ userId: owner, shown: Object.fromEntries(shown) } satisfies Stored))
}

function keep(name: string, value: ShallowRef) {
  kept.set(name, value)
  const storeSoon = () => {
    clearTimeout(timer)
    timer = setTimeout(store, 500)
  }
  // Longer than the card that asks first.
  effectScope(true).run(() => watch(value, storeSoon))
  return value
}

/**
 * What the home page showed last, also before the app was ended: it stands there at once, until fresh data arrive.
 * `name` tells two cards of one kind apart. Nothing passes from one user to the next.
 */
export function remembered<Value>(name: string): ShallowRef<Value | undefined> {
  const userId = String(useUserStore().userId ?? '')
  if (owner !== userId) {
    kept.clear()
    const before = readJson<Stored>(storage.get(key))
    if (before?.userId === userId)
      for (const [name, value] of Object.entries(before.shown)) keep(name, shallowRef(value))
  }
  owner = userId
  return kept.get(name) ?? keep(name, shallowRef())
}
