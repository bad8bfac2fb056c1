/** The phone's synchronous key-value store. Text is kept as it is, everything else as JSON. */
export const storage = {
  get(key: string): string {
    return localStorage.getItem(key) ?? ''
  },
  set(key: string, value: string) {
    try {
      localStorage.setItem(key, value)
    } catch (error) {
      console.error('storage is full', key, error)
    }
  },
  remove(key: string) {
    localStorage.removeItem(key)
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
    storage.set(key, String(value))
    if (seconds) storage.set(expiryOf(key), String(Date.now() + seconds * 1000))
    else storage.remove(expiryOf(key))
  },
  remove(key: string) {
    storage.remove(key)
    storage.remove(expiryOf(key))
  },
}
