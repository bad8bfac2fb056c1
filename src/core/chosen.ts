import { expiring, storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'

const holderOf = (key: string) => `${key}__user`

/** What a user has put together on this phone, by codes or ids. Whoever else uses it begins without. */
export const chosen = {
  get(key: string) {
    const holder = storage.get(holderOf(key))
    const isOwn = !holder || holder === String(useUserStore().userId)
    return isOwn ? expiring.get(key).split(',').filter(Boolean) : []
  },
  set(key: string, codes: readonly string[]) {
    expiring.set(key, codes.join())
    storage.set(holderOf(key), String(useUserStore().userId))
  },
}
