/** What the phone's own store does not take, because it is full or closed to us: it lasts until the app ends. */
const spare = new Map<string, string>()

/** A browser may close its stores to us: nothing lies there then. */
function within<Result>(look: () => Result) {
  try {
    return look()
  } catch {
    return undefined
  }
}

/** The phone's synchronous key-value store of texts. */
export const storage = {
  get: (key: string): string => spare.get(key) ?? within(() => localStorage.getItem(key)) ?? '',
  /** Whether it outlasts the end of the app. */
  set(key: string, value: string): boolean {
    try {
      // In one step: another window that starts just now must never find nothing.
      localStorage.setItem(key, value)
      spare.delete(key)
      return true
    } catch (error) {
      console.warn('storage does not take', key, error)
      storage.remove(key)
      spare.set(key, value)
      return false
    }
  },
  remove(key: string) {
    spare.delete(key)
    within(() => localStorage.removeItem(key))
  },
  /** Those that begin so. */
  keys: (prefix: string): string[] =>
    within(() => Object.keys(localStorage).filter((key) => key.startsWith(prefix))) ?? [],
}

/** Who has signed out in this window by hand: it lies where the browser's history does, not in the phone's store. */
export const signedOut = {
  get user() {
    return within(() => sessionStorage.getItem('signedOut')) ?? ''
  },
  set user(user: string) {
    within(() => sessionStorage.setItem('signedOut', user))
  },
}

const expiryOf = (key: string) => `${key}__expires`

/** The same store with a lifetime: the bare value lies under its own key, its end beside it. */
export const expiring = {
  get(key: string): string {
    const expires = Number(storage.get(expiryOf(key)))
    if (expires && expires <= Date.now()) expiring.remove(key)
    return storage.get(key)
  },
  set(key: string, value: string | number, seconds?: number) {
    const isKept = storage.set(key, String(value))
    if (seconds) storage.set(expiryOf(key), String(Date.now() + seconds * 1000))
    else storage.remove(expiryOf(key))
    return isKept
  },
  remove(key: string) {
    storage.remove(key)
    storage.remove(expiryOf(key))
  },
}
